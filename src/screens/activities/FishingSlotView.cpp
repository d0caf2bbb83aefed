/*
 * Follows one fishing slot and shows the balloon that fits its status: a countdown while it is
 * fishing, a claim balloon once a fish is hooked, nothing otherwise. `OnEnable` waits for the
 * manager, then subscribes to the slot, and from there each status change restarts the display.
 * Taps are passed on, as a rush request on the event bus or as a reward to prepare. A second
 * component presents newly discovered fish in a pop-up.
 */
#include "screens/activities/FishingSlotView.h"

#include "engine/ui/Label.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "house_activities/fishing/FishingManager.h"
#include "inn/catalog/FurnitureSkinData.h"
#include "inn/messages/ViewMessages.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using house_activities::FishingManager;
using Status = house_activities::FishingSlot::FishingStatus;

// Also the longest time the rush icon can lag behind `MayRush`.
constexpr double kSecondsBetweenLooks = 0.3;

ENGINE_TYPE(FishingSlotView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(FishingStarted, Hooked, Claimed, _slotIndex, _balloonsContainer, _timerBalloon,
                _claimBalloon, _rushIcon, _txtRemainingTime, _hideRushBelowSeconds);
  ENGINE_METHODS(OnRushClicked, OnClaimClicked);
}

void FishingSlotView::OnEnable() {
  // Hides what was left from before until the slot is known.
  Show(false, false);
  StartRoutine(Load());
}

engine::Routine FishingSlotView::Load() {
  while (!FishingManager::IsInstanceAvailable()) co_await engine::NextFrame();
  _currentSlot = FishingManager::Instance()->GetSlot(_slotIndex);
  if (!_currentSlot) co_return;
  _currentSlot->StatusChanged.Add(WhileEnabled(this), &FishingSlotView::OnStatusChanged);
  // The slot may have been fishing or hooked before the subscription, so its present status is
  // shown once by hand.
  OnStatusChanged(_currentSlot);
}

void FishingSlotView::Show(bool timer, bool claim) {
  _balloonsContainer->SetActive(timer || claim);
  _timerBalloon->SetActive(timer);
  _claimBalloon->SetActive(claim);
}

void FishingSlotView::OnStatusChanged(house_activities::FishingSlot* slot) {
  // Ends the countdown of the previous status; without it, a repeated change to fishing would
  // leave two loops running.
  StopAllRoutines();
  _rushIcon->SetActive(false);
  Status status = slot->Status();
  Show(status == Status::Fishing, status == Status::Hooked);
  if (status == Status::Fishing) {
    StartRoutine(CountDown());
    FishingStarted.Invoke();
  } else if (status == Status::Hooked) {
    Hooked.Invoke();
  }
}

bool FishingSlotView::MayRush() const {
  // The limit itself does not count: with a limit of 30, 31 seconds left allow a rush and 30 do
  // not. Without a slot the answer is no.
  return _currentSlot && _currentSlot->RemainingSeconds() > _hideRushBelowSeconds;
}

engine::Routine FishingSlotView::CountDown() {
  while (_currentSlot->Status() == Status::Fishing) {
    auto left = engine::TimeSpan::FromSeconds(_currentSlot->RemainingSeconds());
    _txtRemainingTime->SetText(toolkit::Extensions::DisplayTime(left, "", "", "", ""));
    _rushIcon->SetActive(MayRush());
    co_await engine::Seconds(kSecondsBetweenLooks);
  }
}

void FishingSlotView::OnRushClicked() {
  // The icon is refreshed only at intervals, so the time is checked again at the tap.
  if (!MayRush()) return;
  toolkit::EventBus::Instance().PublishEvent(
      this, inn::OpenFishingRushViewRequested{.Slot = _currentSlot});
  online::TNAnalyticsAdapter::SendGameEvent(
      "RushFishingClicked", {{"RemainingSeconds", _currentSlot->RemainingSeconds()}});
}

void FishingSlotView::OnClaimClicked() {
  FishingManager::Instance()->PrepareReward(_slotIndex);
  Claimed.Invoke();
}

ENGINE_TYPE(FishUnlockedView) {
  type.Base<engine::Component>();
}

void FishUnlockedView::OnStart() {
  toolkit::EventBus::Instance().SubscribeListener(this, &FishUnlockedView::OnNewFish);
}

void FishUnlockedView::OnNewFish(toolkit::IEventPublisher*, const inn::NewFishDiscovered& message) {
  auto* popUp = PopUps::Present("WarningFishUnlocked");
  // Nothing is shown if no pop-up could be presented.
  if (popUp) popUp->Get<ProductCatalogViewItem>()->SetGameProduct(message.Fish);
}

}  // namespace screens
