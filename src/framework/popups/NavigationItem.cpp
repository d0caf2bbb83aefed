/*
 * Shows and hides one screen, with an animation if it has an animator. Opening and closing set a
 * phase and play; when the animator leaves the state, a link reports back, and the phase's ending
 * runs its callback and settles input, activity and destruction. Save puts a screen away for a
 * while and ReOpen brings it back, whereas Close destroys a disposable one unless its callback
 * opens it again. Callbacks may change the item themselves, so the endings compare the count of
 * showings before they go on.
 */
#include "framework/popups/NavigationItem.h"

#include "engine/app/Platform.h"
#include "engine/core/SceneObject.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/time/NTimeManager.h"

namespace framework {

namespace Log = engine::Log;

ENGINE_ENUM(MemoryPopupType, Cached, Disposable);

ENGINE_TYPE(NavigationItem) {
  type.Base<engine::Component>();
  ENGINE_METHODS(Open, Close);
}

ENGINE_TYPE(NavItemOpenLink) {}
ENGINE_TYPE(NavItemCloseLink) {}

void NavItemOpenLink::OnExit(engine::Animator&) {
  if (_item) _item->OpenAnimationLeft();
}

void NavItemCloseLink::OnExit(engine::Animator&) {
  if (_item) _item->CloseAnimationLeft();
}

void NavigationItem::OnCreate() {
  _animator = Get<engine::Animator>();
  _canvasGroup = Get<engine::CanvasGroup>();
  Hide();
}

void NavigationItem::OnEnable() {
  if (_animator) {
    for (auto* link : _animator->Behaviours<NavItemOpenLink>()) link->SetNavItem(this);
    for (auto* link : _animator->Behaviours<NavItemCloseLink>()) link->SetNavItem(this);
  }
  // The animation ended with the object's deactivation.
  if (_phase == Phase::Opening) {
    OnOpenAnimationEnds();
  } else if (_phase == Phase::Closing) {
    OnCloseAnimationEnds();
  }
}

void NavigationItem::SetOpenCloseCallbacks(OpenCloseEvent onOpen, OpenCloseEvent onClose) {
  _onOpenCallback = std::move(onOpen);
  _onCloseCallback = std::move(onClose);
}

void NavigationItem::SetInput(bool interactable, bool blocksPointer) {
  if (!_canvasGroup) return;
  _canvasGroup->interactable = interactable;
  _canvasGroup->blocksPointer = blocksPointer;
}

void NavigationItem::Hide() {
  if (_canvasGroup) _canvasGroup->alpha = 0;
  SetInput(false, false);
}

void NavigationItem::PutAway() {
  _phase = Phase::None;
  _itemSaved = false;
  Hide();
  Owner()->SetActive(false);
}

void NavigationItem::PlayPhase(Phase phase) {
  // What the animator leaves now belongs to the phase before.
  _phase = Phase::None;
  _animator->Play(phase == Phase::Opening ? "open" : "close");
  _phase = phase;
}

void NavigationItem::Open() {
  ++_showing;
  _itemSaved = false;
  Owner()->MoveLast();
  if (_canvasGroup) _canvasGroup->alpha = 1;
  // While it opens it takes no presses, but keeps them from what lies below.
  SetInput(false, true);
  if (_animator) {
    PlayPhase(Phase::Opening);
  } else {
    Owner()->SetActive(true);
    OnOpenAnimationEnds();
  }
}

void NavigationItem::OpenAnimationLeft() {
  // An exit that doesn't belong to the current phase changes nothing.
  if (_phase == Phase::Opening) OnOpenAnimationEnds();
}

void NavigationItem::OnOpenAnimationEnds() {
  _phase = Phase::None;
  int showing = _showing;
  // Emptied before it runs, so it runs once and may set a new callback for the next opening.
  std::exchange(_onOpenCallback, nullptr)();
  // The callback may have closed or covered it.
  if (_phase == Phase::None && !_itemSaved && showing == _showing && Owner()->IsActiveSelf()) {
    SetInput(true, true);
  }
}

void NavigationItem::Close() {
  // A saved item that has finished animating is already out of sight, so it skips the closing
  // animation. The flag is cleared here, or the ending would treat the item as still saved.
  bool isHidden = std::exchange(_itemSaved, false) && !Animating();
  if (memoryType == MemoryPopupType::Cached) Owner()->MoveFirst();
  if (_canvasGroup) _canvasGroup->interactable = false;
  if (_animator && Owner()->IsActive() && !isHidden) {
    PlayPhase(Phase::Closing);
  } else {
    Owner()->SetActive(false);
    OnCloseAnimationEnds();
  }
  if (controller) controller->OnItemClosed(this);
}

void NavigationItem::CloseWithoutWaitingForAnimation() {
  // The item is unseen at once, though Close may still play its animation and end later.
  Hide();
  Close();
}

void NavigationItem::Dismiss() {
  if (controller) controller->Dismiss(this);
}

void NavigationItem::CloseAnimationLeft() {
  if (_phase == Phase::Closing) OnCloseAnimationEnds();
}

void NavigationItem::OnCloseAnimationEnds() {
  _phase = Phase::None;
  int showing = _showing;
  bool isCached = memoryType == MemoryPopupType::Cached;
  if (isCached) Hide();
  // A saved cached item stays active but unseen and keeps its close callback for the real close.
  if (isCached && _itemSaved) return;
  std::exchange(_onCloseCallback, nullptr)();
  // The callback may have opened it again.
  if (showing != _showing) return;
  Owner()->SetActive(false);
  if (!isCached && !_itemSaved) engine::Destroy(Owner());
}

void NavigationItem::Save() {
  // Must be set before the phase plays or ends, as the ending decides by it whether to destroy the
  // item.
  _itemSaved = true;
  if (!_animator) {
    Log::Warning("ON CLOSE : No animator attached to Navigation Item");
    return;
  }
  if (_canvasGroup) _canvasGroup->interactable = false;
  if (Owner()->IsActive()) {
    PlayPhase(Phase::Closing);
  } else {
    OnCloseAnimationEnds();
  }
}

void NavigationItem::ReOpen() {
  ++_showing;
  _itemSaved = false;
  if (!Owner()->IsActive()) {
    // Otherwise OnEnable would finish the interrupted phase and run its callback.
    _phase = Phase::None;
    Owner()->SetActive(true);
  }
  if (_animator) {
    SetInput(false, true);
    PlayPhase(Phase::Opening);
  } else {
    Log::Warning("ON OPEN : No animator attached to Navigation Item");
  }
  Owner()->MoveLast();
  if (_canvasGroup) _canvasGroup->alpha = 1;
}

void NavigationItem::OnDestroy() {
  // Not when all of the screens end.
  if (controller && !controller->IsDoomed()) std::exchange(_onCloseCallback, nullptr)();
}

std::string NavigationItem::ScreenName() const {
  // "Shop(Clone)" gives "Shop", so copies share one entry in the preferences.
  return engine::ReplaceAll(Owner()->Name(), "(Clone)", "");
}

void NavigationItem::CountTimeStarts() {
  _startedTime = NTimeManager::CurrentTime();
}

int NavigationItem::CountTimeEnds() {
  double seconds = (NTimeManager::CurrentTime() - _startedTime).TotalSeconds();
  // Fractions are dropped, and a clock that went back counts as 0: 12.9 seconds on a total of 30
  // make 42.
  int timeSpent = seconds > 0 ? static_cast<int>(seconds) : 0;
  engine::Platform::Current().preferences.SetInt("Total_Time_Spent_Looking_" + ScreenName(),
                                                 GetTotalTimeOpened() + timeSpent);
  return timeSpent;
}

int NavigationItem::GetTotalTimeOpened() const {
  return engine::Platform::Current().preferences.GetInt("Total_Time_Spent_Looking_" + ScreenName());
}

}  // namespace framework
