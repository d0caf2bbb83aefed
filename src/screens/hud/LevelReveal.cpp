/*
 * Activates objects once the level is high enough, and doesn't hide them again. The first
 * reputation change leads to a check, and with _duringPlay so does each level update.
 */
#include "screens/hud/LevelReveal.h"

#include "inn/economy/EconomyManager.h"

namespace screens {

ENGINE_TYPE(LevelReveal) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_level, _duringPlay, _objects);
}

void LevelReveal::OnStart() {
  auto* economy = inn::EconomyManager::Instance();
  if (_duringPlay) economy->Progression().LevelUpdated.Add(this, &LevelReveal::OnLevelUpdated);
  economy->ReputationChanged.Add(this, &LevelReveal::OnReputationChanged);
}

void LevelReveal::OnReputationChanged(double) {
  // Later reputation changes mustn't check again, or objects would appear in the middle of play
  // even with _duringPlay off.
  inn::EconomyManager::Instance()->ReputationChanged.Remove(this,
                                                            &LevelReveal::OnReputationChanged);
  Check();
}

void LevelReveal::Check() {
  if (inn::EconomyManager::Instance()->Progression().CurrentLevel() < _level) return;
  for (engine::SceneObject* object : _objects) {
    if (object) object->SetActive(true);
  }
}

}  // namespace screens
