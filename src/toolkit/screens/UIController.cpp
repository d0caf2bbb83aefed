/*
 * Opens, closes and focuses screens and keeps the open ones in _openScreens, the top one last.
 * Opening asks the screen itself through CanBeOpen and Open and ends in PutOnTop; closing takes
 * the screen out and then focuses the one on top. Both report through ScreenFocused. Screens that
 * have gone leave empty references behind, which CurrentScreen drops.
 */
#include "toolkit/screens/UIController.h"

#include <algorithm>
#include <stdexcept>

#include "engine/app/Input.h"

namespace toolkit {

using engine::Ref;

static void Require(const UIScreen* screen) {
  if (!screen) throw std::invalid_argument("You need to assign a screen");
}

UIScreen* UIController::CurrentScreen() {
  std::erase(_openScreens, nullptr);
  return _openScreens.empty() ? nullptr : _openScreens.back().Get();
}

bool UIController::IsScreenOpen(const UIScreen* screen) const {
  return screen &&
         std::find(_openScreens.begin(), _openScreens.end(), screen) != _openScreens.end();
}

bool UIController::HasScreensCovering() const {
  return std::ranges::any_of(_openScreens,
                             [](const UIScreen* s) { return s && s->IsOverScreen(); });
}

void UIController::OpenScreen(UIScreen* screen) {
  Require(screen);
  if (screen->CloseScreensBehind()) {
    if (!screen->CanBeOpen()) return;
    // The screen may be open already, so it is spared here; PutOnTop then moves it up instead of
    // listing it twice.
    CloseAllBut(screen);
    screen->Owner()->SetActive(true);
    screen->Open();
    screen->ReparentTarget()->MoveLast();
  } else {
    // Held by Ref, since opening the new screen runs listeners that may destroy this one; it is
    // tested again before it loses the focus.
    Ref<UIScreen> below = CurrentScreen();
    if (IsScreenOpen(screen)) {
      if (screen != below) FocusOpenScreen(screen);
      return;
    }
    // A permanent screen refuses to be closed at any time, so it is exempt, or nothing could be
    // opened over it.
    if (below && !below->IsPermanent() && !below->CanBeClosed()) return;
    if (!screen->CanBeOpen()) return;
    // Active before Open, as a screen fades in only those tweeners whose objects are active.
    screen->Owner()->SetActive(true);
    if (!screen->Open()) return;
    screen->ReparentTarget()->MoveLast();
    if (!screen->IsPopUp() && below) below->ScreenOutFocus();
  }
  PutOnTop(screen);
}

void UIController::PutOnTop(UIScreen* screen) {
  std::erase(_openScreens, screen);
  _openScreens.push_back(screen);
  ScreenFocused.Invoke(screen);
}

void UIController::CloseScreen(UIScreen* screen) {
  Require(screen);
  if (screen->CanBeClosed()) {
    std::erase(_openScreens, screen);
    screen->Close(false);
  }
  FocusTop();
}

void UIController::FocusTop() {
  Ref<UIScreen> top = CurrentScreen();
  if (top) {
    top->Owner()->SetActive(true);
    top->ReparentTarget()->MoveLast();
    top->ScreenOnFocus();
  }
  ScreenFocused.Invoke(top);
}

void UIController::Forget(UIScreen* screen) {
  // A screen no longer in the stack, such as one closed before, ends here, so its ScreenClosed
  // isn't raised again.
  if (std::erase(_openScreens, screen) == 0) return;
  screen->ScreenClosed.Invoke();
  FocusTop();
}

void UIController::CloseAllBut(const UIScreen* kept) {
  // Goes through a copy, since closing erases from _openScreens, and from the top down.
  std::vector<Ref<UIScreen>> screens = _openScreens;
  std::ranges::reverse(screens);
  for (UIScreen* screen : screens) {
    if (!screen || screen == kept || screen->IsPermanent()) continue;
    if (screen->Close(true)) std::erase(_openScreens, screen);
  }
}

void UIController::FocusOpenScreen(UIScreen* screen) {
  if (!screen->IsShowing()) {
    screen->Owner()->SetActive(true);
    screen->ScreenOnFocus();
  }
  screen->ReparentTarget()->MoveLast();
  PutOnTop(screen);
}

void UIController::OnFrame() {
  if (!_allowBackButton || !engine::Input::BackDown()) return;
  UIScreen* top = CurrentScreen();
  if (!top) return;
  if (top->AllowBackButtonClose()) {
    CloseScreen(top);
  } else {
    top->NotifyBackButtonPressed();
  }
}

ENGINE_TYPE(UIController) {
  UIController::Describe(type);
  ENGINE_FIELDS(_allowBackButton);
}

ENGINE_TYPE(UINavigationButton) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OpenScreen, CloseScreen, HideScreen, CloseLastOpenedScreen);
}

}  // namespace toolkit
