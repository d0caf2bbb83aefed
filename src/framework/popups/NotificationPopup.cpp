/*
 * Fills an alert with a message, an icon and a handler, then lets at most one timed routine decide
 * how it goes on: by telling the handler, or by showing the accept button that was hidden until
 * then. The other modes start no timer and show the button from the start.
 */
#include "framework/popups/NotificationPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

namespace framework {

ENGINE_ENUM(StoryAlertOpenMode, wait, waitToAutoClose, waitToCloseByUserInput, close);

ENGINE_TYPE(NotificationPopup) {
  type.Base<AlertPopup>();
  type.Field("iconRenderer", &NotificationPopup::_iconRenderer);
}

void NotificationPopup::Configure(const NotificationData& data) {
  if (_message) _message->SetText(data.localizedText);
  if (_iconRenderer) {
    _iconRenderer->sprite = data.icon;
    _iconRenderer->Owner()->SetActive(data.icon != nullptr);
  }
  _callerCommand = data.command;
  // When the pop-up is configured again, the timer of the previous message must not end the new
  // one or show its button early.
  StopAllRoutines();
  bool waits = data.openMode == StoryAlertOpenMode::waitToAutoClose ||
               data.openMode == StoryAlertOpenMode::waitToCloseByUserInput;
  if (_acceptButton) _acceptButton->Owner()->SetActive(!waits);
  if (data.openMode == StoryAlertOpenMode::waitToAutoClose) {
    StartRoutine(FinishAfter(data.waitTime));
  } else if (waits) {
    StartRoutine(ShowButtonAfter(data.waitTime));
  }
}

engine::Routine NotificationPopup::ShowButtonAfter(float seconds) {
  co_await engine::Seconds(seconds);
  if (_acceptButton) _acceptButton->Owner()->SetActive(true);
}

engine::Routine NotificationPopup::FinishAfter(float seconds) {
  co_await engine::Seconds(seconds);
  if (_callerCommand) _callerCommand->OnPopupFinish();
}

}  // namespace framework
