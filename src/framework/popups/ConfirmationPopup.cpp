/*
 * Adds a cancel button to what the alert sets up; the base start must run too, or the accept
 * button stays unconnected.
 */
#include "framework/popups/ConfirmationPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace framework {

ENGINE_TYPE(ConfirmationPopup) {
  type.Base<AlertPopup>();
  ENGINE_FIELDS(_cancelButton, _cancelTitle);
  ENGINE_METHODS(OnCancelButton);
}

void ConfirmationPopup::OnStart() {
  AlertPopup::OnStart();
  if (_cancelButton) _cancelButton->onClick.Add(this, &ConfirmationPopup::OnCancelButton);
}

}  // namespace framework
