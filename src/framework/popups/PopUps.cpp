/*
 * Finds pop-ups by name through the navigation controller, wires their close event to Dismiss and
 * puts them on the stack. Push and Present share one helper and differ only in the controller
 * method they hand to it. Closing starts from a part of a pop-up and climbs to the item that holds
 * it.
 */
#include "framework/popups/PopUps.h"

#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"

namespace framework::PopUps {

namespace {

// None when there is no such pop-up; one that is on top already stays as it is.
ModalWithClosePopup* Open(const std::string& name,
                          void (PopupNavigationController::*open)(NavigationItem*)) {
  auto* navigation = Tovra::PopUp();
  if (!navigation) return nullptr;
  for (const std::string& shown : {name, name + "(Clone)"}) {
    if (auto* top = navigation->GetPopupIfIsOnTop(shown)) {
      // A top item of another type gives null here, and nothing new is opened.
      return dynamic_cast<ModalWithClosePopup*>(top);
    }
  }
  auto* popup = navigation->GetPopup<ModalWithClosePopup>(name);
  if (!popup) return nullptr;
  popup->SetonClose({popup, &NavigationItem::Dismiss});
  (navigation->*open)(popup);
  return popup;
}

}  // namespace

ModalWithClosePopup* Push(const std::string& name) {
  return Open(name, &PopupNavigationController::PushNavigationItem);
}

ModalWithClosePopup* Present(const std::string& name) {
  return Open(name, &PopupNavigationController::PresentNavigationItem);
}

void Close(const engine::SceneObject* part) {
  auto* popUp = part ? part->GetInParents<NavigationItem>() : nullptr;
  if (popUp) popUp->Dismiss();
}

std::function<void()> Closing(const engine::Component& part) {
  // The Ref turns empty once the part is destroyed, so a late call does nothing.
  return [part = engine::Ref(&part)] {
    if (part) Close(part->Owner());
  };
}

void MoveBeside(engine::SceneObject* screen, const engine::Component& view) {
  auto* navigation = view.GetInParents<PopupNavigationController>();
  if (screen) screen->SetParent(navigation ? navigation->Owner() : view.Owner()->Parent());
}

}  // namespace framework::PopUps
