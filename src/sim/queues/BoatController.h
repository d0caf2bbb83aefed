#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace sim {

class DockController;
class GuestHolder;
class NavigationControllerBase;

// The seats of a boat's visual. Each trip has a visual of its own.
class BoatController : public engine::Component {
 public:
  // Takes the first free seat; without one the guest stays where it is.
  void AddPassenger(GuestHolder* guest);
  bool HasFreeSeat() const;
  // Everybody up to the first free seat jumps to the dock and joins the reception's queue.
  void DisembarkPassenger(DockController* dock);
  // All those have got there. A boat that brought nobody never finishes.
  bool IsDisembarkCompleted() const;
  // Nobody is aboard and nobody landed from it.
  bool IsEmpty() const;

  void OnPassengerLanded(NavigationControllerBase* navigator);

 private:
  ENGINE_DESCRIBED(BoatController);
  engine::Routine DetachCoroutine(engine::Ref<engine::SceneObject> guest);

  std::vector<engine::Ref<engine::SceneObject>> _slots;
  int _passengersWaiting = 0;
  int _disembarkedPassengers = 0;
};

}  // namespace sim
