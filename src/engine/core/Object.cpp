/*
 * Numbers objects from 1 and passes their destruction to the current run's world.
 */
#include "engine/core/Object.h"

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"

namespace engine {

namespace {
uint64_t s_lastId = 0;
}

Object::Object() : _id(++s_lastId) {}

void Object::Release() {
  Invalidate();
  _released = true;
  // Otherwise the last `Keep` deletes it, on seeing `_released`.
  if (_keeps == 0) delete this;
}

void Destroy(Object* object, float delay) {
  if (object) GameRun::Current().world.Destroy(object, delay);
}

}  // namespace engine
