/*
 * Passes each call on to every entry of `tweens` with the owner as the target, so the entries run
 * side by side and not in turn.
 */
#include "toolkit/tweens/TweenUtilities.h"

#include "engine/core/GameRun.h"

namespace toolkit {

void TweenUtilities::OnEnable() {
  if (startTweenOnEnable) TweenAll();
}

void TweenUtilities::OnDisable() {
  // Tweens cut off by a disable jump to their ends, so the object isn't left halfway. This is
  // skipped once OnQuit has come or the run is ending.
  if (_killOndisable && !_isQuitting && !engine::GameRun::Current().IsEnding()) KillAll(true);
}

void TweenUtilities::TweenAll() {
  // Taken by reference, since each entry keeps the running tween that KillAll must reach.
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
  ENGINE_FIELDS(excludeFromGroup, startTweenOnEnable, tweens, _killOndisable);
  ENGINE_METHODS(TweenAll, TweenAllReverse, TweenImmediately, TweenImmediatelyReversed, KillAll);
}

}  // namespace toolkit
