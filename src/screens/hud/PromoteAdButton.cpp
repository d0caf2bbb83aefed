/*
 * Tweens a button in and out by the room left in the inn, and blinks its icon after the event to
 * fill the hotel. Enabling leads either to the blinking or, after a delay, to following the queue,
 * and the blinking ends in following it too. _isShowing holds which way the button was last sent,
 * and _justPlayedAd that a blinking is still to be finished.
 */
#include "screens/hud/PromoteAdButton.h"

#include "engine/core/GameRun.h"
#include "inn/HotelController.h"
#include "sim/queues/ClientSpawnController.h"

namespace screens {

ENGINE_TYPE(PromoteAdButton) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_promoteButton, _promoteButtonIcon, _tweener, _idleIcon, _offIcon, _onIcon);
}

namespace {

// The room between them keeps the button from flickering.
constexpr int kRoomToHide = 10;
// From 11 to 14 nothing changes: a button shown at 15 stays until the room falls to 10, and then
// needs 15 again.
constexpr int kRoomToShow = 15;

constexpr double kSecondsBlinking = 3;
constexpr double kSecondsBetweenBlinks = 0.3;

}  // namespace

// The handler also deals with an event that comes while the button is disabled: it sets the flag,
// and the next OnEnable blinks.
void PromoteAdButton::OnStart() {
  toolkit::EventBus::Instance().SubscribeListener(this, &PromoteAdButton::OnFillHotel);
}

void PromoteAdButton::OnEnable() {
  if (_justPlayedAd) {
    StartRoutine(Blink());
    return;
  }
  // Leaving the screen may have cut the end of a blinking short.
  _promoteButton->SetInteractable(true);
  ShowIcon(_idleIcon);
  // Matches the _isShowing that OnDisable cleared, so that CheckQueue can tween the button in
  // afresh.
  _tweener->TweenImmediatelyReversed();
  StartRoutine(BeginLater());
}

void PromoteAdButton::OnDisable() {
  _isShowing = false;
}

void PromoteAdButton::FollowQueue() {
  EndListening();
  toolkit::EventBus::Instance().SubscribeListener(WhileEnabled(this),
                                                  &PromoteAdButton::OnDockQueueChanged);
}

engine::Routine PromoteAdButton::BeginLater() {
  co_await engine::Seconds(2);
  FollowQueue();
  CheckQueue();
}

void PromoteAdButton::OnDockQueueChanged(toolkit::IEventPublisher*, const inn::DockQueueChanged&) {
  CheckQueue();
}

void PromoteAdButton::CheckQueue() {
  if (!inn::HotelController::IsInstanceAvailable()) return;
  auto* spawner = inn::HotelController::Instance()->Spawner();
  if (!spawner) return;
  int room = spawner->TotalAvailableCapacity();
  if (room <= kRoomToHide) {
    // A scale of zero means that the button is already out of sight; then only the flag changes.
    bool isSeen = _tweener->Owner()->LocalScale() != engine::Vec3{};
    if (_isShowing && !_justPlayedAd && isSeen) _tweener->TweenAllReverse();
    _isShowing = false;
  } else if (room >= kRoomToShow) {
    if (!_isShowing) _tweener->TweenAll();
    _isShowing = true;
  }
}

void PromoteAdButton::OnFillHotel(toolkit::IEventPublisher*,
                                  const inn::PromoteEvents::FillHotelTriggered&) {
  _justPlayedAd = true;
  _promoteButton->SetInteractable(false);
  _justPlayedAdTime = engine::Time::SinceStartup();
  if (!IsActiveAndEnabled()) return;
  // Also ends a waiting BeginLater, which would otherwise follow the queue in mid-blink.
  StopAllRoutines();
  StartRoutine(Blink());
}

engine::Routine PromoteAdButton::Blink() {
  // A queue change mustn't tween the button while it blinks.
  EndListening();
  bool isOn = false;
  // Counts from the event, not from the start of this routine: begun 1 second late it makes 7
  // steps, from 1.0 to 2.8, and after 3 seconds or more none.
  for (double elapsed = engine::Time::SinceStartup() - _justPlayedAdTime;
       elapsed < kSecondsBlinking; elapsed += kSecondsBetweenBlinks) {
    ShowIcon(isOn ? _onIcon : _offIcon);
    isOn = !isOn;
    co_await engine::Seconds(kSecondsBetweenBlinks);
  }
  ShowIcon(_idleIcon);
  // Cleared only after the loop, so a blinking cut short by disabling goes on at the next
  // enabling.
  _justPlayedAd = false;
  _tweener->TweenAllReverse();
  co_await engine::Seconds(1);
  _promoteButton->SetInteractable(true);
  FollowQueue();
}

engine::Picture* PromoteAdButton::Icon() {
  // Only the button's children are searched, not its own object. The first picture found is kept
  // for later calls.
  for (engine::SceneObject* child : _promoteButton->Owner()->Children()) {
    if (_promoteButtonIcon) break;
    _promoteButtonIcon = child->GetInChildren<engine::Picture>(true);
  }
  return _promoteButtonIcon;
}

void PromoteAdButton::ShowIcon(engine::Sprite* icon) {
  if (engine::Picture* picture = Icon()) picture->sprite = icon;
}

}  // namespace screens
