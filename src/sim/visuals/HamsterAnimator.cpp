#include "sim/visuals/HamsterAnimator.h"

#include "engine/world/SpriteRenderer.h"
#include "toolkit/SequenceRunner.h"

namespace sim {

using engine::Ease;
using engine::LoopType;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

ENGINE_TYPE(HamsterAnimator) {
  type.Base<engine::Component>();
  type.Field("JumpFinished", &HamsterAnimator::JumpFinished);
  type.Field("_idleState", &HamsterAnimator::_idleState);
  type.Field("_hiState", &HamsterAnimator::_hiState);
  type.Field("_happyState", &HamsterAnimator::_happyState);
  type.Field("_sleepingState", &HamsterAnimator::_sleepingState);
  type.Field("_runningState", &HamsterAnimator::_runningState);
  type.Field("_scaredState", &HamsterAnimator::_scaredState);
  type.Field("_fishingState", &HamsterAnimator::_fishingState);
  type.Field("_holdFoodState", &HamsterAnimator::_holdFoodState);
  type.Field("_eatingLoopState", &HamsterAnimator::_eatingLoopState);
  type.Field("_visualContainer", &HamsterAnimator::_visualContainer);
  type.Field("_upsetIndicator", &HamsterAnimator::_upsetIndicator);
  type.Field("_spriteRenderer", &HamsterAnimator::_spriteRenderer);
  type.Field("_bounceCurve", &HamsterAnimator::_bounceCurve);
  type.Field("_jumpPower", &HamsterAnimator::_jumpPower);
  type.Field("_jumpDuration", &HamsterAnimator::_jumpDuration);
  type.Field("_bounceDuration", &HamsterAnimator::_bounceDuration);
  type.Field("_bounceOffset", &HamsterAnimator::_bounceOffset);
  type.Field("_walkRotationDuration", &HamsterAnimator::_walkRotationDuration);
  type.Field("_walkBounceDuration", &HamsterAnimator::_walkBounceDuration);
  type.Field("_squashMultiplier", &HamsterAnimator::_squashMultiplier);
  type.Field("_stretchMultiplier", &HamsterAnimator::_stretchMultiplier);
  type.Field("_walkScaleMultiplier", &HamsterAnimator::_walkScaleMultiplier);
  type.Method("TransitionToHi", &HamsterAnimator::TransitionToHi);
  type.Method("TransitionToHappy", &HamsterAnimator::TransitionToHappy);
  type.Method("TransitionToSleep", &HamsterAnimator::TransitionToSleep);
  type.Method("TransitionToHoldFood", &HamsterAnimator::TransitionToHoldFood);
  type.Method("TransitionToRunning", &HamsterAnimator::TransitionToRunning);
  type.Method("TransitionToFishing", &HamsterAnimator::TransitionToFishing);
  type.Method("TransitionToEating", &HamsterAnimator::TransitionToEating);
  type.Method("StopEatingLoop", &HamsterAnimator::StopEatingLoop);
  type.Method("SetUpset", &HamsterAnimator::SetUpset);
  type.Method("SetDirection", &HamsterAnimator::SetDirection);
}

namespace {

constexpr float kSway = 5;  // degrees to each side

}  // namespace

void HamsterAnimator::OnCreate() {
  _initialMainScale = Owner()->LocalScale();
  _initialVisualScale = _visualContainer->LocalScale();
  for (const State& state : {_hiState, _happyState, _sleepingState, _runningState, _scaredState,
                             _fishingState, _holdFoodState, _eatingLoopState}) {
    if (state) state->SequenceStopped.Add(this, &HamsterAnimator::OnSequenceStopped);
  }
}

void HamsterAnimator::OnEnable() {
  Play(_idleState);
}

// Nothing of a jump may outlive the visit that it belongs to.
void HamsterAnimator::OnDisable() {
  StopWalk();
  Tween::KillAll(_visualContainer);
  _visualContainer->SetLocalScale(_initialVisualScale);
  if (_isJumping) _visualContainer->SetLocalPosition({});
  _isJumping = false;
}

void HamsterAnimator::Play(const State& state) {
  if (!state) return;
  State previous = _current;
  _current = nullptr;
  if (previous) previous->StopSequence();
  _current = state;
  state->RunSequence();
}

void HamsterAnimator::Stop(const State& state) {
  if (state) state->StopSequence();
}

// The movement that ended was the current one, unless another has just replaced it.
void HamsterAnimator::OnSequenceStopped() {
  if (_current && _current->CurrentState() == toolkit::SequenceRunner::PlayState::Stopped) {
    Play(_idleState);
  }
}

void HamsterAnimator::SetUpset(bool shown) {
  if (_upsetIndicator) _upsetIndicator->SetActive(shown);
  Play(_scaredState);
}

void HamsterAnimator::SetDirection(int direction) {
  Vec3 scale = _initialMainScale * Vec3(direction < 0 ? -1.0f : 1.0f, 1, 1);
  if (!(scale == Owner()->LocalScale())) Owner()->SetLocalScale(scale);
}

Vec3 HamsterAnimator::Scaled(Vec2 factor) const {
  return _initialVisualScale * Vec3(factor, 1);
}

void HamsterAnimator::AnimateWalk() {
  StopWalk();
  _visualContainer->SetLocalEulerAngles({0, 0, -kSway});
  _walkRotationTween = Tween::RotateBy(_visualContainer, {0, 0, 2 * kSway}, _walkRotationDuration)
                           .SetEase(Ease::InOutSine)
                           .SetLoops(-1, LoopType::Yoyo);
  _walkSquashTween =
      Tween::Scale(_visualContainer, Scaled(_walkScaleMultiplier), _walkBounceDuration)
          .SetEase(Ease::InOutSine)
          .SetLoops(-1, LoopType::Yoyo);
}

void HamsterAnimator::StopWalk() {
  if (!_walkRotationTween.IsAlive()) return;
  _walkRotationTween.Kill();
  _walkSquashTween.Kill();
  _visualContainer->SetLocalRotation({});
  _visualContainer->SetLocalScale(_initialVisualScale);
}

void HamsterAnimator::JumpVisualToPivot(INavigatorAgent::Jump jump) {
  if (_isJumping) return;
  StopWalk();
  _isJumping = true;
  if (!StartRoutine(JumpCoroutine(std::move(jump))).IsRunning()) _isJumping = false;
}

engine::Routine HamsterAnimator::JumpCoroutine(INavigatorAgent::Jump jump) {
  Tween arc = Tween::LocalJump(_visualContainer, {}, _jumpPower, 1, _jumpDuration);
  if (jump) {
    jump->Sequence = arc;
    arc.OnUpdate(this, [jump] {
      if (jump->Callback) jump->Callback(*jump);
    });
  }
  Tween stretch = Tween::Scale(_visualContainer, Scaled(_stretchMultiplier), _jumpDuration / 2)
                      .SetEase(Ease::InOutSine)
                      .SetLoops(2, LoopType::Yoyo);
  co_await engine::Seconds(_jumpDuration + _bounceOffset);
  stretch.Kill();
  SquashAnimation();
}

void HamsterAnimator::SquashAnimation(std::function<void()> finished) {
  _visualContainer->SetLocalScale(_initialVisualScale);
  Tween::Scale(_visualContainer, Scaled(_squashMultiplier), _bounceDuration)
      .SetEase(_bounceCurve)
      .SetLoops(2, LoopType::Yoyo)
      .OnComplete(this, [this, finished = std::move(finished)] {
        _isJumping = false;
        if (finished) finished();
        JumpFinished.Invoke();
      });
}

}  // namespace sim
