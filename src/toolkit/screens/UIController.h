#pragma once

#include <vector>

#include "toolkit/core/StageSingleton.h"
#include "toolkit/screens/UIScreen.h"

namespace toolkit {

// Keeps the open screens in a stack. A screen that is still animating refuses in silence to be
// opened, closed or covered. Opening or closing none throws.
class UIController : public StageSingleton<UIController> {
 public:
  void OpenScreen(UIScreen* screen);
  // Whatever became of it, the screen on top is focused again.
  void CloseScreen(UIScreen* screen);
  void CloseLastScreen() { CloseScreen(CurrentScreen()); }
  // All but the permanent ones, also those that animate.
  void CloseAllCurrentScreens() { CloseAllBut(nullptr); }
  // The screen stays in the stack.
  void HideScreen(UIScreen* screen) { screen->Hide(); }

  // On top, or none.
  UIScreen* CurrentScreen();
  bool IsScreenOpen(const UIScreen* screen) const;
  // Whether an open one covers the view.
  bool HasScreensCovering() const;

  // The phone's back key closes the screen on top, or tells it.
  bool AllowBackButton() const { return _allowBackButton; }
  void SetAllowBackButton(bool allow) { _allowBackButton = allow; }

  // For a screen that is being destroyed.
  void Forget(UIScreen* screen);

  // The screen on top after a change, or none.
  engine::Event<UIScreen*> ScreenFocused;

  void OnFrame() override;

 protected:
  void InitializeSingleton() override { SetAsPersistentSingleton(); }

 private:
  ENGINE_DESCRIBED(UIController);
  void CloseAllBut(const UIScreen* kept);
  void FocusOpenScreen(UIScreen* screen);
  void FocusTop();
  void PutOnTop(UIScreen* screen);

  std::vector<engine::Ref<UIScreen>> _openScreens;  // the last is on top
  bool _allowBackButton = true;
};

// Lets authored events reach the controller: "Button:UINavigationButton.OpenScreen(#Shop)".
class UINavigationButton : public engine::Component {
 public:
  void OpenScreen(engine::Ref<engine::SceneObject> screen) {
    UIController::Instance()->OpenScreen(screen ? screen->Get<UIScreen>() : nullptr);
  }
  void CloseScreen(engine::Ref<engine::SceneObject> screen) {
    UIController::Instance()->CloseScreen(screen ? screen->Get<UIScreen>() : nullptr);
  }
  // Hiding is left to the screen itself.
  void HideScreen(engine::Ref<engine::SceneObject>) {}
  void CloseLastOpenedScreen() { UIController::Instance()->CloseLastScreen(); }
};

}  // namespace toolkit
