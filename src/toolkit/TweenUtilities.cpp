/*
 * Hands each call on to the authored settings in `tweens`, with this component's own object as the
 * target. The settings do the moving and hold the tweens they make; this class decides when they
 * start and stop.
 */
#include "toolkit/TweenUtilities.h"

#include "engine/core/GameRun.h"

namespace toolkit {

void TweenUtilities::OnEnable() {
  if (startTweenOnEnable) TweenAll();
}

void TweenUtilities::OnDisable() {
  // At the end of the game the movements are left alone, because completing them would still act
  // on objects that are being torn down.
  if (_killOndisable && !_isQuitting && !engine::GameRun::Current().IsEnding()) KillAll(true);
}

void TweenUtilities::TweenAll() {
  // By reference, since a setting stores the tween it makes and KillAll later goes through the
  // same settings.
  for (TweenSettings& settings : tweens) settings.PerformTween(Owner());
}

void TweenUtilities::TweenAllReverse() {
  for (TweenSettings& settings : tweens) settings.PerformReversedTween(Owner());
}

void TweenUtilities::TweenImmediately() {
  for (TweenSettings& settings : tweens) settings.PerformImmediateTween(Owner());
}

void TweenUtilities::TweenImmediatelyReversed() {
  for (TweenSettings& settings : tweens) settings.PerformImmediateTweenReversed(Owner());
}

void TweenUtilities::KillAll(bool complete) {
  for (TweenSettings& settings : tweens) settings.StopTween(complete);
}

ENGINE_TYPE(TweenUtilities) {
  type.Base<engine::Component>();
  type.Field("excludeFromGroup", &TweenUtilities::excludeFromGroup);
  type.Field("startTweenOnEnable", &TweenUtilities::startTweenOnEnable);
  type.Field("tweens", &TweenUtilities::tweens);
  type.Field("_killOndisable", &TweenUtilities::_killOndisable);
  type.Method("TweenAll", &TweenUtilities::TweenAll);
  type.Method("TweenAllReverse", &TweenUtilities::TweenAllReverse);
  type.Method("TweenImmediately", &TweenUtilities::TweenImmediately);
  type.Method("TweenImmediatelyReversed", &TweenUtilities::TweenImmediatelyReversed);
  type.Method("KillAll", &TweenUtilities::KillAll);
}

}  // namespace toolkit
