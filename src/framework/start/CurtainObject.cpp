/*
 * Plays the curtain's states by name on an animator that is looked up when first needed and then
 * kept. EnterExitOnTime leaves the sequence to a routine, so it returns at once.
 */
#include "framework/start/CurtainObject.h"

#include "engine/motion/Animator.h"

namespace framework {

ENGINE_TYPE(CurtainObject) {
  type.Base<NavigationItem>();
  type.Field("curtainAnimation", &CurtainObject::_curtainAnimation);
  ENGINE_METHODS(RunAnimation, EnterExitOnTime, AnimationEnded);
}

engine::Animator* CurtainObject::CurtainAnimator() {
  if (!_curtainAnimation) _curtainAnimation = GetInChildren<engine::Animator>(true);
  return _curtainAnimation;
}

void CurtainObject::RunAnimation(const std::string& state) {
  if (engine::Animator* animator = CurtainAnimator()) animator->Play(state);
}

void CurtainObject::EnterExitOnTime(float seconds) {
  StartRoutine(EnterAndExit(seconds));
}

engine::Routine CurtainObject::EnterAndExit(float seconds) {
  RunAnimation("Enter");
  // Counted from the start of "Enter", so the time includes that animation.
  co_await engine::Seconds(seconds);
  RunAnimation("Exit");
}

}  // namespace framework
