/*
 * Shows or hides a bubble that points to another zone, and selects that zone on a tap. The base
 * class waits for the managers, subscribes and runs the tweens; the derived classes decide through
 * `FindZone` which zone to call to and through `Subscribe` when to ask again. Every trigger ends
 * in `CheckNotificationStatus`, so the bubble follows the present state and not the content of a
 * message.
 */
#include "screens/activities/ZoneBubble.h"

#include <algorithm>
#include <ranges>

#include "house_activities/fishing/FishingManager.h"
#include "inn/HotelController.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

using house_activities::FishingManager;
using house_activities::FishingSlot;
using inn::HotelController;
using toolkit::EventBus;

// How long the container stays active for the reversed tween to play.
constexpr double kHidingSeconds = 0.16;

ENGINE_TYPE(ZoneBubble) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_notificationTween, _notificationContainer);
  ENGINE_METHODS(OnNotificationClicked);
}
ENGINE_TYPE(MiniGameNotification) {
  type.Base<ZoneBubble>();
}
ENGINE_TYPE(FishingHomeNotification) {
  type.Base<ZoneBubble>();
  ENGINE_FIELDS(_zoneTarget);
}

void ZoneBubble::OnCreate() {
  _notificationTween->TweenImmediatelyReversed();
  // Matches `_isShowing`, which starts false.
  _notificationContainer->SetActive(false);
}

void ZoneBubble::OnEnable() {
  StartRoutine(SubscribeAndInitialize());
}

engine::Routine ZoneBubble::SubscribeAndInitialize() {
  while (!HotelController::IsInstanceAvailable()) co_await engine::NextFrame();
  while (!FishingManager::IsInstanceAvailable()) co_await engine::NextFrame();
  // Entering the zone the bubble calls to must hide it, and leaving that zone may bring it back.
  HotelController::Instance()->CurrentZoneChanged.Add(WhileEnabled(this),
                                                      &ZoneBubble::CheckNotificationStatus);
  Subscribe();
  // What was ready before the subscription sends no further message, so it is looked up once.
  CheckNotificationStatus();
}

void ZoneBubble::CheckNotificationStatus() {
  inn::ZoneData* zone = FindZone();
  if (!zone) return HideNotification();
  // Stored even when the bubble is already up, so that a tap leads to the latest zone found.
  _targetZone = zone;
  ShowNotification();
}

void ZoneBubble::ShowNotification() {
  if (_isShowing) return;
  // Cancels a pending `HideCoroutine`, which would otherwise switch off the bubble just shown.
  StopAllRoutines();
  _notificationContainer->SetActive(true);
  _notificationTween->KillAll(false);
  _notificationTween->TweenAll();
  // Makes repeated checks harmless: the tween does not start again while the bubble is up.
  _isShowing = true;
  _notificationContainer->MoveLast();
}

void ZoneBubble::HideNotification() {
  if (!_isShowing) return;
  StopAllRoutines();
  StartRoutine(HideCoroutine());
  _notificationTween->KillAll(false);
  _notificationTween->TweenAllReverse();
  _isShowing = false;
}

engine::Routine ZoneBubble::HideCoroutine() {
  // Switching the container off at once would cut the tween short.
  co_await engine::Seconds(kHidingSeconds);
  _notificationContainer->SetActive(false);
}

void ZoneBubble::OnNotificationClicked() {
  if (_targetZone) HotelController::Instance()->SelectZone(_targetZone);
}

inn::ZoneData* MiniGameNotification::FindZone() const {
  auto* hotel = HotelController::Instance();
  // Searched from the end, so the last zone that is ready wins. With the first and third of three
  // ready, the third is chosen, or the first if the player is in the third.
  for (inn::ZoneData* zone : hotel->Zones()->Zones() | std::views::reverse) {
    if (zone != hotel->CurrentZone() && zone->HasMinigamesReady()) return zone;
  }
  return nullptr;
}

void MiniGameNotification::Subscribe() {
  EventBus::Instance().SubscribeListener(WhileEnabled(this),
                                         &MiniGameNotification::OnGameAvailable);
  EventBus::Instance().SubscribeListener(WhileEnabled(this), &MiniGameNotification::OnGameExpired);
}

inn::ZoneData* FishingHomeNotification::FindZone() const {
  // In the target zone itself there is nowhere to lead the player.
  if (HotelController::Instance()->CurrentZone() == _zoneTarget) return nullptr;
  bool hasBitten = std::ranges::any_of(FishingManager::Instance()->Slots(), [](const auto& slot) {
    return slot->Status() == FishingSlot::FishingStatus::Hooked;
  });
  return hasBitten ? _zoneTarget.Get() : nullptr;
}

void FishingHomeNotification::Subscribe() {
  EventBus::Instance().SubscribeListener(WhileEnabled(this),
                                         &FishingHomeNotification::OnFishingChanged);
}

}  // namespace screens
