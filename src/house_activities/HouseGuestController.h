#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/ui/PointerEvent.h"
#include "house_activities/grid/GridEvents.h"
#include "inn/catalog/ZoneData.h"

namespace sim {
class HamsterController;
class HamsterNavigationController;
class NavigationControllerBase;
class ZoneController;
}  // namespace sim

namespace house_activities {

// The hamster that lives in the house. It strolls about and uses what stands there; the player may
// tap it, and carry it to another place.
class HouseGuestController : public engine::Component,
                             public engine::IPointerClick,
                             public engine::IPotentialDrag,
                             public engine::IBeginDrag,
                             public engine::IDrag,
                             public engine::IEndDrag {
 public:
  engine::BoundEvent<> FallFinished, SpeakTriggered;

  sim::HamsterController* Controller() const { return _controller; }
  sim::HamsterNavigationController* Navigation() const;
  GridItemInteractionController* CurrentInteractible() const { return _currentInteractible; }

  void DoSomethingRandom();
  void WalkToRandomPosition();
  void MoveToRandomPosition();
  // False when there is nothing to use here.
  bool InteractWithNearestInteractible();
  void Speak();
  void FallToNeareastArea(engine::Vec2 position);
  // `wasUsed`: it was on it, or on the way there or back.
  void OnItemTakenAway(const GridItemInteractionController* item, bool wasUsed);

  void OnPointerClick(engine::PointerEvent& event) override;
  void OnPotentialDrag(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

  void OnStart() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(HouseGuestController);
  engine::Routine Tick();
  bool IsHouseShown() const;
  bool IsBusy() const;
  void DragGuest(const engine::PointerEvent& event);
  void StopInteraction();
  void OnPointReached(sim::NavigationControllerBase* navigation);
  void OnGridEditStateChanged(toolkit::IEventPublisher*,
                              const GridEvents::HouseStateChanged& message);

  engine::Ref<inn::ZoneData> _houseZone;
  engine::Ref<sim::HamsterController> _controller;
  engine::Vec2 _floatingOffset{1, 1};
  float _minTimeToDoSomething = 15;
  float _maxTimeToDoSomething = 50;
  bool _interactWithNearInteractiblesOnTap = true;
  engine::Ref<engine::SceneObject> _interactionOrigin;
  float _nearInteractionRadius = 0.5f;
  float _minTimeToSpeakAgain = 0.25f;

  engine::Ref<sim::ZoneController> _houseZoneController;
  bool _isDragging = false;
  engine::Vec2 _dragOffset;
  bool _isFalling = false;
  engine::Ref<GridItemInteractionController> _currentInteractible;
  HouseState _gridStatus = HouseState::Idle;
  // Real time since the start of the game.
  double _lastTimeMoved = 0;
  float _nextInteractionIn = 0;
  double _lastTimeSpoke = 0;
};

}  // namespace house_activities
