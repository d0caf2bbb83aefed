/*
 * Keeps a first-in, first-out queue of inactive objects for each type name and reuses them before
 * copying a template. `_inPool` guards against queueing an object twice, and `_timesTaken` tells
 * one use of an object from the next, which the timed spawn relies on. The type name is stored on
 * an object when it is made, so it goes back to the queue it was asked from.
 */
#include "toolkit/core/PoolManager.h"

namespace toolkit {

using engine::SceneObject;

SceneObject* PoolManager::GetRecycledObject(const std::string& type, const SceneObject* instance,
                                            SceneObject* parent) {
  auto& queue = _recycledObjects[type];
  while (!queue.empty()) {
    RecycledObject* recycled = queue.front();
    queue.pop_front();
    // It may have been destroyed with its scene.
    if (!recycled || recycled->Owner()->IsDoomed()) continue;
    recycled->_inPool = false;
    ++recycled->_timesTaken;
    SceneObject* object = recycled->Owner();
    object->SetActive(true);
    object->SetParent(parent);
    return object;
  }
  SceneObject* made = Instantiate(instance, parent);
  made->SetName(type);
  auto* recycled = made->Get<RecycledObject>();
  if (!recycled) recycled = made->Add<RecycledObject>();
  recycled->Type = type;
  return made;
}

void PoolManager::RecycleObject(RecycledObject* recycled,
                                const std::function<void()>& recycleAction) {
  // An object's disable hooks may give it back once more.
  if (!recycled->_inPool) {
    // Set before the deactivation below, whose hooks may call this again and must find it set.
    recycled->_inPool = true;
    _recycledObjects[recycled->Type].push_back(recycled);
    recycled->Owner()->SetActive(false);
  }
  if (recycleAction) recycleAction();
}

void PoolManager::SpawnTemporalObject(engine::Vec2 position, const std::string& type,
                                      const SceneObject* instance, float duration,
                                      std::function<void(SceneObject*)> spawnCallback) {
  StartRoutine(
      SpawnTemporalObjectCoroutine(position, type, instance, duration, std::move(spawnCallback)));
}

engine::Routine PoolManager::SpawnTemporalObjectCoroutine(
    engine::Vec2 position, std::string type, engine::Ref<const SceneObject> instance,
    float duration, std::function<void(SceneObject*)> spawnCallback) {
  SceneObject* object = GetRecycledObject(type, instance);
  object->SetPosition({position.x, position.y, 0});
  engine::Ref<RecycledObject> recycled = object->Get<RecycledObject>();
  // A count rather than a flag: if the object is recycled and taken again during the wait, 3 has
  // become 4, and this routine leaves it to its new user.
  int taken = recycled->_timesTaken;
  if (spawnCallback) spawnCallback(object);
  co_await engine::Seconds(duration);
  // Whoever ended it sooner may have it in use again.
  if (recycled && recycled->_timesTaken == taken) RecycleObject(recycled);
}

ENGINE_TYPE(PoolManager) {
  PoolManager::Describe(type);
}

}  // namespace toolkit
