/*
 * Adds a cancel button to the alert popup, bound in the same way as the accept button.
 */
#include "framework/ConfirmationPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace framework {

ENGINE_TYPE(ConfirmationPopup) {
  type.Base<AlertPopup>();
  type.Field("_cancelButton", &ConfirmationPopup::_cancelButton);
  type.Field("_cancelTitle", &ConfirmationPopup::_cancelTitle);
  type.Method("OnCancelButton", &ConfirmationPopup::OnCancelButton);
}

void ConfirmationPopup::OnStart() {
  // The base binds the accept button; without this call only cancel would respond. A missing
  // cancel button passes silently.
  AlertPopup::OnStart();
  if (_cancelButton) _cancelButton->onClick.Add(this, &ConfirmationPopup::OnCancelButton);
}

}  // namespace framework
