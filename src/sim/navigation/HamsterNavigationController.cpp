/*
 * Brings a hamster to one stop of its path at a time: along the floor in steps per frame, by a
 * jump when the heights differ, or through a pair of doors while out of sight.
 * `OnTargetPointDequeued` picks the way and awaits the matching routine. The hidden flag and the
 * remembered door outlive a single stop, so that the next stop, or `OnStopped`, can bring the
 * hamster back.
 */
#include "sim/navigation/HamsterNavigationController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "sim/navigation/DoorController.h"
#include "sim/visuals/HamsterAnimator.h"

namespace sim {

using engine::NextFrame;
using engine::Routine;
using engine::SceneObject;
using engine::Seconds;
using engine::Vec2;
using engine::Vec3;

ENGINE_TYPE(HamsterNavigationController) {
  type.Base<NavigationControllerBase>();
  ENGINE_FIELDS(_minDistanceToJump, _waitBeforeJump, _waitAfterJump);
}

namespace {

constexpr float kDoorOpenTime = 0.7f;
constexpr float kDoorReach = 0.1f;     // how near a door one vanishes
constexpr float kBehindDoor = 0.2f;    // seconds between vanishing and coming out
constexpr float kComeOutTime = 0.15f;  // from the opening of the other door
constexpr Vec3 kOutOfSight{100, 100, 100};
constexpr float kSameHeight = 0.1f;

void OpenDoor(const Area* area) {
  if (DoorController* door = area->Door()) door->Open(kDoorOpenTime);
}

}  // namespace

void HamsterNavigationController::Initialize(INavigatorAgent* agent) {
  _navigatorAgent = agent;
  _fromDoor = nullptr;
  _isHidden = false;
}

void HamsterNavigationController::ApplySorting(const Area* area) {
  if (area && area->OverrideSortingLayer() && _navigatorAgent) {
    _navigatorAgent->SetSorting(area->Layer(), area->SortingOrder());
  }
}

void HamsterNavigationController::UpdateCurrentArea(Area* area) {
  SetCurrentArea(area);
  ApplySorting(area);
}

void HamsterNavigationController::OnStopped() {
  // Stopped while out of sight, the hamster would stay at `kOutOfSight`, so it goes back to the
  // door it was using.
  if (_isHidden && _fromDoor) {
    Owner()->SetPosition(Vec3(_fromDoor->Owner()->Position().XY()));
  }
  _fromDoor = nullptr;
  _isHidden = false;
  if (HamsterAnimator* animator = _navigatorAgent ? _navigatorAgent->Animator() : nullptr) {
    animator->StopWalk();
  }
}

Routine HamsterNavigationController::WaitForVisuals() {
  while (!HasVisuals()) co_await NextFrame();
}

Routine HamsterNavigationController::WaitForJump() {
  while (_navigatorAgent && _navigatorAgent->IsJumping()) co_await NextFrame();
}

bool HamsterNavigationController::IsDoorNext() const {
  Area* next = CurrentPath().empty() ? nullptr : CurrentPath().front().TargetArea.Get();
  return next && next->IsDoor();
}

// A door leads somewhere when the way goes on through another one, or ends in it.
bool HamsterNavigationController::EntersDoor(const Area* area) const {
  if (!area->IsDoor()) return false;
  // For doors A and B on the way A, B, lobby: at A the path still holds B, so the hamster goes in.
  // On the way A, lobby it crosses A like any other area. A door as the last stop is entered
  // unless the hamster is already in it.
  return CurrentPath().empty() ? area != CurrentArea() : IsDoorNext();
}

Routine HamsterNavigationController::OnTargetPointDequeued(TargetPoint point) {
  const uint32_t walk = Walk();
  if (!HasVisuals()) co_await WaitForVisuals();
  Area* area = point.TargetArea;
  if (!area) co_return;

  if (_isHidden) {
    // The way begins at the door the hamster is behind and goes on through another one, so it
    // stays hidden for the next stop.
    if (area == _fromDoor.Get() && IsDoorNext()) co_return;
    bool isPassage = area->IsDoor();
    // A door is where it comes out, and that completes the stop. For another area it comes out
    // where it went in and then walks on.
    co_await LeaveDoor(isPassage ? area : _fromDoor.Get());
    if (isPassage || walk != Walk()) co_return;
  }
  Vec2 nearest = area->GetNearestPositionTo(Place());
  if (EntersDoor(area)) {
    _fromDoor = area;
    co_await WalkThroughDoor(area, nearest);
    UpdateCurrentArea(point.TargetArea);
    co_return;
  }

  if (std::abs(nearest.x - Place().x) > _minDistanceToJump) co_await WalkAlong(nearest);
  if (!point.TargetArea) co_return;
  if (std::abs(nearest.y - Place().y) >= kSameHeight) co_await JumpInto(area);
  if (!point.TargetArea) co_return;
  UpdateCurrentArea(area);
  // Setting the area raises an event whose listener may stop the walk; the changed count then
  // keeps this routine from moving on.
  if (point.UseTargetPosition && walk == Walk()) co_await WalkAlong(point.ClampedTargetPosition);
}

Routine HamsterNavigationController::JumpInto(engine::Ref<Area> area) {
  co_await Seconds(_waitBeforeJump);
  co_await WaitForJump();  // of the way that was broken off
  if (!area) co_return;
  float spread = _minDistanceToJump / 2;
  auto jump = std::make_shared<INavigatorAgent::JumpParameters>();
  jump->TargetArea = area;
  jump->CurrentArea = CurrentArea();
  jump->Callback = [self = engine::Ref(this)](const INavigatorAgent::JumpParameters& now) {
    // From half way on it is drawn in the order of the area it lands in; the current area changes
    // only after the landing.
    if (self && now.Sequence.ElapsedFraction() >= 0.5f) self->ApplySorting(now.TargetArea);
  };
  JumpToPosition(area->GetNearestPositionTo(Place(), {spread, spread}), jump);
  co_await WaitForJump();
  co_await Seconds(_waitAfterJump);
}

float HamsterNavigationController::Step(float targetX) {
  Vec3 place = Owner()->Position();
  float way = targetX - place.x;
  if (way == 0) return 0;
  _navigatorAgent->SetDirection(way > 0 ? 1 : -1);
  // The step never passes the target: 2.5 units a second over 0.02 seconds make 0.05, but with
  // 0.03 left it is 0.03 and the result is 0.
  float step = std::min(MovementSpeed() * engine::Time::Delta(), std::abs(way));
  Owner()->SetPosition(place + Vec3(way > 0 ? step : -step, 0));
  return std::abs(way) - step;
}

// Standing a little outside is part of reaching an area.
bool HamsterNavigationController::HasLeftFloor(int direction) const {
  Area* area = CurrentArea();
  if (!area) return false;
  // The sign makes only the side walked towards count: in an area 4 wide around 0, x = -2.2 with
  // direction -1 gives 2.2, which is over 2 + 0.1, so the floor has ended.
  float beyond = (Place().x - area->Center()->Position().x) * static_cast<float>(direction);
  return beyond > area->Size().x / 2 + _minDistanceToJump;
}

Routine HamsterNavigationController::WalkAlong(Vec2 position) {
  if (!HasVisuals()) co_await WaitForVisuals();
  const float way = position.x - Place().x;
  if (std::abs(way) <= _minDistanceToJump) co_return;
  engine::Ref<HamsterAnimator> animator;
  while (true) {
    // A look replaced on the way takes its animator with it, so the new one has to be told to
    // walk.
    if (!animator) {
      if (!HasVisuals()) co_await WaitForVisuals();
      animator = _navigatorAgent->Animator();
      animator->AnimateWalk();
    }
    if (Step(position.x) <= _minDistanceToJump) break;
    if (HasLeftFloor(way > 0 ? 1 : -1)) {
      JumpToPosition(position);
      co_await WaitForJump();
      break;
    }
    co_await NextFrame();
  }
  if (animator) animator->StopWalk();
}

Routine HamsterNavigationController::WalkThroughDoor(engine::Ref<Area> door, Vec2 position) {
  _navigatorAgent->Animator()->AnimateWalk();
  while (std::abs(position.x - Place().x) > kDoorReach) {
    // With the default of 0.1 the door opens from 0.2 away, before the hamster vanishes at 0.1.
    if (door && std::abs(position.x - Place().x) <= 2 * _minDistanceToJump) OpenDoor(door);
    if (!HasVisuals()) co_await WaitForVisuals();
    Step(position.x);
    co_await NextFrame();
  }
  if (DoorController* look = door ? door->Door() : nullptr) look->Close();
  if (HasVisuals()) _navigatorAgent->Animator()->StopWalk();
  _isHidden = true;
  Owner()->SetPosition(kOutOfSight);
  co_await Seconds(kBehindDoor);
}

// The memory of the door lasts until the hamster stands before it.
Routine HamsterNavigationController::LeaveDoor(engine::Ref<Area> door) {
  const uint32_t walk = Walk();
  // Set before the wait, so that a stop during it puts the hamster at this door and not at the one
  // it went in by.
  _fromDoor = door;
  if (door) {
    UpdateCurrentArea(door);
    if (walk != Walk()) co_return;
    OpenDoor(door);
  }
  co_await Seconds(kComeOutTime);
  if (door) Owner()->SetPosition(Vec3(door->Owner()->Position().XY()));
  _fromDoor = nullptr;
  _isHidden = false;
}

void HamsterNavigationController::JumpToPosition(Vec2 position, INavigatorAgent::Jump jump) {
  Vec2 from = Place();
  Owner()->SetPosition(Vec3(position));
  if (!HasVisuals()) return;
  if (position.x != from.x) _navigatorAgent->SetDirection(position.x > from.x ? 1 : -1);
  // One that is in the air lands on the new place.
  if (_navigatorAgent->IsJumping()) return;
  // The object is already at the goal; the drawn hamster is set back to the start so that the jump
  // has a way to cover.
  _navigatorAgent->VisualContainer()->SetPosition(Vec3(from));
  _navigatorAgent->JumpVisualToPivot(std::move(jump));
}

}  // namespace sim
