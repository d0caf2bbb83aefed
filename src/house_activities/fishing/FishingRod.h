#pragma once

#include "engine/core/Component.h"
#include "house_activities/fishing/FishingSlot.h"

namespace engine {
class Animator;
class LineRenderer;
}  // namespace engine
namespace sim {
class NormalGuestHolder;
class VisualContainer;
}  // namespace sim

namespace house_activities {

// Draws the line from the rod to the lure.
class FishingRodController : public engine::Component {
 public:
  // Switching off hides the fish too.
  void Show(bool shown);

  void OnLateFrame() override;

 private:
  ENGINE_DESCRIBED(FishingRodController);
  engine::Ref<engine::LineRenderer> _lineRenderer;
  engine::Ref<engine::SceneObject> _idleStart, _lureLineEnd, _lureContainer, _fishContainer;
};

// A seat at the pond: the guest who fishes there, the rod and the catch. Its animator plays the
// fishing, and its events move the seat's slot on.
class FishingRodInstance : public engine::Component {
 public:
  void AttachGuest(sim::NormalGuestHolder* guest);
  // The guest has its catch and may go.
  bool FishingFinished() const { return _fishingFinished; }

  // Called by the animation.
  void FishingAnimationFinished();
  void OnFishCaptured();
  void OnRevealCompleted();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(FishingRodInstance);
  engine::Routine WaitForManager();
  void OnStatusChanged(FishingSlot* slot);
  void RevealReward();
  void PutRodAway();
  void Puff(engine::SceneObject* place);

  int _slotIndex = 0;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<FishingRodController> _rod;
  engine::Ref<engine::SceneObject> _pivotPoint;
  engine::Ref<sim::VisualContainer> _fishVisualContainer;
  engine::Ref<engine::SceneObject> _puff;
  engine::Ref<engine::SceneObject> _surprisedParticle;

  engine::Ref<sim::NormalGuestHolder> _currentGuest;
  engine::Ref<FishingSlot> _currentSlot;
  engine::Vec3 _formerPlace;
  bool _fishingFinished = false;
};

}  // namespace house_activities
