#include "screens/zones/ZoneWarnings.h"

#include <utility>

#include "engine/core/SceneObject.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/texts/LocalizedText.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "inn/catalog/RecipeData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/DrawableView.h"
#include "screens/catalogs/ReputationAvailableView.h"

namespace screens {

using toolkit::EventBus;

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

void ZoneUnlockedWarningListener::OnStart() {
  EventBus::Instance().SubscribeListener(this, &ZoneUnlockedWarningListener::OnZoneUnlocked);
}

void ZoneUnlockedWarningListener::OnDestroy() {
  EventBus::Instance().UnsubscribeListener(this, &ZoneUnlockedWarningListener::OnZoneUnlocked);
}

void ZoneUnlockedWarningListener::OnZoneUnlocked(toolkit::IEventPublisher*,
                                                 const inn::ZoneUnlocked& news) {
  const std::string& own = news.Zone->OverrideUnlockedScreen();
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
  PopUps::ClosePresented();
  engine::Ref<inn::ZoneData> zone = std::exchange(_zone, nullptr);
  if (!zone || !zone->FoodToUnlock()) return;
  EventBus::Instance().PublishEvent(this, inn::MenuItemUnlocked{.Recipe = zone->FoodToUnlock()});
}

void ZoneLockedView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  EventBus::Instance().SubscribeListener(this, &ZoneLockedView::OnZoneLocked);
}

void ZoneLockedView::OnDestroy() {
  EventBus::Instance().UnsubscribeListener(this, &ZoneLockedView::OnZoneLocked);
}

void ZoneLockedView::OnZoneLocked(toolkit::IEventPublisher*,
                                  const inn::ZoneLockedTriggered& news) {
  if (!news.Zone) return;
  _args = news;
  if (_description) _description->SetKey(news.Zone->LockedMessage());
  if (_reputationAvailableView) _reputationAvailableView->DisplayProperty(news.Zone);
  PopUps::Present(WarningPopUpName);
}

void ZoneLockedView::OnGoClicked() {
  PopUps::ClosePresented();
  if (auto* navigation = framework::Tovra::PopUp()) navigation->CloseAll();
  inn::HotelController::Instance()->SelectZone(_args.Zone);
}

}  // namespace screens
