/*
 * Sends the bellboy on endless trips from the door to an occupied room and back, with a full cart
 * on the way out and an empty one on the way home. Enabling starts the loop in PickUpBaggage and
 * disabling stops it wherever it is. Each trip awaits its walks and pauses in turn, so a single
 * routine moves the figure. Movement is along x only, with rooms expected to the right of the
 * door.
 */
#include "sim/staff/BellboyManagerActions.h"

#include "engine/core/Time.h"
#include "engine/world/SpriteRenderer.h"
#include "inn/HotelController.h"
#include "sim/navigation/Area.h"
#include "sim/navigation/DoorController.h"
#include "sim/queues/QueueSelector.h"
#include "sim/staff/WorkerManagerHolder.h"
#include "sim/visuals/HamsterAnimator.h"
#include "toolkit/core/ListExtensionMethods.h"

namespace sim {

using engine::NextFrame;
using engine::SceneObject;
using engine::Seconds;
using engine::Vec3;

ENGINE_TYPE(BellboyManagerActions) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_holder, _doorArea, _doorPosition, _car, _carEmpty, _carFull, _speed);
  ENGINE_METHODS(OnManagerEnabled, OnManagerDisabled);
}

namespace {

constexpr double kPause = 2.5;
constexpr float kNearDoor = 2;  // where the door opens for the way back

}  // namespace

HamsterAnimator* BellboyManagerActions::Animator() const {
  return _holder->Animator();
}

void BellboyManagerActions::OnManagerEnabled() {
  // A second enabling would otherwise leave two loops moving the same figure.
  StopAllRoutines();
  _holder->Owner()->SetLocalScale({1, 1, 1});
  _holder->Owner()->SetPosition(_doorPosition->Position());
  _car->Owner()->SetActive(false);
  StartRoutine(PickUpBaggage());
}

void BellboyManagerActions::OnManagerDisabled() {
  _car->Owner()->SetActive(false);
  StopAllRoutines();
}

// ChooseRoom uses the rooms without a null check, so PickUpBaggage must get past this first.
bool BellboyManagerActions::HasGuests() {
  auto* rooms = inn::HotelController::Instance()->Rooms<QueueSelector>();
  return rooms && rooms->GetCurrentUsedCount() > 0;
}

SceneObject* BellboyManagerActions::ChooseRoom() {
  // This is a copy, so shuffling it leaves the selector's own order alone.
  std::vector<engine::Ref<IQueue>> queues =
      inn::HotelController::Instance()->Rooms<QueueSelector>()->Queues();
  toolkit::Shuffle(queues);
  for (IQueue* queue : queues) {
    if (!queue || queue->GetCurrentUsedCount() == 0) continue;
    // The room visited last is passed over. If it is the only one with guests, the result is null
    // and the caller looks again after a pause.
    if (queue->GetSceneNode() != _lastSelectedQueue.Get()) return queue->GetSceneNode();
  }
  return nullptr;
}

engine::Routine BellboyManagerActions::PickUpBaggage() {
  while (true) {
    while (!HasGuests()) co_await NextFrame();
    SceneObject* room = ChooseRoom();
    if (!room) {
      // This wait is needed: HasGuests is still true here, so going on at once would spin without
      // ever giving up the frame.
      co_await Seconds(kPause);
      continue;
    }
    _lastSelectedQueue = room;
    _holder->Owner()->SetLocalScale({1, 1, 1});
    // The walk back ends a little beyond the door, so each trip starts from the exact spot.
    _holder->Owner()->SetPosition(_doorPosition->Position());
    OpenDoor(1.14f);
    ShowCart(_carFull);
    co_await MoveToPosition(room->Position().x);
    co_await GiveBaggage();
    co_await ReturnToDoor();
    co_await Seconds(kPause);
  }
}

engine::Routine BellboyManagerActions::MoveToPosition(float x) {
  while (!Animator()) co_await NextFrame();
  Animator()->TransitionToRunning();
  Animator()->AnimateWalk();
  SceneObject* figure = _holder->Owner();
  // Goes to the right only: a target at or left of the figure ends the walk at once. It may
  // overshoot by up to one step, which is 0.1 at speed 5 and a frame of 0.02 seconds.
  while (figure->Position().x < x) {
    figure->SetPosition(figure->Position() + Vec3(_speed * engine::Time::Delta(), 0));
    co_await NextFrame();
  }
  if (Animator()) Animator()->StopWalk();
}

engine::Routine BellboyManagerActions::GiveBaggage() {
  _holder->TransitionToHi();
  co_await Seconds(0.3);
  if (Animator()) Animator()->JumpVisualToPivot();
  ShowCart(_carEmpty);
  co_await Seconds(1);
}

engine::Routine BellboyManagerActions::ReturnToDoor() {
  SceneObject* figure = _holder->Owner();
  figure->SetLocalScale({-1, 1, 1});
  if (Animator()) {
    Animator()->TransitionToRunning();
    Animator()->AnimateWalk();
  }
  bool hasOpened = false;
  while (figure->Position().x > _doorPosition->Position().x) {
    figure->SetPosition(figure->Position() - Vec3(_speed * engine::Time::Delta(), 0));
    // The flag opens the door once per return; without it Open would be called again in each frame
    // spent near the door. The distance is taken to the door area, while the walk ends by
    // _doorPosition.
    if (!hasOpened && _doorArea &&
        Distance(figure->Position().XY(), _doorArea->Owner()->Position().XY()) <= kNearDoor) {
      OpenDoor(1.7f);
      hasOpened = true;
    }
    co_await NextFrame();
  }
  if (Animator()) Animator()->StopWalk();
  _holder->TransitionToHi();
}

void BellboyManagerActions::ShowCart(engine::Sprite* sprite) {
  _car->Owner()->SetActive(true);
  _car->SetPicture(sprite);
}

void BellboyManagerActions::OpenDoor(float seconds) {
  if (DoorController* door = _doorArea ? _doorArea->Door() : nullptr) door->Open(seconds);
}

}  // namespace sim
