#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <utility>

#include "engine/core/Component.h"
#include "engine/motion/AnimatorController.h"
#include "engine/platform/DateTime.h"

namespace engine {
class Animator;
class CanvasGroup;
class RectTransform;
}  // namespace engine

namespace framework {

class PopupNavigationController;

enum class MemoryPopupType { Cached, Disposable };

// A screen or pop-up on the navigation's stack; on the root of its template, beside a CanvasGroup
// and an Animator with the states "open" and "close". PopupNavigationController opens and closes
// it.
class NavigationItem : public engine::Component {
 public:
  // What a pop-up calls back. With an owner it is silent once the owner is gone:
  //   popup->SetOnAccept({this, &Shop::Buy});   popup->SetOnAccept({this, [this] { Buy(3); }});
  class OpenCloseEvent {
   public:
    OpenCloseEvent() = default;
    OpenCloseEvent(std::nullptr_t) {}
    template <std::invocable F>
    OpenCloseEvent(F call) : _call(std::move(call)) {}
    template <std::invocable F>
    OpenCloseEvent(engine::Tracked* owner, F call)
        : _owner(owner), _owned(true), _call(std::move(call)) {}
    template <class Owner, class Base>
    OpenCloseEvent(Owner* owner, void (Base::*method)())
        : _owner(owner), _owned(true), _call([owner, method] { (owner->*method)(); }) {}

    explicit operator bool() const { return static_cast<bool>(_call); }
    void operator()() const {
      // Its run may replace or destroy this very event.
      std::function<void()> call = _call;
      if (call && (!_owned || _owner)) call();
    }

   private:
    engine::Ref<engine::Tracked> _owner;
    bool _owned = false;
    std::function<void()> _call;
  };

  MemoryPopupType memoryType = MemoryPopupType::Cached;
  engine::Ref<PopupNavigationController> controller;
  // Over the one below, which stays visible.
  bool isPresented = false;

  engine::CanvasGroup* CanvasGroup() const { return _canvasGroup; }
  // It is opening or closing.
  bool Animating() const { return _phase != Phase::None; }
  bool IsClosing() const { return _phase == Phase::Closing; }
  // Hidden under a newer one.
  bool IsSaved() const { return _itemSaved; }
  // Each is called once, when the opening or closing has ended; also when an open one is destroyed.
  void SetOpenCloseCallbacks(OpenCloseEvent onOpen, OpenCloseEvent onClose);

  virtual void Open();
  virtual void Close();
  virtual void CloseWithoutWaitingForAnimation();
  // Closes it for good, wherever it lies among the open ones and also while it still opens. By this
  // a pop-up closes itself: something else may have come to lie on top.
  void Dismiss();
  void Save();
  virtual void ReOpen();
  // Closes at once, without a word to anybody.
  void PutAway();

  virtual void OnOpenAnimationEnds();
  virtual void OnCloseAnimationEnds();
  // From the animator's states; a notice that comes late, after something else began, is ignored.
  void OpenAnimationLeft();
  void CloseAnimationLeft();

  virtual void CountTimeStarts();
  virtual int CountTimeEnds();
  int GetTotalTimeOpened() const;
  // The template's name.
  std::string ScreenName() const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(NavigationItem);
  enum class Phase { None, Opening, Closing };

  void PlayPhase(Phase phase);
  void Hide();
  void SetInput(bool interactable, bool blocksPointer);

  Phase _phase = Phase::None;
  int _showing = 0;  // counts the openings
  bool _itemSaved = false;
  OpenCloseEvent _onOpenCallback, _onCloseCallback;
  engine::Ref<engine::CanvasGroup> _canvasGroup;
  engine::Ref<engine::Animator> _animator;
  engine::DateTime _startedTime;
};

// On the state "open" of a pop-up's animator: tells the item when the opening has ended.
class NavItemOpenLink final : public engine::StateBehaviour {
 public:
  void SetNavItem(NavigationItem* item) { _item = item; }
  void OnExit(engine::Animator&) override;

 private:
  engine::Ref<NavigationItem> _item;
};

// The same on the state "close".
class NavItemCloseLink final : public engine::StateBehaviour {
 public:
  void SetNavItem(NavigationItem* item) { _item = item; }
  void OnExit(engine::Animator&) override;

 private:
  engine::Ref<NavigationItem> _item;
};

}  // namespace framework
