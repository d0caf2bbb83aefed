/*
 * Shows the puff from the pool, raised 0.3 above the feet; does nothing when no prefab is set.
 */
#include "sim/staff/Puff.h"

#include "toolkit/core/PoolManager.h"

namespace sim {

void ShowPuff(const engine::SceneObject* puff, engine::Vec2 feet) {
  if (!puff) return;
  toolkit::PoolManager::Instance()->SpawnTemporalObject(feet + engine::Vec2{0, 0.3f}, puff->Name(),
                                                        puff, 0.6f);
}

}  // namespace sim
