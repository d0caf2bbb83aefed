/*
 * Gives an object back by having the pool queue and deactivate it before it leaves its parent.
 */
#include "toolkit/core/RecycledObject.h"

#include "toolkit/core/PoolManager.h"

namespace toolkit {

void RecycledObject::Recycle() {
  if (!PoolManager::IsInstanceAvailable()) return;
  PoolManager::Instance()->RecycleObject(this);
  Owner()->SetParent(nullptr);
}

ENGINE_TYPE(RecycledObject) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Type);
}

}  // namespace toolkit
