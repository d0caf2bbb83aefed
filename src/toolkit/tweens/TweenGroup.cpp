/*
 * Passes a call on to each listed tweener that still exists and does not exclude itself.
 */
#include "toolkit/tweens/TweenGroup.h"

namespace toolkit {

void TweenGroup::OnCreate() {
  if (!useChildren) return;
  auto found = Owner()->GetAllInChildren<TweenUtilities>();
  // Replaces the configured list, once, at creation; children added later are not picked up.
  tweeners.assign(found.begin(), found.end());
}

void TweenGroup::TellAll(void (TweenUtilities::*action)()) {
  for (TweenUtilities* tweener : tweeners) {
    if (tweener && !tweener->ExcludeFromGroup()) (tweener->*action)();
  }
}

ENGINE_TYPE(TweenGroup) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(tweeners, useChildren);
  ENGINE_METHODS(Tween, TweenReversed, TweenImmediately, TweenReveresImmediately);
}

}  // namespace toolkit
