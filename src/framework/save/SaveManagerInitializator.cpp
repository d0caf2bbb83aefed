/*
 * Calls the static Initialize while the object is created; nothing is left to do at start, so the
 * object goes then.
 */
#include "framework/save/SaveManagerInitializator.h"

#include "framework/save/SaveManager.h"

namespace framework {

ENGINE_TYPE(SaveManagerInitializator) {}

void SaveManagerInitializator::OnCreate() {
  SaveManager::Initialize();
}
void SaveManagerInitializator::OnStart() {
  engine::Destroy(Owner());
}

}  // namespace framework
