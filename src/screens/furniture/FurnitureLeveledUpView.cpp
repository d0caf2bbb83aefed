/*
 * Waits for level-up messages on the event bus, fills the pop-up's text and icon from the
 * furniture, and presents it by name after a delay.
 */
#include "screens/furniture/FurnitureLeveledUpView.h"

#include "engine/ui/Picture.h"
#include "framework/texts/LocalizedText.h"
#include "inn/catalog/FurnitureData.h"
#include "screens/PopUps.h"

namespace screens {

ENGINE_TYPE(FurnitureLeveledUpView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _localizedMessage, _icon, _delay);
}

void FurnitureLeveledUpView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(this, &FurnitureLeveledUpView::OnLeveledUp);
}

void FurnitureLeveledUpView::OnLeveledUp(toolkit::IEventPublisher*,
                                         const inn::FurnitureLeveledUp& message) {
  // Text and icon are taken from the message right here, so the routine needs nothing from it
  // after the wait.
  _localizedMessage->SetKey(message.Furniture->LevelUpMessage());
  _icon->sprite = message.Furniture->LevelUpIcon();
  StartRoutine(Present());
}

engine::Routine FurnitureLeveledUpView::Present() {
  co_await engine::Seconds(static_cast<double>(_delay));
  PopUps::Present("ScreenFurnitureLeveledUp");
}

}  // namespace screens
