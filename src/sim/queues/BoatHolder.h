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

// A pooled boat. Its look, with the seats, is loaded anew for each trip.
class BoatHolder : public engine::Component {
 public:
  void Initialize(inn::FurnitureData* boat);
  // False when the boat's look could not be loaded, too.
  bool HasFreeSeat() const;
  void AddPassenger(GuestHolder* guest);
  void DisembarkPassenger(DockController* dock);
  bool IsDisembarkCompleted() const;
  // Nobody is aboard and nobody landed from it.
  bool IsEmpty() const;
  // Sails there, then returns to the pool.
  void Leave(float x, float y);

  BoatNavigatorController* Navigator() const { return _navigator; }

  void OnVisualsLoaded();

  void OnCreate() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(BoatHolder);
  void OnLeft();

  engine::Ref<BoatNavigatorController> _navigator;
  engine::Ref<VisualContainer> _visualContainer;
  float _duration = 3;
  engine::Curve _leaveCurve = engine::Curve::Of(engine::Ease::InOutSine);
  engine::Ref<BoatController> _currentBoatController;
};

}  // namespace sim
