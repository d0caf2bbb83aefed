/*
 * Shows a popup with the worker that a WorkerUnlocked message names. OnStart moves the screen
 * beside this view and subscribes; the item is filled before the popup is presented, so it doesn't
 * open on the worker before.
 */
#include "screens/staff/UnlockedWorkerView.h"

#include "inn/catalog/CharacterData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductCatalogViewItem.h"

namespace screens {

ENGINE_TYPE(UnlockedWorkerView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _workerItem);
}

void UnlockedWorkerView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(this, &UnlockedWorkerView::OnWorkerUnlocked);
}

void UnlockedWorkerView::OnWorkerUnlocked(toolkit::IEventPublisher*,
                                          const inn::WorkerUnlocked& message) {
  _workerItem->SetGameProduct(message.Worker);
  PopUps::Present("WarningBuyWorkerPurchased");
}

}  // namespace screens
