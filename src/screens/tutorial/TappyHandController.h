#pragma once

#include <vector>

#include "toolkit/core/StageSingleton.h"

namespace screens {

// The hand that shows where to tap, or what to drag where. One shows at a time.
class TappyHandController : public toolkit::StageSingleton<TappyHandController> {
 public:
  enum class HandType { Tap, FastTap, Drag };

  // Offsets are in world units. With a second target the hand drags from the first to it.
  struct TappyHandSettings {
    engine::Ref<engine::SceneObject> Target;
    engine::Vec2 Offset;
    float Angle = 0;
    screens::TappyHandController::HandType HandType = HandType::Tap;
    engine::Ref<engine::SceneObject> Target2;
    engine::Vec2 Offset2;
    float Wait = 0.01f;
  };

  void ShowTappyHand(const TappyHandSettings& settings);
  void HideTappyHand();
  // None while no hand shows.
  engine::SceneObject* PointedAt() const { return _target; }
  // Where it drags that.
  engine::SceneObject* PointedTo() const { return _target ? _target2.Get() : nullptr; }

 protected:
  void InitializeSingleton() override { SetAsPersistentSingleton(); }

 private:
  ENGINE_DESCRIBED(TappyHandController);
  engine::Routine Animate(TappyHandSettings settings);
  engine::Vec3 PlaceOf(const engine::SceneObject* target, engine::Vec2 offset) const;

  std::vector<engine::Ref<engine::SceneObject>> _hands;  // by type
  engine::Ref<engine::SceneObject> _currentHand;
  engine::Ref<engine::SceneObject> _target, _target2;
};

}  // namespace screens
