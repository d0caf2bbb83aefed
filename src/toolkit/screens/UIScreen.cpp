/*
 * Ties a screen's object to the controller's stack through its life events, and shows or hides it
 * by fading its tweeners. Show fades in the active ones; Hide fades them out and listens through
 * _ofFade for the longest to finish, when TurnOff deactivates the object. If the screen isn't
 * showing or no fade can begin, Hide turns it off at once.
 */
#include "toolkit/screens/UIScreen.h"

#include <algorithm>

#include "toolkit/screens/UIController.h"
#include "toolkit/screens/UITweener.h"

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
    // The screen's own tweener is taken even at a duration of 0, and another replaces it only by
    // running longer: with 0.3 s for its own and 0.3 and 0.5 s for the others, the last is chosen.
    // Without its own, tweeners of duration 0 are passed over.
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
  // Stops listening to a fade out still under way, whose end would turn off the screen just shown.
  _ofFade.End();
  ScreenShowed.Invoke();
  _isShowing = true;
  for (UITweener* t : ActiveTweeners()) t->FadeInDefault();
}

void UIScreen::Hide() {
  if (_isShowing) {
    ScreenHided.Invoke();
    if (IsTweenerAvailable()) {
      _isShowing = false;
      _ofFade.End();
      // Added before the fades begin, so that one which finishes at once is heard too.
      LongestTweener()->OnFadeOutFinished.Add(While(_ofFade, this), &UIScreen::TurnOff);
      for (UITweener* t : ActiveTweeners()) t->FadeOutDefault();
      return;
    }
  }
  TurnOff();
}

void UIScreen::TurnOff() {
  _isShowing = false;
  _ofFade.End();
  Owner()->SetActive(false);
}

ENGINE_TYPE(UIScreen) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ScreenOpened, ScreenClosed, ScreenFocused, ScreenOutFocused, ScreenShowed,
                ScreenHided, ScreenHiddenBehind, BackButtonPressed, tweener, reparentTarget,
                _isPopUp, _openOnStart, _openOnEnable, _closeOnDisable, _hideWhenIsBehind,
                _closeWhenIsBehind, _allowBackButtonClose, _isPermanent, _isOverScreen,
                _closeScreensBehind, tweeners);
}

}  // namespace toolkit
