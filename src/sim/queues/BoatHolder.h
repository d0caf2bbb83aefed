#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/motion/Curve.h"

namespace inn {
class FurnitureData;
}

namespace sim {

class BoatController;
class BoatNavigatorController;
class DockController;
class GuestHolder;
class VisualContainer;

// A pooled boat. Its picture and seats are loaded anew for each trip.
class BoatHolder : public engine::Component {
 public:
  void Initialize(inn::FurnitureData* boat);
  // At once, or when the seats are there.
  void AddPassenger(GuestHolder* guest);
  void DisembarkPassenger(DockController* dock);
  bool IsDisembarkCompleted() const;
  // Sails there, then returns to the pool.
  void Leave(float x, float y);

  BoatNavigatorController* Navigator() const { return _navigator; }
  bool HasPassengers() const;
  // Its picture could not be loaded: nobody will ever land from it.
  bool IsLost() const;
  // The guest that got no seat because of that; it is the caller's from now on.
  GuestHolder* TakeStrandedPassenger();

  void OnVisualsLoaded();

  void OnCreate() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(BoatHolder);
  engine::Routine SeatCoroutine();
  void OnLeft();

  engine::Ref<BoatNavigatorController> _navigator;
  engine::Ref<VisualContainer> _visualContainer;
  float _duration = 3;
  engine::Curve _leaveCurve;
  engine::Ref<BoatController> _currentBoatController;
  engine::Ref<GuestHolder> _waitingPassenger;
};

}  // namespace sim
