/*
 * Runs the steps that take place in the inn: reception, room service, invitations, orders, drops
 * and scenes. A kind whose moment has not come returns false from `PreConditionCompleted`, listens
 * or polls, and calls `Act` later. `ExecuteAction` then lights the target and subscribes to what
 * ends the step. Speech may come between the two, so targets are looked up again and may have gone
 * by then. Listeners hang on `_whileActing`, and a kind that uses it for the wait as well may have
 * to end it before it acts.
 */
#include "screens/tutorial/InnSteps.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/ui/Button.h"
#include "engine/world/ColliderRaycaster.h"
#include "inn/HotelController.h"
#include "inn/catalog/NormalGuestData.h"
#include "screens/ServiceRequestView.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "sim/queues/ClientSpawnController.h"
#include "sim/queues/LocationQueue.h"
#include "sim/visuals/HamsterAnimator.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {

using inn::HotelController;
using sim::DropsManager;
using toolkit::EventBus;
using toolkit::HighlightSystem;
using toolkit::StatisticsController;

// --- Reception ----------------------------------------------------------------------------------

bool TSClickReceptionBalloon::PreConditionCompleted() {
  // Without a hamster of its own the step only waits for a balloon to appear. Both ways return
  // false, because `Act` is called from `AwaitBalloon`.
  if (!_hamster) {
    StartRoutine(AwaitBalloon());
    return false;
  }
  HighlightSystem::Instance()->ShowBlocker(HighlightType::Transparent);
  _hamster->Initialize(_guest);
  _hamster->Owner()->SetActive(true);
  auto* navigator = _hamster->Get<sim::NavigationControllerBase>();
  HotelController::Instance()->Reception()->AddToQueue(navigator);
  navigator->TargetPointReached.Add(While(_whileActing, this), &TSClickReceptionBalloon::OnReached);
  return false;
}

engine::Routine TSClickReceptionBalloon::AwaitBalloon() {
  while (!_balloon.Find()) co_await engine::Seconds(0.1);
  Act();
}

void TSClickReceptionBalloon::OnReached(sim::NavigationControllerBase*) {
  // Ends the listening for arrivals, so that another one cannot start a second `AwaitBalloon` and
  // a second `Act`.
  _whileActing.End();
  StartRoutine(AwaitBalloon());
  engine::Log::Info("Reception reached");
}

void TSClickReceptionBalloon::ExecuteAction() {
  engine::SceneObject* balloon = _balloon.Find();
  auto* button = balloon ? balloon->GetInChildren<engine::Button>() : nullptr;
  if (!button) {
    // The guest was let in while somebody spoke.
    Done();
    return;
  }
  // The hamster is optional; without one only the balloon is lit.
  if (_hamster) Lift(_hamster->Owner());
  Lift(balloon);
  ShowTappyHand(balloon);
  button->onClick.Add(While(_whileActing, this), &TSClickReceptionBalloon::OnClick);
}

// --- Room service -------------------------------------------------------------------------------

bool TSClickRoomServiceBalloon::CanAct() const {
  // The button is known only once `ExecuteAction` has found it. If it is destroyed or switched off
  // during the player's turn, the step counts as lost.
  return _balloonButton && _balloonButton->IsActiveAndEnabled();
}

bool TSClickRoomServiceBalloon::PreConditionCompleted() {
  // Subscribed even if somebody is waiting already. A later request then replaces
  // `_pendingService` and calls `Act` again, so `ExecuteAction` may run more than once in a step.
  EventBus::Instance().SubscribeListener(While(_whileActing, this),
                                         &TSClickRoomServiceBalloon::OnServiceRequested);
  // Somebody may be waiting already.
  if (auto* waiting = engine::FindFirst<ServiceRequestView>()) {
    // Only the balloon is filled in. The guest keeps its default, and `ExecuteAction` tests it
    // before lifting.
    _pendingService = {.Balloon = waiting->Owner()};
    return true;
  }
  HighlightSystem::Instance()->ShowBlocker(HighlightType::Transparent);
  return false;
}

void TSClickRoomServiceBalloon::OnServiceRequested(toolkit::IEventPublisher*,
                                                   const inn::ServiceRequestCreated& message) {
  _pendingService = message.PendingService;
  Act();
}

void TSClickRoomServiceBalloon::ExecuteAction() {
  // On a repeated run the earlier balloon gives up its listener and its light first; otherwise a
  // tap on it would still end the step.
  if (_balloonButton) {
    _balloonButton->onClick.Remove(this, &TSClickRoomServiceBalloon::OnClick);
    HighlightSystem::Instance()->RemoveHighlight();
  }
  engine::SceneObject* balloon = _pendingService.Balloon;
  _balloonButton = balloon ? balloon->GetInChildren<engine::Button>() : nullptr;
  // The step stays open without a balloon, and the next request leads back here.
  if (!_balloonButton) return;
  _balloonButton->onClick.Add(While(_whileActing, this), &TSClickRoomServiceBalloon::OnClick);
  sim::NormalGuestHolder* guest = _pendingService.ServiceRequested.Guest;
  // `Both` lifts guest and balloon, `None` neither; the hand is decided separately by
  // `_tappyHandBalloon`.
  bool liftsBoth = _highlightType == ServiceHighlight::Both;
  if (guest && (liftsBoth || _highlightType == ServiceHighlight::Guest)) Lift(guest->Owner());
  if (liftsBoth || _highlightType == ServiceHighlight::Balloon) Lift(balloon);
  if (_tappyHandBalloon) ShowTappyHand(_balloonButton->Owner());
}

void TSClickRoomServiceBalloon::StopActing() {
  // Makes `CanAct` false and keeps the next run from clearing up after a button of this one.
  _balloonButton = nullptr;
}

// --- Invitations and orders ---------------------------------------------------------------------

void TSInviteGuests::ExecuteAction() {
  auto* statistics = StatisticsController::Instance();
  // Reset before subscribing, so that earlier invitations do not count: with 5 sent before and
  // `_requiredGuests` at 3, the player still has to invite 3.
  statistics->ResetStatistic("InviteGuests");
  if (engine::SceneObject* button = _promoteButton.Find()) {
    if (_highlightButton) Lift(button);
    if (_tappyHandButton) ShowTappyHand(button);
  }
  statistics->SubscribeToStatistic("InviteGuests", While(_whileActing, this),
                                   &TSInviteGuests::OnInvited);
  StartRoutine(WatchForFullInn());
}

// The megaphone is of no use then.
engine::Routine TSInviteGuests::WatchForFullInn() {
  // Fetched once. With no spawner the loop does not end, and only the count of invitations can
  // complete the step.
  auto* spawner = HotelController::Instance()->Spawner();
  while (!spawner || spawner->HasAvailableHousing()) co_await engine::Seconds(0.5);
  Done();
}

void TSInviteGuests::OnInvited(const std::string&, double count) {
  if (count >= _requiredGuests) Done();
}

void TSWaitOrders::ExecuteAction() {
  // Not reset first, unlike in `TSInviteGuests`: `_requiredAmount` is held against whatever the
  // statistic has reached, not against the orders since the step began.
  StatisticsController::Instance()->SubscribeToStatistic(
      "AchievementRoomService", While(_whileActing, this), &TSWaitOrders::OnOrders);
}

void TSWaitOrders::OnOrders(const std::string&, double count) {
  if (count >= _requiredAmount) Done();
}

// --- Drops --------------------------------------------------------------------------------------

bool TSPickUpDrop::PreConditionCompleted() {
  auto* drops = DropsManager::Instance();
  // The order of `_dropType` is the order of preference: if the first type has no drops and the
  // second has 2, the second is chosen and the step can act at once.
  for (const std::string& type : _dropType) {
    if (drops->GetDropsCount(type) == 0) continue;
    _selectedType = type;
    return true;
  }
  HighlightSystem::Instance()->ShowBlocker(HighlightType::Transparent);
  drops->DropDropped.Add(While(_whileActing, this), &TSPickUpDrop::OnDropped);
  return false;
}

void TSPickUpDrop::OnDropped(const std::string& type) {
  _selectedType = type;
  // Must come before `Act`. It stops further drops from changing `_selectedType`, and done
  // afterwards it could also end the listener that `ExecuteAction` adds under the same
  // `_whileActing`.
  _whileActing.End();
  Act();
}

void TSPickUpDrop::ExecuteAction() {
  // Holds until `StopActing` sets the exit layers.
  SetTouchedLayers(_actionLayerMask);
  auto* drops = DropsManager::Instance();
  drops->DropsCollected.Add(While(_whileActing, this), &TSPickUpDrop::OnCollected);
  _drops.clear();
  if (_collectAll) {
    // Either all drops of the type are lit, or one picked at random. That one is kept in `_drops`,
    // so that `PointAtOne` shows the same drop that was lit.
    _drops = drops->GetAllDrops(_selectedType);
  } else if (sim::Drop* drop = drops->GetRandomDrop(_selectedType)) {
    _drops = {drop};
  }
  // They were picked up while somebody spoke.
  if (_drops.empty()) return Done();
  for (sim::Drop* drop : _drops) {
    if (drop) Lift(drop->Owner());
  }
  PointAtOne();
}

void TSPickUpDrop::PointAtOne() {
  // When all are to be collected, the manager is asked each time, since `_drops` still lists those
  // picked up meanwhile.
  sim::Drop* drop = _collectAll      ? DropsManager::Instance()->GetRandomDrop(_selectedType)
                    : _drops.empty() ? nullptr
                                     : _drops.front().Get();
  if (_tappyHandDrops && drop) ShowTappyHand(drop->Owner());
}

void TSPickUpDrop::OnCollected(const std::string& type) {
  if (type != _selectedType) return;
  // Relies on the count being lowered before `DropsCollected` is sent. With 3 drops, the first two
  // pickups leave 2 and 1 and only move the hand; the third leaves 0 and ends the step. Without
  // `_collectAll`, the first pickup of the type ends it, whether or not it was the lit one.
  if (_collectAll && DropsManager::Instance()->GetDropsCount(type) > 0) return PointAtOne();
  Done();
}

void TSPickUpDrop::StopActing() {
  // Sets a configured mask rather than the one that was in force before the step, so
  // `_exitLayerMask` has to hold what play needs afterwards.
  SetTouchedLayers(_exitLayerMask);
}

void TSPickUpDrop::SetTouchedLayers(engine::LayerMask layers) const {
  if (auto* raycaster = _raycaster.Find<engine::ColliderRaycaster>()) {
    raycaster->SetTouchedLayers(layers);
  }
}

// --- Scenes -------------------------------------------------------------------------------------

bool TSWaitTimelineSignal::PreConditionCompleted() {
  // Starting the scene is all that happens now; `Act` waits for `OnSignalReceived`.
  if (_timeline) _timeline->SetActive(true);
  return false;
}

void TSWaitTimelineSignal::OnSignalReceived() {
  Act();
  if (_disableTimelineOnSignal && _timeline) _timeline->SetActive(false);
}

void TSWaitTimelineSignal::ExecuteAction() {
  if (_action) {
    _action->ExecuteAction();  // what it begins says when the step is over
  } else {
    Done();
  }
}

void ExecuteActionMoveNavigator::ExecuteAction() {
  // Only sets the walk going and returns. It does not call `Done`, so a step that uses it needs
  // its end from elsewhere. If either reference is empty, nothing moves.
  if (!_managerNavigation || !_targetPoint) return;
  if (auto* animator = _managerNavigation->Owner()->GetInChildren<sim::HamsterAnimator>()) {
    animator->SetInitialMainScale({1, 1, 1});
    animator->TransitionToHappy();
  }
  // Only x and y of the target point are passed on; its depth plays no part.
  _managerNavigation->MoveToPoint(HotelController::Instance()->RoomsHallwayArea(), true,
                                  _targetPoint->Position().XY());
}

ENGINE_ENUM(TSClickRoomServiceBalloon::ServiceHighlight, None, Balloon, Guest, Both);

ENGINE_TYPE(TSClickReceptionBalloon) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_balloon, _hamster, _guest);
}
ENGINE_TYPE(TSClickRoomServiceBalloon) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_highlightType, _tappyHandBalloon);
}
ENGINE_TYPE(TSInviteGuests) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_requiredGuests, _promoteButton, _highlightButton, _tappyHandButton);
}
ENGINE_TYPE(TSPickUpDrop) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_collectAll, _dropType, _tappyHandDrops, _raycaster, _actionLayerMask,
                _exitLayerMask);
}
ENGINE_TYPE(TSWaitOrders) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_requiredAmount);
}
ENGINE_TYPE(TSWaitTimelineSignal) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_action, _timeline, _disableTimelineOnSignal);
  ENGINE_METHODS(OnSignalReceived);
}
ENGINE_TYPE(ExecuteActionMoveNavigator) {
  type.Base<TutorialStepExecuteAction>();
  ENGINE_FIELDS(_managerNavigation, _targetPoint);
}

}  // namespace screens
