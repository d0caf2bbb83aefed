#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace toolkit {

class UITweener;

// One screen of the stack that UIController keeps. Its object is active from its opening until its
// tweeners have faded it out.
class UIScreen : public engine::Component {
 public:
  // False when refused. The controller activates the object first.
  virtual bool Open() = 0;
  virtual bool Close(bool force) = 0;
  virtual void Hide();
  virtual void Show();
  virtual bool CanBeClosed() const = 0;
  virtual bool CanBeOpen() const = 0;
  virtual void ScreenOnFocus() = 0;
  virtual void ScreenOutFocus() = 0;
  virtual void NotifyBackButtonPressed() { BackButtonPressed.Invoke(); }

  // Hides it at once.
  void TurnOff();
  // A tweener to play together with the screen's own.
  void AddDependantTweener(UITweener* added);

  bool IsPopUp() const { return _isPopUp; }
  bool OpenOnStart() const { return _openOnStart; }
  bool OpenOnEnable() const { return _openOnEnable; }
  bool CloseOnDisable() const { return _closeOnDisable; }
  bool HideWhenIsBehind() const { return _hideWhenIsBehind; }
  bool CloseWhenIsBehind() const { return _closeWhenIsBehind; }
  bool IsPermanent() const { return _isPermanent; }
  bool IsOverScreen() const { return _isOverScreen; }
  bool CloseScreensBehind() const { return _closeScreensBehind; }
  bool AllowBackButtonClose() const { return _allowBackButtonClose; }
  void SetAllowBackButtonClose(bool allow) { _allowBackButtonClose = allow; }
  bool IsShowing() const { return _isShowing; }
  engine::SceneObject* ReparentTarget() const {
    return reparentTarget ? reparentTarget.Get() : Owner();
  }

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

  engine::BoundEvent<> ScreenOpened, ScreenClosed, ScreenFocused, ScreenOutFocused;
  engine::BoundEvent<> ScreenShowed, ScreenHided, ScreenHiddenBehind, BackButtonPressed;

 protected:
  // Of the active tweeners the one that runs longest, or none.
  UITweener* LongestTweener() const;
  // Free to begin a fade.
  bool IsTweenerAvailable() const;

 private:
  ENGINE_DESCRIBED(UIScreen);
  std::vector<UITweener*> ActiveTweeners() const;

  engine::Ref<UITweener> tweener;
  // Moved in front of its siblings when the screen comes on top; the own object if unset.
  engine::Ref<engine::SceneObject> reparentTarget;
  bool _isPopUp = false;  // the screen below keeps its focus
  bool _openOnStart = false, _openOnEnable = false, _closeOnDisable = false;
  bool _hideWhenIsBehind = false, _closeWhenIsBehind = false;
  bool _allowBackButtonClose = true;
  bool _isPermanent = false;
  bool _isShowing = false;
  bool _isOverScreen = true;  // covers the view
  bool _closeScreensBehind = false;
  std::vector<engine::Ref<UITweener>> tweeners;

  engine::Listening _ofFade;  // its end turns the screen off
};

}  // namespace toolkit
