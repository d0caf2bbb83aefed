/*
 * Makes a popup's accept button call OnAcceptButton, binding the click when the popup starts. Its
 * fields and that handler are also described to the engine by name. A missing button leaves only a
 * warning with the owner's and type's names.
 */
#include "framework/AlertPopup.h"

#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace framework {

ENGINE_TYPE(AlertPopup) {
  type.Base<NavigationItem>();
  type.Field("_acceptButton", &AlertPopup::_acceptButton);
  type.Field("_title", &AlertPopup::_title);
  type.Field("_message", &AlertPopup::_message);
  type.Field("_acceptTitle", &AlertPopup::_acceptTitle);
  type.Method("OnAcceptButton", &AlertPopup::OnAcceptButton);
}

void AlertPopup::OnStart() {
  if (_acceptButton) {
    _acceptButton->onClick.Add(this, &AlertPopup::OnAcceptButton);
  } else {
    engine::Log::Warning("No Accept button attached to {} ({})", Owner()->Name(), Type().name);
  }
}

}  // namespace framework
