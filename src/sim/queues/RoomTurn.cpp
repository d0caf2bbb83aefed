/*
 * Runs a stay at one place of a room: the guest walks in and orders, uses the wheel or sleeps,
 * then pays and leaves dirt. The validator asks the started action through IsExpecting whether the
 * first walk is over before it lets the room be used. Its polls start one routine per turn, which
 * reports back through _useCompleted, while arrivals release the routine through _onTarget.
 * ResetValidator must run between occupants, since the validator keeps the guest it found first.
 */
#include "sim/queues/RoomTurn.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "inn/HotelController.h"
#include "inn/catalog/NormalGuestData.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/RoomController.h"
#include "sim/guests/WheelController.h"

namespace sim {

ENGINE_TYPE(RoomTurnStartedAction) {
  type.Base<QueueTurnStartedAction>();
  ENGINE_FIELDS(_roomFloor, _turnPosition, _dispersion);
}
ENGINE_TYPE(RoomTurnValidator) {
  type.Base<QueueTurnValidator>();
  ENGINE_FIELDS(_wheel, _bedArea, _roomFloorArea, _direction);
}
ENGINE_TYPE(RoomTurnCompletedAction) {
  type.Base<QueueTurnCompletedAction>();
  ENGINE_FIELDS(_room, _dropsLimit);
}

namespace {

using Status = NormalGuestHolder::Status;

constexpr float kWheelProbability = 0.5f;
constexpr int kShortestRun = 5, kLongestRun = 9;  // seconds in the wheel
constexpr double kUpsetCheckSeconds = 0.1;        // of whoever sleeps
constexpr float kVisitorSleep = 100;              // seconds, of whoever is no guest

}  // namespace

void RoomTurnStartedAction::OnTurnStarted(NavigationControllerBase* navigator) {
  Forget();
  // This comes before the listeners are added: a MovementStopped raised by the old walk would
  // otherwise clear _expected and pass for the end of the new one.
  navigator->StopMovement();
  engine::Vec2 place =
      _roomFloor->GetNearestPositionTo(_turnPosition->Position().XY(), _dispersion);
  _expected = navigator;
  navigator->TargetPointReached.Add(While(_ofExpected, this),
                                    &RoomTurnStartedAction::OnTargetPointReached);
  navigator->MovementStopped.Add(While(_ofExpected, this),
                                 &RoomTurnStartedAction::OnMovementStopped);
  navigator->MoveToPoint(_roomFloor, true, place);
}

void RoomTurnStartedAction::OnTargetPointReached(NavigationControllerBase* navigator) {
  // Clearing _expected is what lets the validator get past its IsExpecting check.
  Forget();
  auto* guest = navigator->Get<NormalGuestHolder>();
  if (guest && !guest->IsUpset()) guest->RequestService();
}

// The order of the checks matters. An open order holds the turn in any case, then a started use
// decides by _useCompleted alone, and only a guest who has not begun to use the room leaves at
// once when upset.
bool RoomTurnValidator::ValidateTurnCompleted(NavigationControllerBase* navigator) {
  _occupant = navigator;
  if (!_currentGuest) _currentGuest = navigator->Get<NormalGuestHolder>();
  Status status = _currentGuest ? _currentGuest->ServiceStatus() : Status::None;
  if (status == Status::WaitingService) return false;
  // The first meal must be eaten before the room is used. Food to go is ordered at the end of the
  // use, so once it is served and _useCompleted is set, the guest may leave while still Eating.
  if (status == Status::Eating && !_useCompleted) return false;
  if (_isUsingRoom) return _useCompleted;
  if (status == Status::Upset) return true;
  // It orders first, however far its place is.
  auto* start = Get<RoomTurnStartedAction>();
  if (start && start->IsExpecting(navigator)) return false;

  // Set before the routine starts, so that later polls wait for _useCompleted and do not start a
  // second routine.
  _isUsingRoom = true;
  // WheelCoroutine uses _currentGuest and _wheel without a check, so both must be present here;
  // all others sleep.
  bool runs = _wheel && _wheel->IsAvailable() && _currentGuest &&
              engine::Random::Value() < kWheelProbability;
  StartRoutine(runs ? WheelCoroutine() : SleepCoroutine());
  return false;
}

void RoomTurnValidator::ResetValidator() {
  // The routines stop first, so none goes on with the state cleared below. LeaveWheel then gives
  // back the wheel if the turn ended in the middle of a run.
  StopAllRoutines();
  _ofWalk.End();
  LeaveWheel();
  _isUsingRoom = _useCompleted = _onTarget = false;
  _currentGuest = nullptr;
  _occupant = nullptr;
}

bool RoomTurnValidator::IsUpset() const {
  return _currentGuest && _currentGuest->IsUpset();
}

void RoomTurnValidator::WalkTo(Area* area, Arrival arrival, bool usePoint, engine::Vec2 point) {
  _onTarget = false;
  // Without an occupant _onTarget stays false, and the calling routine waits until ResetValidator
  // stops it.
  if (!_occupant) return;
  // Someone who still walks would only go there afterwards, and arrive twice.
  _occupant->StopMovement();
  _occupant->TargetPointReached.Add(While(_ofWalk, this), arrival);
  _occupant->MoveToPoint(area, usePoint, point);
}

void RoomTurnValidator::OnWheelReached(NavigationControllerBase* navigator) {
  Arrive();
  Play(navigator, &HamsterAnimator::TransitionToRunning);
}

void RoomTurnValidator::OnBedReached(NavigationControllerBase* navigator) {
  Arrive();
  Face(navigator, _direction);
  Play(navigator, &HamsterAnimator::TransitionToSleep);
}

void RoomTurnValidator::OnRoomFloorReached(NavigationControllerBase*) {
  Arrive();
}

void RoomTurnValidator::LeaveWheel() {
  // The flag makes a second call harmless: the routine and ResetValidator both come here, but the
  // count taken in the wheel is given back once.
  if (_isInWheel && _wheel) _wheel->DecreaseCount();
  _isInWheel = false;
}

engine::Routine RoomTurnValidator::WheelCoroutine() {
  _currentGuest->SetServiceStatus(Status::UsingWheel);
  Play(_occupant, &HamsterAnimator::TransitionToHappy);
  WalkTo(_wheel->WheelArea(), &RoomTurnValidator::OnWheelReached);
  while (!_onTarget) co_await engine::NextFrame();

  Face(_occupant, 1);
  _wheel->IncreaseCount();
  _isInWheel = true;
  auto duration = static_cast<float>(engine::Random::Range(kShortestRun, kLongestRun + 1));
  // The time counts from the arrival at the wheel, not from the start of the walk, and an upset
  // guest gets out at the next frame.
  for (float elapsed = 0; elapsed < duration && !IsUpset();) {
    elapsed += engine::Time::Delta();
    _wheel->Turn();
    co_await engine::NextFrame();
  }
  Play(_occupant, &HamsterAnimator::TransitionToHappy);
  LeaveWheel();
  // An upset guest keeps its status and orders no food to go.
  if (!IsUpset()) {
    if (_currentGuest) _currentGuest->SetServiceStatus(Status::None);
    co_await FoodToGoCoroutine();
  }
  // Set last, so that the turn cannot complete during the walk for the food to go.
  _useCompleted = true;
}

engine::Routine RoomTurnValidator::SleepCoroutine() {
  float duration = kVisitorSleep;
  if (_currentGuest) {
    duration = _currentGuest->SleepingDuration();
    if (auto* guest = _currentGuest->NormalGuest()) {
      // The effect takes away a share of the time: 60 seconds with a value of 0.25 become 60 - 15
      // = 45.
      duration -= guest->GetEffectValue(inn::GuestEffectType::IncreasedSleepingSpeed) * duration;
    }
    _currentGuest->SetServiceStatus(Status::Sleeping);
  }
  WalkTo(_bedArea, &RoomTurnValidator::OnBedReached);
  while (!_onTarget) co_await engine::NextFrame();

  double end = engine::Time::Now() + duration;
  while (engine::Time::Now() < end && !IsUpset()) {
    // Sleeps in short slices to notice an upset guest soon. The last slice is cut to what is left,
    // so with 0.04 seconds to go it waits 0.04 and not 0.1.
    co_await engine::Seconds(std::min(kUpsetCheckSeconds, end - engine::Time::Now()));
  }
  Play(_occupant, &HamsterAnimator::TransitionToHappy);
  if (_currentGuest && !IsUpset()) {
    _currentGuest->SetServiceStatus(Status::None);
    co_await FoodToGoCoroutine();
  }
  _useCompleted = true;
}

// Both uses of the room end with this. Without the effect it returns at once; with it, the guest
// walks to a spot on the floor and orders again, and the validator holds the turn while that order
// waits for service.
engine::Routine RoomTurnValidator::FoodToGoCoroutine() {
  auto* guest = _currentGuest ? _currentGuest->NormalGuest() : nullptr;
  if (!guest || !guest->HasEffect(inn::GuestEffectType::FoodToGo)) co_return;
  WalkTo(_roomFloorArea, &RoomTurnValidator::OnRoomFloorReached, true,
         _roomFloorArea->GetDispersedPosition());
  while (!_onTarget) co_await engine::NextFrame();
  if (_currentGuest && !IsUpset()) _currentGuest->RequestService();
}

void RoomTurnCompletedAction::OnTurnCompleted(NavigationControllerBase* navigator) {
  TurnCompleted.Invoke();
  Play(navigator, &HamsterAnimator::TransitionToHappy);

  auto* guest = navigator->Get<NormalGuestHolder>();
  engine::SceneObject* room = _room->Owner();
  int dirt = _room->CurrentTrashes();
  int coins = _room->CurrentCurrencies();
  // Coins and dirt share one limit, and payment comes first. With a limit of 20, 12 pieces of dirt
  // and 7 coins still allow a payment; if that makes 9 coins, the sum is 21 and no dirt is
  // dropped.
  if (guest && dirt + coins < _dropsLimit) {
    if (!guest->IsUpset()) {
      guest->DropRoomPayment(room, dirt);
      coins = _room->CurrentCurrencies();
    }
    if (dirt + coins < _dropsLimit) guest->DropDirt(room);
  }
  // The dirt is counted again because DropDirt may just have added some. This also runs for
  // visitors who drop nothing.
  if (coins + _room->CurrentTrashes() >= _dropsLimit) _room->RoomDropsFilled();
  inn::HotelController::Instance()->GuestCompletedZone(navigator);
}

}  // namespace sim
