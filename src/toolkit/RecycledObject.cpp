/*
 * Hands the object to the pool, then detaches it from its parent; without a pool neither happens.
 */
#include "toolkit/RecycledObject.h"

#include "toolkit/PoolManager.h"

namespace toolkit {

void RecycledObject::Recycle() {
  if (!PoolManager::IsInstanceAvailable()) return;
  PoolManager::Instance()->RecycleObject(this);
  Owner()->SetParent(nullptr);
}

ENGINE_TYPE(RecycledObject) {
  type.Base<engine::Component>();
  type.Field("Type", &RecycledObject::Type);
}

}  // namespace toolkit
