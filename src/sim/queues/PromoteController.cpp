/*
 * Counts invitations up to a required number and announces each full count. The bridge carries bus
 * messages into PromoteController and its two events back out to the bus; on completion it also
 * reports statistics. ClientSpawnControllerBridge answers the published PromoteCompleted by asking
 * for a guest.
 */
#include "sim/queues/PromoteController.h"

#include "toolkit/records/StatisticsController.h"

namespace sim {

ENGINE_TYPE(PromoteController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_requiredPromotionsToSpawn, _currentPromotionIncrement,
                _currentPromotionMultiplier);
}
ENGINE_TYPE(PromoteControllerBridge) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_promoteController);
}

void PromoteController::OnStart() {
  _promotionStatus = {_requiredPromotionsToSpawn, 0};
}

void PromoteController::Promote() {
  // With 8 required and an increment of 1, a multiplier of 3 counts 3, 6, 9: the third invitation
  // completes, and the surplus 1 is dropped with the reset.
  _currentPromotionCount += _currentPromotionIncrement * _currentPromotionMultiplier;
  if (_currentPromotionCount < _requiredPromotionsToSpawn) {
    _promotionStatus.Current = _currentPromotionCount;
    PromotionUpdated.Invoke(_promotionStatus);
  } else {
    _currentPromotionCount = 0;
    PromotionCompleted.Invoke();
  }
}

// Replaces the multiplier instead of multiplying it: 1, then stacked 2 and 5, gives 5, and
// unstacking gives 2, then 1. Invitations already counted keep their worth.
void PromoteController::StackMultplier(float multiplier) {
  _multiplierStack.push_back(_currentPromotionMultiplier);
  _currentPromotionMultiplier = multiplier;
}

void PromoteController::UnstackMultiplier() {
  // This stands when nothing was stacked, so an extra unstack leaves a multiplier of 1.
  _currentPromotionMultiplier = 1;
  if (_multiplierStack.empty()) return;
  _currentPromotionMultiplier = _multiplierStack.back();
  _multiplierStack.pop_back();
}

void PromoteControllerBridge::OnCreate() {
  _promoteController->PromotionUpdated.Add(this, &PromoteControllerBridge::OnPromotionUpdated);
  _promoteController->PromotionCompleted.Add(this, &PromoteControllerBridge::OnPromotionCompleted);
  auto& bus = toolkit::EventBus::Instance();
  bus.SubscribeListener(this, &PromoteControllerBridge::OnPromoteClicked);
  bus.SubscribeListener(this, &PromoteControllerBridge::OnStackMultiplier);
  bus.SubscribeListener(this, &PromoteControllerBridge::OnUnstackMultiplier);
}

void PromoteControllerBridge::OnPromoteClicked(toolkit::IEventPublisher*,
                                               const inn::PromoteEvents::PromoteClicked&) {
  _promoteController->Promote();
}

void PromoteControllerBridge::OnStackMultiplier(
    toolkit::IEventPublisher*, const inn::PromoteEvents::StackPromotionMultiplier& message) {
  _promoteController->StackMultplier(message.Multiplier);
}

void PromoteControllerBridge::OnUnstackMultiplier(
    toolkit::IEventPublisher*, const inn::PromoteEvents::UnstackPromotionMultiplier&) {
  _promoteController->UnstackMultiplier();
}

void PromoteControllerBridge::OnPromotionUpdated(const PromoteController::PromotionStatus& status) {
  // The same message object is filled again for each publish, so a listener that wants to keep the
  // status must copy it.
  _promoteStatusUpdated.Status = status;
  toolkit::EventBus::Instance().PublishEvent(this, _promoteStatusUpdated);
}

void PromoteControllerBridge::OnPromotionCompleted() {
  auto* statistics = toolkit::StatisticsController::Instance();
  // The statistics go first, so that they are reported by the time listeners hear of the
  // completion.
  statistics->ReportStatistic("InviteGuests", 1);
  statistics->ReportPersistentStatistic("AchievmentInvite", 1);
  statistics->ReportPersistentStatistic("DailyInvite", 1);
  toolkit::EventBus::Instance().PublishEvent(this, _promoteCompleted);
}

}  // namespace sim
