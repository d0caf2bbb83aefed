/*
 * Gathers the TovraToolManager components present at its creation, initialises them in the order
 * found, and keeps its owner across scene loads.
 */
#include "framework/tools/TovraManager.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace framework {

ENGINE_TYPE(TovraToolManager) {}
ENGINE_TYPE(TovraManager) {}

namespace {
struct Found {
  engine::Ref<TovraManager> manager;
};
}  // namespace

TovraManager* TovraManager::Instance() {
  auto& found = engine::State<Found>().manager;
  if (!found) found = engine::FindFirst<TovraManager>();
  return found;
}

void TovraManager::OnCreate() {
  for (TovraToolManager* tool : engine::FindAll<TovraToolManager>()) {
    engine::Log::Info("{} ({})", tool->Name(), tool->Type().name);
    _managers.push_back(tool);
  }
  // The list is complete before the first Init runs; a reference that has become empty by its turn
  // is skipped.
  for (size_t i = 0; i < _managers.size(); ++i) {
    if (_managers[i]) _managers[i]->Init();
  }
  engine::GameRun::Current().scenes.Persist(Owner());
}

}  // namespace framework
