#pragma once

#include <vector>

namespace engine {
class SceneObject;
}

namespace sim {

class LocationQueue;

// Somewhere to wait for one's turn: one queue, or a group of them. Ask `HasCapacity`, then one of
// the two that choose a queue, which give none when all are full.
class IQueue {
 public:
  virtual ~IQueue() = default;
  // A closed queue takes no newcomers but goes on serving those in it.
  virtual bool IsAvailable() const = 0;
  virtual void SetIsAvailable(bool available) = 0;
  virtual int GetAvailableCapacity() const = 0;
  virtual int GetCurrentUsedCount() const = 0;
  virtual int GetMaxCapacity() const = 0;
  virtual bool HasCapacity() const = 0;
  virtual LocationQueue* GetLocationQueue() = 0;
  virtual LocationQueue* GetRandomLocationQueue() = 0;
  virtual engine::SceneObject* GetSceneNode() const = 0;
  // One queue of each member; none for a group in which all are full.
  virtual std::vector<LocationQueue*> GetQueues() = 0;
};

}  // namespace sim
