/*
 * Passes one call on to a whole list of tweeners, leaving out empty entries and those that opt out
 * of groups.
 */
#include "toolkit/TweenGroup.h"

namespace toolkit {

void TweenGroup::OnCreate() {
  if (!useChildren) return;
  auto found = Owner()->GetAllInChildren<TweenUtilities>();
  // Takes the place of the authored list, so entries set by hand are lost when `useChildren` is
  // on.
  tweeners.assign(found.begin(), found.end());
}

void TweenGroup::TellAll(void (TweenUtilities::*action)()) {
  for (TweenUtilities* tweener : tweeners) {
    if (tweener && !tweener->ExcludeFromGroup()) (tweener->*action)();
  }
}

ENGINE_TYPE(TweenGroup) {
  type.Base<engine::Component>();
  type.Field("tweeners", &TweenGroup::tweeners);
  type.Field("useChildren", &TweenGroup::useChildren);
  type.Method("Tween", &TweenGroup::Tween);
  type.Method("TweenReversed", &TweenGroup::TweenReversed);
  type.Method("TweenImmediately", &TweenGroup::TweenImmediately);
  type.Method("TweenReveresImmediately", &TweenGroup::TweenReveresImmediately);
}

}  // namespace toolkit
