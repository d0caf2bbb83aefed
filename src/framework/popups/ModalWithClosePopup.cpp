/*
 * Passes presses of the close button on to a callback, but drops those that follow an accepted one
 * too quickly.
 */
#include "framework/popups/ModalWithClosePopup.h"

#include "engine/core/GameRun.h"
#include "engine/ui/Button.h"

namespace framework {

ENGINE_TYPE(ModalWithClosePopup) {
  type.Base<ModalPopup>();
  ENGINE_FIELDS(_closeButton);
  ENGINE_METHODS(OnCloseButton);
}

namespace {
constexpr double kSecondsBetweenPresses = 0.3;
}

void ModalWithClosePopup::OnStart() {
  if (_closeButton) _closeButton->onClick.Add(this, &ModalWithClosePopup::OnCloseButton);
  ModalPopup::OnStart();
}

void ModalWithClosePopup::OnCloseButton() {
  double now = engine::Time::SinceStartup();
  // Dropped presses don't extend the wait: of presses at 10.0, 10.2 and 10.4, the first and the
  // last count.
  if (_lastPress >= 0 && now - _lastPress < kSecondsBetweenPresses) return;
  _lastPress = now;
  _onCloseButton();
}

}  // namespace framework
