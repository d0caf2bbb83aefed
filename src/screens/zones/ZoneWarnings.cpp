/*
 * Opens and fills the pop-ups about zones. A discovered zone goes from Check to Open, at once or
 * through a routine that waits until a pop-up may open, and only a promoted zone is shown. News of
 * an unlocking comes over the EventBus and presents a pop-up, whose closing publishes the food
 * that the zone unlocks. News of a locked zone comes the same way, and ZoneLockedView keeps it so
 * that its go button knows which zone to select.
 */
#include "screens/zones/ZoneWarnings.h"

#include <utility>

#include "engine/core/SceneObject.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/start/Invitation.h"
#include "framework/texts/LocalizedText.h"
#include "framework/tools/Tovra.h"
#include "house_activities/RoadmapController.h"
#include "inn/HotelController.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/DailyRewardsManager.h"
#include "screens/PopUps.h"
#include "screens/catalogs/DrawableView.h"
#include "screens/catalogs/ReputationAvailableView.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/roadmap/RoadmapView.h"
#include "screens/shop/IapProductView.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using inn::HotelController;
using toolkit::EventBus;

constexpr float kSecondsBetweenAttempts = 3;

ENGINE_TYPE(ZoneDiscoveredListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_roadmapController, _dailyRewards);
}

ENGINE_TYPE(ZoneAvailableView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_drawable, _iapProduct);
  ENGINE_METHODS(OnGoClicked);
}

ENGINE_TYPE(ZoneUnlockedWarningListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_defaultWarning);
}

ENGINE_TYPE(ZoneUnlockedView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtDescription, _drawable);
  ENGINE_METHODS(OnCloseClicked);
}

ENGINE_TYPE(ZoneLockedView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _description, _reputationAvailableView);
  ENGINE_METHODS(OnGoClicked);
}

// --- Discovered ----------------------------------------------------------------------------------

void ZoneDiscoveredListener::OnStart() {
  StartRoutine(Begin());
}

// Nothing is told before the main tutorial is finished and the current day's reward is claimed;
// until then no zone is even listened to.
engine::Routine ZoneDiscoveredListener::Begin() {
  while (!BWTutorialControllerBase::IsTutorialFinished("Main")) co_await engine::Seconds(1);
  while (!_dailyRewards->IsCurrentDayClaimed()) co_await engine::NextFrame();
  for (inn::ZoneData* zone : HotelController::Instance()->Zones()->Zones()) {
    inn::UnlockData& unlock = zone->UnlockData();
    if (unlock.IsUnlocked()) continue;
    // Must come before Check, which removes this subscription once the zone has had its turn. In
    // the other order the zone would stay subscribed and could be told of twice.
    unlock.AvailableStatusChanged.Add(this, &ZoneDiscoveredListener::OnStatusChanged);
    Check(unlock, true);
  }
}

void ZoneDiscoveredListener::Check(inn::UnlockData& unlock, bool isFromStart) {
  auto* zone = dynamic_cast<inn::ZoneData*>(unlock.Owner());
  // These exits keep the subscription, so a zone that isn't ready, or in which the player already
  // is, gets another try at its next status change.
  if (unlock.IsUnlocked() || unlock.Status() != inn::UnlockData::AvailableStatus::JustDiscovered ||
      zone == HotelController::Instance()->CurrentZone()) {
    return;
  }
  unlock.AvailableStatusChanged.Remove(this, &ZoneDiscoveredListener::OnStatusChanged);
  // The roadmap holds back only what is found at the start; a zone discovered later waits just
  // until a pop-up may open.
  bool waitsForRoadmap = isFromStart && RoadmapStartupTrigger::IsDue(_roadmapController);
  if (PopUpUtilities::CanOpenPopUp(true) && !waitsForRoadmap) {
    Open(zone, isFromStart);
  } else {
    StartRoutine(OpenLater(zone, isFromStart));
  }
}

engine::Routine ZoneDiscoveredListener::OpenLater(inn::ZoneData* zone, bool isFromStart) {
  while (isFromStart && RoadmapStartupTrigger::IsDue(_roadmapController)) {
    co_await engine::Seconds(kSecondsBetweenAttempts);
  }
  while (!PopUpUtilities::CanOpenPopUp(true)) co_await engine::Seconds(kSecondsBetweenAttempts);
  // The player may have unlocked or entered the zone during the waits, or the hotel may be gone,
  // so this is tested again.
  if (HotelController::IsInstanceAvailable() && !zone->UnlockData().IsUnlocked() &&
      zone != HotelController::Instance()->CurrentZone()) {
    Open(zone, isFromStart);
  }
}

void ZoneDiscoveredListener::Open(inn::ZoneData* zone, bool isFromStart) {
  // A zone turned away here isn't tried again by this listener, as Check has already ended its
  // subscription. The invitation flag lets one zone through from the start: of two promoted zones
  // found then, the first sets it and the second returns, even if the first pop-up is closed by
  // that time. Zones discovered later pass the flag by.
  if (_modal || !zone->IsPromoted() || (isFromStart && framework::HadInvitation())) return;
  if (isFromStart) framework::HadInvitation() = true;
  _modal = PopUps::Push("WarningZoneDiscovered");
  auto* view = _modal ? _modal->Get<ZoneAvailableView>() : nullptr;
  if (view) view->Initialize(zone);
}

void ZoneAvailableView::Initialize(inn::ZoneData* zone) {
  _zone = zone;
  if (_drawable) _drawable->DisplayProperty(zone);
  if (_iapProduct) _iapProduct->SetProduct(zone->IapPromo());
}

void ZoneAvailableView::OnGoClicked() {
  PopUps::Close(Owner());
  HotelController::Instance()->SelectZone(_zone);
}

// --- Unlocked ------------------------------------------------------------------------------------

void ZoneUnlockedWarningListener::OnStart() {
  EventBus::Instance().SubscribeListener(this, &ZoneUnlockedWarningListener::OnZoneUnlocked);
}

void ZoneUnlockedWarningListener::OnZoneUnlocked(toolkit::IEventPublisher*,
                                                 const inn::ZoneUnlocked& news) {
  const std::string& own = news.Zone->OverrideUnlockedScreen();
  // A name made only of blanks counts as none, so "  " gives the default warning. Any other name
  // is used as it stands, with no trimming.
  bool hasOwn = own.find_first_not_of(" \t\r\n") != std::string::npos;
  auto* popUp = PopUps::Present(hasOwn ? own : _defaultWarning);
  auto* view = popUp ? popUp->Get<ZoneUnlockedView>() : nullptr;
  if (view) view->Initialize(news.Zone);
}

void ZoneUnlockedView::Initialize(inn::ZoneData* zone) {
  if (_drawable) _drawable->DisplayProperty(zone);
  if (_txtDescription) _txtDescription->SetKey(zone->UnlockMessage());
  _zone = zone;
}

void ZoneUnlockedView::OnCloseClicked() {
  PopUps::Close(Owner());
  // Empties _zone as it is read, so a second click finds null and the food is published at most
  // once for each Initialize.
  engine::Ref<inn::ZoneData> zone = std::exchange(_zone, nullptr);
  if (!zone || !zone->FoodToUnlock()) return;
  EventBus::Instance().PublishEvent(this, inn::MenuItemUnlocked{.Recipe = zone->FoodToUnlock()});
}

// --- Locked --------------------------------------------------------------------------------------

void ZoneLockedView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  EventBus::Instance().SubscribeListener(this, &ZoneLockedView::OnZoneLocked);
}

void ZoneLockedView::OnZoneLocked(toolkit::IEventPublisher*, const inn::ZoneLockedTriggered& news) {
  // News without a zone is dropped before it can replace the zone kept for OnGoClicked.
  if (!news.Zone) return;
  _args = news;
  // The text and the reputation are filled in before the pop-up is presented, so it doesn't come
  // up with those of the zone before.
  if (_description) _description->SetKey(news.Zone->LockedMessage());
  if (_reputationAvailableView) _reputationAvailableView->DisplayProperty(news.Zone);
  PopUps::Present(WarningPopUpName);
}

void ZoneLockedView::OnGoClicked() {
  // Pop-ups are closed first so that the selected zone isn't left behind them; without a
  // navigation there is just the selection.
  if (auto* navigation = framework::Tovra::PopUp()) navigation->CloseAll();
  HotelController::Instance()->SelectZone(_args.Zone);
}

}  // namespace screens
