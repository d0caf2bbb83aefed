#include "screens/furniture/FurnitureLeveledUpView.h"

#include "engine/ui/Picture.h"
#include "framework/LocalizedText.h"
#include "inn/catalog/FurnitureData.h"
#include "screens/PopUps.h"

namespace screens {

ENGINE_TYPE(FurnitureLeveledUpView) {
  type.Base<engine::Component>();
  type.Field("_screen", &FurnitureLeveledUpView::_screen);
  type.Field("_localizedMessage", &FurnitureLeveledUpView::_localizedMessage);
  type.Field("_icon", &FurnitureLeveledUpView::_icon);
  type.Field("_delay", &FurnitureLeveledUpView::_delay);
}

void FurnitureLeveledUpView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(this, &FurnitureLeveledUpView::OnLeveledUp);
}

void FurnitureLeveledUpView::OnDestroy() {
  toolkit::EventBus::Instance().UnsubscribeListener(this, &FurnitureLeveledUpView::OnLeveledUp);
}

void FurnitureLeveledUpView::OnLeveledUp(toolkit::IEventPublisher*,
                                         const inn::FurnitureLeveledUp& message) {
  _localizedMessage->SetKey(message.Furniture->LevelUpMessage());
  _icon->sprite = message.Furniture->LevelUpIcon();
  StartRoutine(Present());
}

engine::Routine FurnitureLeveledUpView::Present() {
  co_await engine::Seconds(static_cast<double>(_delay));
  PopUps::Present("ScreenFurnitureLeveledUp");
}

}  // namespace screens
