/*
 * Records that an animation has ended and switches two lists of objects, one on and one off.
 */
#include "toolkit/tweens/AnimationEnd.h"

namespace toolkit {

ENGINE_TYPE(AnimationEnd) {
  type.Base<engine::Component>();
  type.Field("turnOnOnEnd", &AnimationEnd::_turnOnOnEnd);
  type.Field("turnOffOnEnd", &AnimationEnd::_turnOffOnEnd);
  ENGINE_METHODS(AnimationHasEnded);
}

void AnimationEnd::AnimationHasEnded() {
  animationEnded = true;
  for (engine::SceneObject* object : _turnOnOnEnd) {
    if (object) object->SetActive(true);
  }
  // Runs second, so an object in both lists ends up off.
  for (engine::SceneObject* object : _turnOffOnEnd) {
    if (object) object->SetActive(false);
  }
}

}  // namespace toolkit
