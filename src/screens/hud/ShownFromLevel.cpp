#include "screens/hud/ShownFromLevel.h"

#include "engine/core/SceneObject.h"
#include "inn/economy/EconomyManager.h"

namespace screens {

using inn::EconomyManager;

ENGINE_TYPE(ShownFromLevel) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_level, _duringPlay, _targets);
}

void ShownFromLevel::OnStart() {
  EconomyManager::Instance()->ReputationChanged.Add(this, &ShownFromLevel::OnReputationChanged);
}

void ShownFromLevel::OnReputationChanged(double reputation) {
  const inn::ProgressionData& levels = EconomyManager::Instance()->Progression();
  bool isReached = levels.GetLevelByProgress(static_cast<float>(reputation)) + 1 >= _level;
  // What shows itself or hides later isn't disturbed.
  if (_isReached == isReached || (_isReached && !_duringPlay)) return;
  _isReached = isReached;
  for (engine::SceneObject* target : _targets) {
    if (target) target->SetActive(isReached);
  }
}

}  // namespace screens
