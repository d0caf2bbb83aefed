#pragma once

#include <deque>
#include <functional>
#include <string>
#include <unordered_map>

#include "engine/core/Math.h"
#include "toolkit/core/RecycledObject.h"
#include "toolkit/core/StageSingleton.h"

namespace toolkit {

// Keeps objects that are no longer needed, by the name of their kind, for the next who asks.
class PoolManager : public StageSingleton<PoolManager> {
 public:
  // An active object of that type, copied from the template when the pool has none. Its enable
  // hooks run before it gets its parent. Give it back once, with `RecycledObject::Recycle`.
  engine::SceneObject* GetRecycledObject(const std::string& type,
                                         const engine::SceneObject* instance,
                                         engine::SceneObject* parent = nullptr);
  // Deactivates the object and keeps it where it is; then calls the action.
  void RecycleObject(RecycledObject* recycled, const std::function<void()>& recycleAction = {});

  // Shows an object at the place for so many scaled seconds.
  void SpawnTemporalObject(engine::Vec2 position, const std::string& type,
                           const engine::SceneObject* instance, float duration,
                           std::function<void(engine::SceneObject*)> spawnCallback = {});
  engine::Routine SpawnTemporalObjectCoroutine(
      engine::Vec2 position, std::string type, engine::Ref<const engine::SceneObject> instance,
      float duration, std::function<void(engine::SceneObject*)> spawnCallback);

 protected:
  void InitializeSingleton() override { SetAsPersistentSingleton(); }

 private:
  std::unordered_map<std::string, std::deque<engine::Ref<RecycledObject>>> _recycledObjects;
};

}  // namespace toolkit
