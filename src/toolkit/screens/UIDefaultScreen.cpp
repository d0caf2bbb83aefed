/*
 * Answers the controller by fading the tweeners of UIScreen, and refuses while the longest is
 * busy; a forced Close passes over this and over permanence.
 */
#include "toolkit/screens/UIDefaultScreen.h"

#include "toolkit/screens/UIController.h"

namespace toolkit {

bool UIDefaultScreen::CanBeClosed() const {
  return !IsPermanent() && CanBeOpen();
}

bool UIDefaultScreen::CanBeOpen() const {
  // With no active tweener there is no fade to wait for.
  return !LongestTweener() || IsTweenerAvailable();
}

bool UIDefaultScreen::Open() {
  if (!CanBeOpen()) return false;
  Show();
  ScreenOpened.Invoke();
  return true;
}

bool UIDefaultScreen::Close(bool force) {
  if (!force && !CanBeClosed()) return false;
  Hide();
  ScreenClosed.Invoke();
  return true;
}

void UIDefaultScreen::ScreenOnFocus() {
  if (!IsShowing()) Show();
  ScreenFocused.Invoke();
}

void UIDefaultScreen::ScreenOutFocus() {
  if (CloseWhenIsBehind()) {
    // Through the controller, so that the screen leaves the stack as well.
    UIController::Instance()->CloseScreen(this);
  } else if (HideWhenIsBehind()) {
    ScreenHiddenBehind.Invoke();
    Hide();
  }
  ScreenOutFocused.Invoke();
}

ENGINE_TYPE(UIDefaultScreen) {
  type.Base<UIScreen>();
}

}  // namespace toolkit
