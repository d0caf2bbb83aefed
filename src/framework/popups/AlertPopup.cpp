/*
 * Registers the alert's parts with the engine and connects its button to the accept method at the
 * start; a missing button gives just a warning in the log.
 */
#include "framework/popups/AlertPopup.h"

#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace framework {

ENGINE_TYPE(AlertPopup) {
  type.Base<NavigationItem>();
  ENGINE_FIELDS(_acceptButton, _title, _message, _acceptTitle);
  ENGINE_METHODS(OnAcceptButton);
}

void AlertPopup::OnStart() {
  if (_acceptButton) {
    _acceptButton->onClick.Add(this, &AlertPopup::OnAcceptButton);
  } else {
    engine::Log::Warning("No Accept button attached to {} ({})", Owner()->Name(), Type().name);
  }
}

}  // namespace framework
