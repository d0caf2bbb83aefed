/*
 * Lets widgets open the popup named in _popUpName and close popups again. Opening goes through the
 * shared navigation controller and does nothing without one, or when the name isn't found. Closing
 * depends on where the component sits: inside a navigation item it closes through PopUps,
 * elsewhere it asks the controller. CanOpenPopUp stands apart from this, as a test for code that
 * wants to show something of its own accord.
 */
#include "screens/popups/PopUpUtilities.h"

#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "house_activities/HouseState.h"
#include "inn/Neighbours.h"
#include "screens/PopUps.h"
#include "screens/popups/ModalPopUpWithEvents.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using framework::ModalWithClosePopup;
using framework::PopupNavigationController;
using framework::Tovra;

ENGINE_TYPE(PopUpUtilities) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_popUpName);
  ENGINE_METHODS(OpenPopUp, PresentPopUp, OnCloseClicked, OnCloseWithoutRestoring, OnCloseAll);
}

namespace {

ModalWithClosePopup* Find(PopupNavigationController& navigation, const std::string& name) {
  // Those kept in the scene are found by their exact kind.
  if (navigation.GetPopupReference<ModalPopUpWithEvents>(name)) {
    return navigation.GetPopup<ModalPopUpWithEvents>(name);
  }
  return navigation.GetPopup<ModalWithClosePopup>(name);
}

}  // namespace

bool PopUpUtilities::CanOpenPopUp(bool isHomeScreenOnly) {
  if (isHomeScreenOnly) {
    auto* navigation = Tovra::PopUp();
    // Without a controller nothing counts as open. Callers that pass false skip this test and may
    // open a popup over another.
    if (navigation && navigation->IsAnyPopupOpen()) return false;
  }
  const inn::Neighbours& neighbours = inn::Neighbours::Current();
  // One of these is enough to refuse: a mini-game, being away from the inn, a house that isn't
  // idle or a running tutorial.
  return !neighbours.isMiniGameOpen() && !neighbours.isAwayFromInn() &&
         house_activities::CurrentHouseState() == house_activities::HouseState::Idle &&
         !BWTutorialControllerBase::IsAnyTutorialRunning();
}

void PopUpUtilities::OpenPopUp() {
  auto* navigation = Tovra::PopUp();
  if (!navigation) return;
  auto* popUp = Find(*navigation, _popUpName);
  if (!popUp) return;
  // Set before the popup is shown, and bound to the popup rather than to this component, so that
  // closing it doesn't depend on the widget that opened it.
  popUp->SetonClose({popUp, &framework::NavigationItem::Dismiss});
  navigation->PushNavigationItem(popUp);
}

void PopUpUtilities::PresentPopUp() {
  auto* navigation = Tovra::PopUp();
  if (!navigation) return;
  auto* popUp = Find(*navigation, _popUpName);
  if (!popUp) return;
  popUp->SetonClose({popUp, &framework::NavigationItem::Dismiss});
  // Differs from OpenPopUp only in presenting the popup instead of pushing it.
  navigation->PresentNavigationItem(popUp);
}

void PopUpUtilities::OnCloseClicked() {
  // Inside a popup the button's own object tells PopUps what to close; the controller is asked
  // only from outside one.
  if (GetInParents<framework::NavigationItem>()) return PopUps::Close(Owner());
  if (auto* navigation = Tovra::PopUp()) navigation->PopNavigationItem();
}

void PopUpUtilities::OnCloseWithoutRestoring() {
  if (GetInParents<framework::NavigationItem>()) return PopUps::Close(Owner());
  if (auto* navigation = Tovra::PopUp()) navigation->PopPresentedNavigationItem();
}

void PopUpUtilities::OnCloseAll() {
  if (auto* navigation = Tovra::PopUp()) navigation->CloseAll();
}

}  // namespace screens
