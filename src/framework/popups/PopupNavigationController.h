#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "framework/popups/NavigationItem.h"
#include "framework/tools/TovraToolManager.h"

namespace framework {

class ConfirmationPopup;

// Opens every screen and pop-up over the game, one above the other; `Tovra::PopUp()`.
//
//   auto* popup = Tovra::PopUp()->GetPopup<AlertPopup>("NoMoney");
//   if (!popup) return;
//   popup->SetOnAccept({popup, &NavigationItem::Dismiss});
//   Tovra::PopUp()->PushNavigationItem(popup);
class PopupNavigationController : public TovraToolManager {
 public:
  // The closed pop-up of exactly this type and name that is kept in the scene, else a new one from
  // the template "Popups/<name>", which is destroyed after closing. None when there is no such.
  template <class T>
  T* GetPopup(const std::string& name) {
    return static_cast<T*>(Take(engine::RawTypeOf<T>(), name, true, &Component<T>));
  }
  // Of any name; its template bears the name of the type.
  template <class T>
  T* GetPopup() {
    return static_cast<T*>(Take(engine::RawTypeOf<T>(), "", false, &Component<T>));
  }
  // A closed one that is kept, left where it is.
  template <class T>
  T* GetPopupReference(const std::string& name) {
    return static_cast<T*>(FindCached(engine::RawTypeOf<T>(), &name));
  }

  // Opens it and hides the one below.
  void PushNavigationItem(NavigationItem* item);
  // Opens it over the one below, which stays visible.
  void PresentNavigationItem(NavigationItem* item);
  // Close the top one, unless that is opening or closing, and show the one below again if it was
  // hidden. The player's last screen is remembered by the first only.
  void PopNavigationItem();
  void PopPresentedNavigationItem();
  void PopNavigationItemWithOutWaitingForAnimation();
  void CloseAll();
  void CloseAllWithoutTriggeringAllClosedEvent();

  int NavigationStackCount() { return static_cast<int>(Stack().size()); }
  bool IsAnyPopupOpen() { return !Stack().empty(); }
  // Of the object on top: a template's copy is called "<name>(Clone)".
  bool IsPopupEnabled(const std::string& objectName) { return GetPopupIfIsOnTop(objectName); }
  NavigationItem* GetPopupIfIsOnTop(const std::string& objectName);

  // Privacy questions, in place of all that is open.
  void GetGDPRPopup();
  void GetCCPAPopup();
  void GetIOS14Popup();

  // Tutorials, mini-games and some screens switch the back key off while they run.
  static bool AllowBackButton();
  static void SetAllowBackButton(bool allow);
  // While something over all pop-ups takes the key itself. Released from the next frame on: the
  // press that closed it must not close a pop-up too.
  static void HoldBackButton();
  static void ReleaseBackButton();
  // Which wording of the tracking question the events tell of.
  static void SetIOSPromptText(int variant);
  // The player answered the tracking question: what the analytics call that.
  static engine::Event<const std::string&>& OnTrackingAnswered();
  static engine::Event<>& OnAllPopupsClosed();
  static engine::Event<>& OnAnyPopupOpened();

  // See NavigationItem::Dismiss.
  void Dismiss(NavigationItem* item);
  // An item that closed by itself leaves the stack.
  void OnItemClosed(NavigationItem* item);

  // Keeps every pop-up that stands below it.
  void OnCreate() override;
  void Init() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(PopupNavigationController);
  using Find = NavigationItem* (*)(engine::SceneObject*);
  template <class T>
  static NavigationItem* Component(engine::SceneObject* object) {
    return object->Get<T>();
  }

  NavigationItem* Take(const engine::TypeInfo& type, std::string name, bool named, Find find);
  NavigationItem* FindCached(const engine::TypeInfo& type, const std::string* name);
  // Without those that were destroyed meanwhile.
  std::vector<engine::Ref<NavigationItem>>& Stack();
  bool Put(NavigationItem* item);
  void Show(NavigationItem* item, bool isPresented);
  NavigationItem* TakeTop();
  void AfterClosing();
  void Empty(bool remembersScreens);
  void AllClosed();
  void OnBackKey();
  bool IsMenuDialogOpen();
  // An answer without a consequence closes the question.
  ConfirmationPopup* Ask(const std::string& name, NavigationItem::OpenCloseEvent onAccept = nullptr,
                         NavigationItem::OpenCloseEvent onCancel = nullptr);
  void AcceptTracking();
  void DenyTracking();

  std::vector<engine::Ref<NavigationItem>> _cachedPopups;
  std::vector<engine::Ref<NavigationItem>> _navigationStack;
  bool _hasLostItems = false;  // open ones were destroyed
  std::string _popupPath = "Popups/";
  engine::Ref<engine::SceneObject> _menuDialog;
};

}  // namespace framework
