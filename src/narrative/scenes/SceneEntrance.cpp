/*
 * Checks once a second whether the scene is unlocked and shows or hides the sign accordingly. An
 * unknown scene id hides it.
 */
#include "narrative/scenes/SceneEntrance.h"

#include "narrative/scenes/NActivityDatabase.h"

namespace narrative {

engine::Routine SceneEntrance::Watch() {
  while (true) {
    const NSceneData* scene = NActivityDatabase::GetSceneById(_scene);
    _sign->SetActive(scene && scene->Exclusions().IsUnlocked());
    co_await engine::Seconds(1);
  }
}

ENGINE_TYPE(SceneEntrance) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_scene, _sign);
}

}  // namespace narrative
