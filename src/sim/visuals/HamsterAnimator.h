#pragma once

#include <functional>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"
#include "sim/navigation/INavigatorAgent.h"

namespace engine {
class SpriteRenderer;
}
namespace toolkit {
class SequenceRunner;
}

namespace sim {

// A hamster's movements: picture sequences, of which one plays at a time, and the sway of a walk,
// jumps and squashes, which go on beside them.
class HamsterAnimator : public engine::Component {
 public:
  // At the end of every jump or squash.
  engine::BoundEvent<> JumpFinished;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  void TransitionToHi() { Play(_hiState); }
  void TransitionToHappy() { Play(_happyState); }
  void TransitionToSleep() { Play(_sleepingState); }
  void TransitionToHoldFood() { Play(_holdFoodState); }
  void TransitionToRunning() { Play(_runningState); }
  void TransitionToFishing() { Play(_fishingState); }
  void TransitionToEating() { Play(_eatingLoopState); }
  void StopEatingLoop() { Stop(_eatingLoopState); }
  // Scared in both cases; the flag shows the indicator.
  void SetUpset(bool shown);

  void AnimateWalk();
  void StopWalk();
  // The drawn hamster jumps back onto its object. Ignored during a jump.
  void JumpVisualToPivot(INavigatorAgent::Jump jump = nullptr);
  void SquashAnimation(std::function<void()> finished = {});
  bool IsJumping() const { return _isJumping; }

  // 1 right, -1 left.
  void SetDirection(int direction);
  int CurrentDirection() const { return Owner()->LocalScale().x >= 0 ? 1 : -1; }
  void SetInitialMainScale(engine::Vec3 scale) { _initialMainScale = scale; }

  engine::SceneObject* VisualContainer() const { return _visualContainer; }
  engine::SceneObject* UpsetIndicator() const { return _upsetIndicator; }
  engine::SpriteRenderer* SpriteRenderer() const { return _spriteRenderer; }

 private:
  ENGINE_DESCRIBED(HamsterAnimator);
  using State = engine::Ref<toolkit::SequenceRunner>;

  void Play(const State& state);
  void Stop(const State& state);
  void OnSequenceStopped();
  engine::Routine JumpCoroutine(INavigatorAgent::Jump jump);
  engine::Vec3 Scaled(engine::Vec2 factor) const;

  State _idleState;
  State _hiState, _happyState, _sleepingState, _runningState, _scaredState, _fishingState,
      _holdFoodState, _eatingLoopState;
  engine::Ref<engine::SceneObject> _visualContainer;
  engine::Ref<engine::SceneObject> _upsetIndicator;
  engine::Ref<engine::SpriteRenderer> _spriteRenderer;
  engine::Curve _bounceCurve = engine::Curve::Of(engine::Ease::OutQuad);
  float _jumpPower = 0.5f;
  float _jumpDuration = 0.35f;
  float _bounceDuration = 0.2f;
  float _bounceOffset = 0.1f;
  float _walkRotationDuration = 0.2f;
  float _walkBounceDuration = 0.1f;
  engine::Vec2 _squashMultiplier{1.2f, 0.8f};
  engine::Vec2 _stretchMultiplier{0.8f, 1.2f};
  engine::Vec2 _walkScaleMultiplier{1.03f, 0.97f};

  engine::Vec3 _initialMainScale{1, 1, 1};
  engine::Vec3 _initialVisualScale{1, 1, 1};
  State _current;
  engine::Tween _walkRotationTween, _walkSquashTween;
  bool _isJumping = false;
};

}  // namespace sim
