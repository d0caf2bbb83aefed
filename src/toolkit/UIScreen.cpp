/*
 * Opens and closes a screen through the UIController on its own lifecycle events, and fades it in
 * and out. Hiding starts every active tweener and listens to the longest one, whose end leads to
 * TurnOff and an inactive object. `_awaited` is that tweener, and is set only while the handler is
 * attached to it.
 */
#include "toolkit/UIScreen.h"

#include <algorithm>

#include "toolkit/UIController.h"
#include "toolkit/UITweener.h"

namespace toolkit {

void UIScreen::OnStart() {
  if (_openOnStart) UIController::Instance()->OpenScreen(this);
}

void UIScreen::OnEnable() {
  if (_openOnEnable) UIController::Instance()->OpenScreen(this);
}

void UIScreen::OnDisable() {
  if (_closeOnDisable && !engine::GameRun::Current().IsEnding()) {
    UIController::Instance()->CloseScreen(this);
  }
}

void UIScreen::OnDestroy() {
  _isPermanent = false;
  // Asked before Instance(), as the controller may be gone before its screens are.
  if (engine::GameRun::Current().IsEnding() || !UIController::IsInstanceAvailable()) return;
  UIController::Instance()->Forget(this);
}

std::vector<UITweener*> UIScreen::ActiveTweeners() const {
  std::vector<UITweener*> active;
  auto add = [&active](UITweener* t) {
    if (t && t->Owner()->IsActive()) active.push_back(t);
  };
  add(tweener);
  std::ranges::for_each(tweeners, add);
  return active;
}

UITweener* UIScreen::LongestTweener() const {
  UITweener* longest = nullptr;
  float most = 0;
  for (UITweener* t : ActiveTweeners()) {
    // The main tweener counts even with a duration of 0; others must be strictly longer than the
    // longest so far. With a main one of 0 and others of 0.4 and 0.4, the first 0.4 wins. Without
    // a main one, tweeners of length 0 give none.
    if (t->TotalDuration() <= most && t != tweener) continue;
    longest = t;
    most = t->TotalDuration();
  }
  return longest;
}

bool UIScreen::IsTweenerAvailable() const {
  const UITweener* longest = LongestTweener();
  return longest && (!longest->IsFading() || longest->ForceFade());
}

void UIScreen::AddDependantTweener(UITweener* added) {
  if (std::find(tweeners.begin(), tweeners.end(), added) == tweeners.end())
    tweeners.push_back(added);
}

void UIScreen::Show() {
  // Otherwise a fade-out that is still awaited would switch off the screen just shown.
  StopAwaitingFade();
  ScreenShowed.Invoke();
  _isShowing = true;
  for (UITweener* t : ActiveTweeners()) t->FadeInDefault();
}

void UIScreen::Hide() {
  // A second call during the fade-out finds `_isShowing` false and turns the object off at once.
  if (_isShowing) {
    ScreenHided.Invoke();
    if (IsTweenerAvailable()) {
      _isShowing = false;
      StopAwaitingFade();
      _awaited = LongestTweener();
      // Attached before the fades start, so that one which ends immediately is still heard.
      _awaited->OnFadeOutFinished.Add(this, &UIScreen::TurnOff);
      for (UITweener* t : ActiveTweeners()) t->FadeOutDefault();
      return;
    }
  }
  TurnOff();
}

void UIScreen::TurnOff() {
  _isShowing = false;
  StopAwaitingFade();
  Owner()->SetActive(false);
}

void UIScreen::StopAwaitingFade() {
  // Removed after each use, or a later fade-out of the same tweener would turn the screen off
  // again.
  if (_awaited) _awaited->OnFadeOutFinished.Remove(this, &UIScreen::TurnOff);
  _awaited = nullptr;
}

ENGINE_TYPE(UIScreen) {
  type.Base<engine::Component>();
  type.Field("ScreenOpened", &UIScreen::ScreenOpened);
  type.Field("ScreenClosed", &UIScreen::ScreenClosed);
  type.Field("ScreenFocused", &UIScreen::ScreenFocused);
  type.Field("ScreenOutFocused", &UIScreen::ScreenOutFocused);
  type.Field("ScreenShowed", &UIScreen::ScreenShowed);
  type.Field("ScreenHided", &UIScreen::ScreenHided);
  type.Field("ScreenHiddenBehind", &UIScreen::ScreenHiddenBehind);
  type.Field("BackButtonPressed", &UIScreen::BackButtonPressed);
  type.Field("tweener", &UIScreen::tweener);
  type.Field("reparentTarget", &UIScreen::reparentTarget);
  type.Field("_isPopUp", &UIScreen::_isPopUp);
  type.Field("_openOnStart", &UIScreen::_openOnStart);
  type.Field("_openOnEnable", &UIScreen::_openOnEnable);
  type.Field("_closeOnDisable", &UIScreen::_closeOnDisable);
  type.Field("_hideWhenIsBehind", &UIScreen::_hideWhenIsBehind);
  type.Field("_closeWhenIsBehind", &UIScreen::_closeWhenIsBehind);
  type.Field("_allowBackButtonClose", &UIScreen::_allowBackButtonClose);
  type.Field("_isPermanent", &UIScreen::_isPermanent);
  type.Field("_isOverScreen", &UIScreen::_isOverScreen);
  type.Field("_closeScreensBehind", &UIScreen::_closeScreensBehind);
  type.Field("tweeners", &UIScreen::tweeners);
}

}  // namespace toolkit
