/*
 * Keeps the open items in a stack whose last entry is on top. Take finds a kept pop-up or copies a
 * template, Put checks it, and Show stacks and opens it. Once an item has left the stack,
 * AfterClosing either shows the hidden one below again or reports that all are closed. Stack()
 * drops destroyed items before it hands out the list, so methods go through it before they touch
 * _navigationStack directly. The back key's settings and the events live outside the instance, in
 * Shared().
 */
#include "framework/popups/PopupNavigationController.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/popups/ConfirmationPopup.h"
#include "framework/popups/IMenuDialog.h"

namespace framework {

namespace Log = engine::Log;

ENGINE_TYPE(PopupNavigationController) {
  type.Base<TovraToolManager>();
  ENGINE_FIELDS(_cachedPopups, _popupPath);
  ENGINE_METHODS(PopNavigationItem, PopPresentedNavigationItem, CloseAll);
}

namespace {

struct NavigationState {
  bool allowBackButton = true;
  int backButtonHolds = 0;
  int iOSPromptText = 0;
  engine::Event<> allClosed, anyOpened;
  engine::Event<const std::string&> trackingAnswered;
};

NavigationState& Shared() {
  return engine::State<NavigationState>();
}

void Remember(std::string_view key, const std::string& screen) {
  engine::Platform::Current().preferences.SetText(key, screen);
}

bool Contains(const std::vector<engine::Ref<NavigationItem>>& items, const NavigationItem* item) {
  return std::ranges::find(items, item, &engine::Ref<NavigationItem>::Get) != items.end();
}

constexpr const char* kCurrentScreen = "Current_Visited_Screen";
constexpr const char* kLastScreen = "Last_Visited_Screen";

}  // namespace

bool PopupNavigationController::AllowBackButton() {
  // The switch and the holds work apart from each other, and both must permit the key. Holds are
  // counted: after two of them, one release leaves 1 and the key stays off.
  return Shared().allowBackButton && Shared().backButtonHolds == 0;
}
void PopupNavigationController::SetAllowBackButton(bool allow) {
  Shared().allowBackButton = allow;
}
void PopupNavigationController::HoldBackButton() {
  ++Shared().backButtonHolds;
}
void PopupNavigationController::ReleaseBackButton() {
  engine::Platform::Current().mainThread.Post([] {
    // The posted task may run when the game run is already over and there is no state left to
    // change.
    if (!engine::GameRun::Exists()) return;
    int& holds = Shared().backButtonHolds;
    holds = std::max(0, holds - 1);  // those of the run before are gone
  });
}
void PopupNavigationController::SetIOSPromptText(int variant) {
  Shared().iOSPromptText = variant;
}
engine::Event<const std::string&>& PopupNavigationController::OnTrackingAnswered() {
  return Shared().trackingAnswered;
}
engine::Event<>& PopupNavigationController::OnAllPopupsClosed() {
  return Shared().allClosed;
}
engine::Event<>& PopupNavigationController::OnAnyPopupOpened() {
  return Shared().anyOpened;
}

void PopupNavigationController::OnCreate() {
  for (NavigationItem* item : Owner()->GetAllInChildren<NavigationItem>(true)) {
    // The list is also a described field, so it may name some of these children already; each is
    // kept once.
    if (!Contains(_cachedPopups, item)) _cachedPopups.push_back(item);
  }
}

void PopupNavigationController::Init() {
  for (NavigationItem* item : _cachedPopups) {
    if (!item) continue;
    item->memoryType = MemoryPopupType::Cached;
    item->controller = this;
  }
}

// --- Finding -------------------------------------------------------------------------------------

NavigationItem* PopupNavigationController::FindCached(const engine::TypeInfo& type,
                                                      const std::string* name) {
  // The type must be the very same, a derived one doesn't count. Items on the stack are passed
  // over, so an open pop-up isn't handed out a second time. Without a name the first match wins.
  for (NavigationItem* item : _cachedPopups) {
    if (item && !item->IsDoomed() && &item->Type() == &type &&
        (!name || item->Owner()->Name() == *name) && !Contains(Stack(), item)) {
      return item;
    }
  }
  return nullptr;
}

NavigationItem* PopupNavigationController::Take(const engine::TypeInfo& type, std::string name,
                                                bool named, Find find) {
  // Kept pop-ups come first, and only without one is a template loaded: "NoMoney" is read from
  // "Popups/NoMoney" with the default path. The result is active but not yet on the stack; the
  // caller still has to push or present it.
  NavigationItem* item = FindCached(type, named ? &name : nullptr);
  if (item) {
    // Its last closing ends before it serves again.
    if (item->IsClosing() && !item->IsSaved()) item->OnCloseAnimationEnds();
  } else {
    if (!named) name = type.name;
    auto* source = engine::Assets::Load<engine::SceneObject>(_popupPath + name);
    // The template itself is tested for the wanted component before it is copied, so one without
    // it counts as missing and leaves no stray object in the scene.
    if (!source || !find(source)) {
      if (named) Log::Error("There's no popup called {} on resources", name);
      return nullptr;
    }
    item = find(engine::Instantiate(source, Owner()));
    item->memoryType = MemoryPopupType::Disposable;
    item->controller = this;
  }
  item->Owner()->SetActive(true);
  return item;
}

NavigationItem* PopupNavigationController::GetPopupIfIsOnTop(const std::string& objectName) {
  if (Stack().empty()) return nullptr;
  NavigationItem* top = _navigationStack.back();
  return top->Owner()->Name() == objectName ? top : nullptr;
}

// --- Opening and closing -------------------------------------------------------------------------

std::vector<engine::Ref<NavigationItem>>& PopupNavigationController::Stack() {
  if (std::erase_if(_navigationStack,
                    [](NavigationItem* item) { return !item || item->IsDoomed(); })) {
    // Only a flag is set, because a mere lookup must not reopen items or run listeners. OnFrame
    // does that later.
    _hasLostItems = true;
  }
  return _navigationStack;
}

// Besides refusing null, dying and already open items, it adopts the item: the controller is set,
// and a Cached one from elsewhere joins the kept list, so that FindCached can return it after
// closing.
bool PopupNavigationController::Put(NavigationItem* item) {
  if (!item || item->IsDoomed()) return false;
  if (Contains(Stack(), item)) {
    Log::Warning("{} is open already", item->Owner()->Name());
    return false;
  }
  item->controller = this;
  if (item->memoryType == MemoryPopupType::Cached && !Contains(_cachedPopups, item)) {
    _cachedPopups.push_back(item);
  }
  return true;
}

void PopupNavigationController::Show(NavigationItem* item, bool isPresented) {
  item->isPresented = isPresented;
  // Stacked before it is activated and opened, so code that runs during those calls already finds
  // it on top.
  _navigationStack.push_back(item);
  if (!item->Owner()->IsActive()) item->Owner()->SetActive(true);
  item->Open();
  item->CountTimeStarts();
}

void PopupNavigationController::PushNavigationItem(NavigationItem* item) {
  if (!Put(item)) return;
  // This has to come before Show, while back() is still the item below. Put has just removed
  // destroyed items, so back() is a live one.
  if (!_navigationStack.empty()) _navigationStack.back()->Save();
  Show(item, false);
  OnAnyPopupOpened().Invoke();
  Remember(kCurrentScreen, item->ScreenName());
}

void PopupNavigationController::PresentNavigationItem(NavigationItem* item) {
  // The item below isn't saved, so it stays visible. No opened event is sent and the current
  // screen that is remembered stays the same.
  if (Put(item)) Show(item, true);
}

NavigationItem* PopupNavigationController::TakeTop() {
  // Null, on an empty stack or while the top one is animating, makes the calling pop method do
  // nothing. Otherwise the item leaves the stack before it closes, so OnItemClosed finds nothing
  // to erase for it and AfterClosing runs once.
  if (Stack().empty() || _navigationStack.back()->Animating()) return nullptr;
  NavigationItem* item = _navigationStack.back();
  _navigationStack.pop_back();
  return item;
}

void PopupNavigationController::AfterClosing() {
  // Say A and B are pushed and C is presented over B. Closing C leaves B as it is, since B was
  // never saved; closing B then reopens A.
  if (Stack().empty()) {
    AllClosed();
  } else if (_navigationStack.back()->IsSaved()) {
    _navigationStack.back()->ReOpen();
  }
}

void PopupNavigationController::AllClosed() {
  OnAllPopupsClosed().Invoke();
  // A listener may have opened the next one.
  if (Stack().empty()) Remember(kCurrentScreen, "Main");
}

void PopupNavigationController::PopNavigationItem() {
  NavigationItem* item = TakeTop();
  if (!item) return;
  Remember(kLastScreen, item->ScreenName());
  item->CountTimeEnds();
  item->Close();
  AfterClosing();
}

void PopupNavigationController::PopPresentedNavigationItem() {
  NavigationItem* item = TakeTop();
  if (!item) return;
  item->CountTimeEnds();
  item->Close();
  AfterClosing();
}

void PopupNavigationController::PopNavigationItemWithOutWaitingForAnimation() {
  NavigationItem* item = TakeTop();
  if (!item) return;
  item->CloseWithoutWaitingForAnimation();
  AfterClosing();
}

void PopupNavigationController::Dismiss(NavigationItem* item) {
  // The item may lie anywhere in the stack; one that isn't on it is ignored. It isn't erased here:
  // OnItemClosed does that and then deals with the one below.
  if (!Contains(Stack(), item)) return;
  if (!item->isPresented) Remember(kLastScreen, item->ScreenName());
  item->CountTimeEnds();
  item->Close();  // and leaves the stack
}

void PopupNavigationController::OnItemClosed(NavigationItem* item) {
  // The count of erased entries is 0 for an item that was popped before, and then nothing more
  // happens.
  if (std::erase(_navigationStack, item)) AfterClosing();
}

void PopupNavigationController::Empty(bool remembersScreens) {
  // The stack is emptied before anything closes. Otherwise a closing item would reach AfterClosing
  // and reopen the one below, which is about to be closed too.
  std::vector<engine::Ref<NavigationItem>> open = std::move(Stack());
  _navigationStack.clear();
  for (size_t i = open.size(); i-- > 0;) {
    NavigationItem* item = open[i];
    // What ran for an item above may have destroyed this one meanwhile.
    if (!item) continue;
    if (remembersScreens) Remember(kLastScreen, item->ScreenName());
    // Goes from the top down: with three items i is 2, 1, 0, and only 2 is the top. That one gets
    // a regular Close, while kept ones below are put away silently.
    bool isTop = i + 1 == open.size();
    if (item->memoryType == MemoryPopupType::Disposable) {
      if (isTop) item->Close();
      engine::Destroy(item->Owner());
    } else if (isTop) {
      item->Close();
    } else {
      item->PutAway();
    }
  }
}

void PopupNavigationController::CloseAll() {
  // AllClosed follows in any case, so listeners are also told when nothing was open.
  Empty(false);
  AllClosed();
}

void PopupNavigationController::CloseAllWithoutTriggeringAllClosedEvent() {
  Empty(true);
}

// --- Back key ------------------------------------------------------------------------------------

void PopupNavigationController::OnFrame() {
  // Stack() is called for its side effect of noting destroyed items. The exchange clears the flag,
  // so one loss is followed up once.
  if (Stack(), std::exchange(_hasLostItems, false)) AfterClosing();
  if (!engine::Input::BackDown() || !AllowBackButton()) return;
  if (!IsMenuDialogOpen()) OnBackKey();
}

bool PopupNavigationController::IsMenuDialogOpen() {
  if (!_menuDialog) _menuDialog = engine::FindObject("MenuDialog");
  // While a menu dialog is there the key press is left alone, even with pop-ups open.
  return (_menuDialog && _menuDialog->IsActive()) || engine::FindFirst<IMenuDialog>();
}

void PopupNavigationController::OnBackKey() {
  if (IsAnyPopupOpen()) {
    PopNavigationItem();
  } else {
    // The question goes on the stack like any other pop-up, so another press, once it has opened,
    // closes it instead of asking again.
    Ask("AppExitPopup", [] { engine::Platform::Current().device.app->Quit(); });
  }
}

// --- Questions -----------------------------------------------------------------------------------

ConfirmationPopup* PopupNavigationController::Ask(const std::string& name,
                                                  NavigationItem::OpenCloseEvent onAccept,
                                                  NavigationItem::OpenCloseEvent onCancel) {
  auto* popup = GetPopup<ConfirmationPopup>(name);
  if (!popup) return nullptr;
  NavigationItem::OpenCloseEvent close{popup, &NavigationItem::Dismiss};
  // A given answer replaces the closing and isn't added to it, so it has to close the question
  // itself, as AcceptTracking does by popping first.
  popup->SetOnAccept(onAccept ? std::move(onAccept) : close);
  popup->SetOnCancel(onCancel ? std::move(onCancel) : close);
  PushNavigationItem(popup);
  return popup;
}

void PopupNavigationController::GetGDPRPopup() {
  CloseAll();
  Ask("GDPR_OptOut");
}

void PopupNavigationController::GetCCPAPopup() {
  CloseAll();
  Ask("CCPA_OptOut");
}

void PopupNavigationController::GetIOS14Popup() {
  CloseAll();
  Ask("IOS14PopUp", {this, &PopupNavigationController::AcceptTracking},
      {this, &PopupNavigationController::DenyTracking});
}

void PopupNavigationController::AcceptTracking() {
  PopNavigationItem();
  // Only acceptance sets this flag; a refusal stores the local time of the answer instead.
  engine::Platform::Current().preferences.SetInt("HasiOS14PopupSent", 1);
  OnTrackingAnswered().Invoke("iOS14_PopUp_" + engine::ToText(Shared().iOSPromptText) +
                              "_AUTHORIZED");
}

void PopupNavigationController::DenyTracking() {
  PopNavigationItem();
  OnTrackingAnswered().Invoke("iOS14_PopUp\u2013" + engine::ToText(Shared().iOSPromptText) +
                              "_Denied");
  engine::Platform& platform = engine::Platform::Current();
  platform.preferences.SetText("AppTrackingAskAgain", engine::ToText(platform.clock->LocalNow()));
}

}  // namespace framework
