#pragma once

#include "engine/core/Component.h"
#include "sim/visitors/SpecialGuestHolder.h"
#include "toolkit/core/EventBus.h"

namespace sim {

// What a kind of visitor does while it is there. Its routines end with the visit.
class SpecialGuestActions : public engine::Component, public toolkit::IEventPublisher {
 public:
  void PreInitialize(SpecialGuestHolder* holder);
  // After it was thrown out and has gone.
  virtual void OnRepelled() {}

 protected:
  // A visit begins.
  virtual void Initialize() = 0;
  virtual void OnHitReceived() {}

  SpecialGuestHolder* Holder() const { return _holder; }
  engine::Vec2 Place() const { return Owner()->Position().XY(); }
  // Sets off as soon as the visitor's look is there; what it was doing before ends.
  engine::Routine WalkTo(engine::Ref<Area> area, engine::Vec2 place);
  // The same, without waiting for the arrival.
  engine::Routine SetOff(engine::Ref<Area> area, engine::Vec2 place);
  bool IsWalking() const { return _isWalking; }
  // Somewhere in the hallway before the rooms.
  engine::Routine WalkAbout();
  // To the place where the inn's visitors wait for the player.
  engine::Routine WalkToRooms();
  void GoHome();

 private:
  void OnPlaceReached(NavigationControllerBase* navigator);

  engine::Ref<SpecialGuestHolder> _holder;
  bool _isWalking = false;
};

}  // namespace sim
