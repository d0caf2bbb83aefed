#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace sim {
class HamsterController;
}

namespace house_activities {

// Whistles and runs on the spot as long as a tap is wanted.
class AerobicsCoachHolder : public engine::Component {
 public:
  void OnTargetHovered();
  void OnTargetReleased();

 private:
  ENGINE_DESCRIBED(AerobicsCoachHolder);
  engine::Ref<sim::HamsterController> _controller;
  bool _isWhistling = false;
};

// Shows the first time of a play when to tap.
class AerobicsFirstTapIndicator : public engine::Component {
 public:
  void OnHover();
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(AerobicsFirstTapIndicator);
  engine::Ref<engine::SceneObject> _tapIndicator;
  bool _isFirstTap = true;
};

// The class, which hops at each hit.
class AerobicsGuestsController : public engine::Component {
 public:
  engine::BoundEvent<> Accerted;
  void OnAccert();

 private:
  ENGINE_DESCRIBED(AerobicsGuestsController);
  std::vector<engine::Ref<sim::HamsterController>> _guests;
};

}  // namespace house_activities
