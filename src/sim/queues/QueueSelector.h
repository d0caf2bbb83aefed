#pragma once

#include "engine/core/Component.h"
#include "sim/queues/IQueue.h"

namespace sim {

// Several queues, or groups of them, as one. A room is a group of its sleeping places.
class QueueSelector : public engine::Component, public IQueue {
 public:
  const std::vector<engine::Ref<IQueue>>& Queues() const { return _queues; }

  bool IsAvailable() const override { return _isAvailable; }
  // Leaves the members' own switches alone.
  void SetIsAvailable(bool available) override { _isAvailable = available; }
  int GetAvailableCapacity() const override;
  int GetCurrentUsedCount() const override;
  int GetMaxCapacity() const override;
  bool HasCapacity() const override;
  // These two ask the members only, also while the group is closed.
  LocationQueue* GetLocationQueue() override;
  LocationQueue* GetRandomLocationQueue() override;
  engine::SceneObject* GetSceneNode() const override { return Owner(); }
  std::vector<LocationQueue*> GetQueues() override;

 private:
  ENGINE_DESCRIBED(QueueSelector);
  bool _isAvailable = true;
  std::vector<engine::Ref<IQueue>> _queues;
};

}  // namespace sim
