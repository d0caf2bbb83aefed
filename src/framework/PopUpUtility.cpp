/*
 * Opens the pop-up whenever its component is enabled, after the navigation base has done its own
 * enabling.
 */
#include "framework/PopUpUtility.h"

namespace framework {

ENGINE_TYPE(PopUpUtility) {
  type.Base<NavigationItem>();
  type.Field("Closed", &PopUpUtility::Closed);
  type.Method("OnCloseClicked", &PopUpUtility::OnCloseClicked);
}

void PopUpUtility::OnEnable() {
  NavigationItem::OnEnable();
  Open();
}

}  // namespace framework
