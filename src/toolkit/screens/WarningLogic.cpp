/*
 * Fills a message box and wires its two buttons, whose click listeners are rebuilt for each
 * showing: SetCallBacks empties them and adds the actions, ShowWarning adds the closing, and
 * CloseWarning empties them again.
 */
#include "toolkit/screens/WarningLogic.h"

namespace toolkit {

static void SetCaption(engine::Button* button, const std::string& caption) {
  if (!button) return;
  button->Owner()->SetActive(!caption.empty());
  auto* label = button->GetInChildren<engine::Label>(true);
  if (label && !caption.empty()) label->SetText(caption);
}

void WarningLogic::SetTexts(const std::string& text, const std::string& option1,
                            const std::string& option2) {
  if (message) message->SetText(text);
  SetCaption(yes, option1);
  SetCaption(no, option2);
}

void WarningLogic::SetCallBacks(std::function<void()> yesAction, std::function<void()> noAction) {
  // This removes the closing listener as well, so calling it after ShowWarning would leave buttons
  // that no longer close the box.
  for (engine::Button* button : {yes.Get(), no.Get()}) {
    if (button) button->onClick.RemoveAll();
  }
  if (yes && yesAction) yes->onClick.Add(this, std::move(yesAction));
  if (no && noAction) no->onClick.Add(this, std::move(noAction));
}

void WarningLogic::ShowWarning() {
  for (engine::Button* button : {yes.Get(), no.Get()}) {
    if (button) button->onClick.Add(this, &WarningLogic::CloseWarning);
  }
  Owner()->SetActive(true);
}

void WarningLogic::CloseWarning() {
  Owner()->SetActive(false);
  // An empty function is not added, so both buttons end without listeners and closings don't pile
  // up.
  SetCallBacks({});
}

ENGINE_TYPE(WarningLogic) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(message, yes, no);
  ENGINE_METHODS(CloseWarning);
}

}  // namespace toolkit
