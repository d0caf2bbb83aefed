/*
 * Calls Open on being enabled, after the base class has handled the same event.
 */
#include "framework/popups/PopUpUtility.h"

namespace framework {

ENGINE_TYPE(PopUpUtility) {
  type.Base<NavigationItem>();
  ENGINE_FIELDS(Closed);
  ENGINE_METHODS(OnCloseClicked);
}

void PopUpUtility::OnEnable() {
  NavigationItem::OnEnable();
  Open();
}

}  // namespace framework
