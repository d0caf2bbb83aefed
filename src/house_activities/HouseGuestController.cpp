/*
 * Runs the house hamster, whose state lies in the drag and fall flags, the current item and the
 * house state. A routine looks once a second whether it has rested and then picks a random act; a
 * tap does the same unless an item is near. Arrivals and stops reported by the navigation restart
 * the rest. A drag breaks off a walk, moves the object directly and ends in a fall to an area
 * below. OnStart fetches the zone controller, which walking and falling need.
 */
#include "house_activities/HouseGuestController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "house_activities/grid/GridBuildBridge.h"
#include "house_activities/interactions/GridItemInteractionController.h"
#include "inn/HotelController.h"
#include "sim/guests/ZoneController.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "sim/visuals/HamsterController.h"

namespace house_activities {

using engine::PointerEvent;
using engine::Random;
using engine::Time;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;
using inn::HotelController;

ENGINE_TYPE(HouseGuestController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(FallFinished, SpeakTriggered, _houseZone, _controller, _floatingOffset,
                _minTimeToDoSomething, _maxTimeToDoSomething, _interactWithNearInteractiblesOnTap,
                _interactionOrigin, _nearInteractionRadius, _minTimeToSpeakAgain);
}

namespace {

constexpr float kTurnChance = 0.5f;  // otherwise it uses an item or walks, each as likely
constexpr float kWalkChance = 0.25f;
constexpr float kFallSeconds = 0.15f;  // for each unit of its way
constexpr float kLongestFall = 1.5f;
constexpr int kOrderInHand = 60;  // before the beams between the floors

// Only the first finger moves it.
bool IsFirstFinger(const PointerEvent& event) {
  return event.finger <= 0;
}

Vec2 InWorld(Vec2 finger) {
  return engine::Camera::Main()->ScreenToPlane(finger).XY();
}

// Null while there is no bridge or drawer, so callers have to test it before they look for items.
const GridShapeBuilder* Layout() {
  GridBuildBridge* bridge = GridBuildBridge::Instance();
  return bridge && bridge->Drawer() ? bridge->Drawer()->Builder() : nullptr;
}

}  // namespace

sim::HamsterNavigationController* HouseGuestController::Navigation() const {
  return _controller->Navigation();
}

void HouseGuestController::OnStart() {
  toolkit::EventBus::Instance().SubscribeListener(this,
                                                  &HouseGuestController::OnGridEditStateChanged);
  // A walk that is broken off counts like an arrival: both restart the rest and draw its length
  // anew.
  Navigation()->TargetPointReached.Add(this, &HouseGuestController::OnPointReached);
  Navigation()->MovementStopped.Add(this, &HouseGuestController::OnPointReached);
  // Has to be set before the next line, which asks it for an area to stand in.
  _houseZoneController = HotelController::Instance()->GetZoneController(_houseZone);
  MoveToRandomPosition();
  StartRoutine(Tick());
}

// A fall that is broken off here would never end.
void HouseGuestController::OnDisable() {
  _isFalling = false;
  _isDragging = false;
}

bool HouseGuestController::IsHouseShown() const {
  // The test comes first because Instance() is dereferenced right after it.
  return HotelController::IsInstanceAvailable() &&
         HotelController::Instance()->CurrentZone() == _houseZone.Get();
}

bool HouseGuestController::IsBusy() const {
  if (_isDragging || _isFalling || _gridStatus != HouseState::Idle) return true;
  InteractionStatus status =
      _currentInteractible ? _currentInteractible->Status() : InteractionStatus::Idle;
  // Using an item is not busy, so Tick can end a long use. Reaching counts only while the hamster
  // moves; otherwise a way that was broken off would block Tick for good.
  return status == InteractionStatus::Leaving ||
         (status == InteractionStatus::Reaching && Navigation()->IsMoving());
}

engine::Routine HouseGuestController::Tick() {
  while (true) {
    // The wait is 0 until the first arrival or stop, so the rest counts as over from the start.
    // Later, a stop at second 100 with a drawn wait of 20 allows the next act from second 120, at
    // the next look of this routine.
    bool hasRested = Time::SinceStartup() - _lastTimeMoved >= _nextInteractionIn;
    if (IsHouseShown() && hasRested && !IsBusy()) DoSomethingRandom();
    co_await engine::Seconds(1);
  }
}

void HouseGuestController::OnPointReached(sim::NavigationControllerBase*) {
  _lastTimeMoved = Time::SinceStartup();
  _nextInteractionIn = Random::Range(_minTimeToDoSomething, _maxTimeToDoSomething);
}

void HouseGuestController::StopInteraction() {
  // Call it only with an item set, as its status is read at once. An item that is idle or already
  // being left needs no stop; it is only let go.
  InteractionStatus status = _currentInteractible->Status();
  if (status == InteractionStatus::Reaching || status == InteractionStatus::Interacting) {
    _currentInteractible->StopInteraction();
  }
  _currentInteractible = nullptr;
}

void HouseGuestController::DoSomethingRandom() {
  // An item that it has left, or only walked to, is none that it uses.
  if (_currentInteractible && _currentInteractible->Status() == InteractionStatus::Idle) {
    _currentInteractible = nullptr;
  }
  // What goes on is ended first, and that is the whole act; only a hamster without item or walk
  // draws. A draw of 0.7 turns it, 0.4 sends it to an item and 0.1 lets it walk. With no item in
  // the layout, 0.4 makes it walk too.
  if (_currentInteractible) {
    StopInteraction();
  } else if (Navigation()->IsMoving()) {
    Navigation()->StopMovement();
  } else if (float draw = Random::Value(); draw >= kTurnChance) {
    _controller->FlipDirection();
  } else if (const GridShapeBuilder* layout = Layout();
             draw > kWalkChance && layout && layout->GetInteractiblesCount() > 0) {
    _currentInteractible = layout->GetRandomInteractible();
    _currentInteractible->Interact(this);
  } else {
    WalkToRandomPosition();
  }
  Speak();
  // Turning on the spot is no arrival, so the rest has to restart here as well, or Tick would act
  // again at its next look. The length of the wait stays the one last drawn.
  _lastTimeMoved = Time::SinceStartup();
}

void HouseGuestController::WalkToRandomPosition() {
  // The same area is the goal and the source of the spot, so the two cannot disagree.
  sim::Area* area = _houseZoneController->GetRandomWalkableArea();
  Navigation()->StopMovement();
  Navigation()->MoveToPoint(area, true, area->GetDispersedPosition());
}

void HouseGuestController::MoveToRandomPosition() {
  sim::Area* area = _houseZoneController->GetRandomWalkableArea();
  // The hamster is placed, not walked, so the navigation has to be told where it now stands.
  Navigation()->UpdateCurrentArea(area);
  Owner()->SetPosition(Vec3(area->GetDispersedPosition()));
}

bool HouseGuestController::InteractWithNearestInteractible() {
  const GridShapeBuilder* layout = Layout();
  // While it has an item this gives false, and OnPointerClick goes on to DoSomethingRandom, which
  // makes the hamster leave that item.
  if (!_interactWithNearInteractiblesOnTap || _currentInteractible || !layout) return false;
  Vec3 origin = (_interactionOrigin ? _interactionOrigin.Get() : Owner())->Position();
  _currentInteractible = layout->GetNearestInteractible(origin, _nearInteractionRadius);
  if (!_currentInteractible) return false;
  _currentInteractible->Interact(this);
  Speak();
  return true;
}

void HouseGuestController::Speak() {
  double now = Time::SinceStartup();
  // Quick taps within the interval speak once. A refused call leaves the time alone, so it does
  // not prolong the wait.
  if (now - _lastTimeSpoke < _minTimeToSpeakAgain || !IsHouseShown()) return;
  SpeakTriggered.Invoke();
  _lastTimeSpoke = now;
}

void HouseGuestController::OnPointerClick(PointerEvent& event) {
  if (!IsFirstFinger(event) || _isFalling) return;
  _controller->Animator()->TransitionToHi();
  // A click during a drag still gets the greeting, but starts no act that would compete with the
  // finger.
  if (_isDragging) return;
  if (!InteractWithNearestInteractible()) DoSomethingRandom();
}

void HouseGuestController::OnPotentialDrag(PointerEvent& event) {
  if (!IsFirstFinger(event) || _isFalling) return;
  // Stops it at the touch already, so it does not walk away from under the finger before the drag
  // begins.
  if (Navigation()->IsMoving()) Navigation()->StopMovement();
}

void HouseGuestController::OnBeginDrag(PointerEvent& event) {
  if (!IsFirstFinger(event) || _isFalling) return;
  // It won't get there any more.
  if (_currentInteractible && _currentInteractible->Status() == InteractionStatus::Reaching) {
    _currentInteractible->Abandon();
    _currentInteractible = nullptr;
  }
  // Since it was touched it may have landed, or set out.
  if (Navigation()->IsMoving()) Navigation()->StopMovement();
  // Keeps the grip where the finger went down: pressed at x 3.2 with the hamster at 3, the offset
  // is 0.2. A finger at 5.2 then puts it at 5, plus the floating offset. The press position is
  // used because the finger may have moved on by now.
  _dragOffset = InWorld(event.pressPosition) - Owner()->Position().XY();
  _isDragging = true;
  if (const sim::Area* area = Navigation()->CurrentArea()) {
    _controller->SetSorting(area->Layer(), kOrderInHand);
  }
  DragGuest(event);
}

void HouseGuestController::OnDrag(PointerEvent& event) {
  if (IsFirstFinger(event) && _isDragging) DragGuest(event);
}

void HouseGuestController::OnEndDrag(PointerEvent& event) {
  if (!IsFirstFinger(event) || !_isDragging) return;
  DragGuest(event);
  // The fall is marked before the drag is cleared, so IsBusy stays true from one to the other.
  FallToNeareastArea(Owner()->Position().XY());
  _isDragging = false;
}

void HouseGuestController::DragGuest(const PointerEvent& event) {
  Vec2 before = Owner()->Position().XY();
  Vec2 now = InWorld(event.position) - _dragOffset + _floatingOffset;
  Owner()->SetPosition(Vec3(now));
  // A purely vertical move keeps the direction it faces.
  if (now.x != before.x) _controller->SetDirection(now.x > before.x ? 1 : -1);
}

void HouseGuestController::FallToNeareastArea(Vec2 position) {
  // Stays set until the squash after the landing is over; until then clicks and new drags are
  // ignored.
  _isFalling = true;
  sim::Area* area = _houseZoneController->GetNearestAreaBelow(Vec3(position));
  Navigation()->UpdateCurrentArea(area);
  Vec2 target = area->GetNearestPositionTo(position);
  // The cap shortens the time, not the way: 1 unit takes 0.15 seconds, while 4 units count as 1.5
  // and take 0.225.
  float way = std::min(engine::Distance(Owner()->Position().XY(), target), kLongestFall);
  // A second fall can start during the first, when an item is taken away; two tweens must not move
  // the same object.
  Tween::KillAll(Owner());
  Tween::Move(Owner(), Vec3(target), way * kFallSeconds)
      .SetEase(engine::Ease::InExpo)
      .OnComplete(this, [this] {
        // The hamster may be gone before the squash ends, so the callback holds a reference that
        // it can test instead of a bare pointer.
        _controller->Animator()->SquashAnimation([pet = engine::Ref(this)] {
          if (!pet) return;
          pet->_isFalling = false;
          pet->FallFinished.Invoke();
        });
      });
}

void HouseGuestController::OnItemTakenAway(const GridItemInteractionController* item,
                                           bool wasUsed) {
  const auto& areas = item->Areas();
  // The projection turns each reference into a plain pointer, to compare it with the area the
  // hamster stands in.
  bool isOnIt = std::ranges::find(areas, Navigation()->CurrentArea(),
                                  &engine::Ref<sim::Area>::Get) != areas.end();
  // One tie is enough to go on: it used the item, stands on it, or has it as its current one.
  if (!wasUsed && !isOnIt && _currentInteractible.Get() != item) return;
  _currentInteractible = nullptr;
  // A carried hamster needs no fall now; OnEndDrag looks for the area below once it is let go.
  if (_isDragging) return;
  Navigation()->StopMovement();
  _controller->Animator()->TransitionToHi();
  FallToNeareastArea(Owner()->Position().XY());
}

void HouseGuestController::OnGridEditStateChanged(toolkit::IEventPublisher*,
                                                  const GridEvents::HouseStateChanged& message) {
  _gridStatus = message.State;
  // Only editing ends the use of an item. Taking photos keeps it, though IsBusy holds off random
  // acts in both states.
  if (_gridStatus == HouseState::Editing && _currentInteractible) StopInteraction();
}

}  // namespace house_activities
