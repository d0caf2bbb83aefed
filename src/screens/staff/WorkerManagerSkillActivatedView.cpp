/*
 * Presents a popup about a manager whose skill has begun and dismisses it after kSecondsShown. A
 * message that comes while it is open reuses it: the contents change and the wait starts over.
 */
#include "screens/staff/WorkerManagerSkillActivatedView.h"

#include "engine/ui/Picture.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/popups/PopUpUtilities.h"
#include "sim/staff/WorkersController.h"

namespace screens {

ENGINE_TYPE(WorkerManagerSkillActivatedView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _item, _happyIcon);
}

namespace {
constexpr double kSecondsShown = 5;
}

void WorkerManagerSkillActivatedView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(
      this, &WorkerManagerSkillActivatedView::OnSkillActivated);
}

void WorkerManagerSkillActivatedView::OnSkillActivated(
    toolkit::IEventPublisher*, const inn::WorkerManagerSkillActivated& message) {
  inn::CharacterData* manager = message.Manager;
  auto* workers = inn::HotelController::Instance()->WorkersController();
  bool isFever = workers && workers->ForceExecuteAll();
  // Nothing shows while all skills are forced, for a manager who doesn't ask for the screen, or
  // when no popup may open now.
  if (isFever || !manager->ShowAlwaysSkillScreen() || !PopUpUtilities::CanOpenPopUp(false)) return;
  if (!IsOpen()) _popUp = PopUps::Present("WarningSkillActivated");
  _item->SetGameProduct(manager);
  _happyIcon->sprite = manager->HappySprite();
  // Otherwise the wait begun for the manager before would close the popup too early for this one.
  StopRoutine(_closing);
  _closing = StartRoutine(CloseLater());
}

bool WorkerManagerSkillActivatedView::IsOpen() const {
  // A popup on its way out counts as closed, so the next message presents it anew.
  return _popUp && _popUp->Owner()->IsActive() && !_popUp->IsClosing();
}

engine::Routine WorkerManagerSkillActivatedView::CloseLater() {
  co_await engine::RealSeconds(kSecondsShown);
  // It may have been closed during the wait.
  if (IsOpen()) _popUp->Dismiss();
}

}  // namespace screens
