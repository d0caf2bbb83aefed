/*
 * Moves a hamster in two layers: Play swaps picture sequences and falls back to idle when one
 * stops, while tweens sway, stretch and squash _visualContainer. The tweens scale from the size
 * saved in OnCreate, so repeated moves don't add up. A jump runs from JumpVisualToPivot through
 * JumpCoroutine to the end of SquashAnimation, and _isJumping stays set all that time to turn
 * further jumps away.
 */
#include "sim/visuals/HamsterAnimator.h"

#include "engine/world/SpriteRenderer.h"
#include "toolkit/sprites/SequenceRunner.h"

namespace sim {

using engine::Ease;
using engine::LoopType;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

ENGINE_TYPE(HamsterAnimator) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(JumpFinished, _idleState, _hiState, _happyState, _sleepingState, _runningState,
                _scaredState, _fishingState, _holdFoodState, _eatingLoopState, _visualContainer,
                _upsetIndicator, _spriteRenderer, _bounceCurve, _jumpPower, _jumpDuration,
                _bounceDuration, _bounceOffset, _walkRotationDuration, _walkBounceDuration,
                _squashMultiplier, _stretchMultiplier, _walkScaleMultiplier);
  ENGINE_METHODS(TransitionToHi, TransitionToHappy, TransitionToSleep, TransitionToHoldFood,
                 TransitionToRunning, TransitionToFishing, TransitionToEating, StopEatingLoop,
                 SetUpset, SetDirection);
}

namespace {

constexpr float kSway = 5;  // degrees to each side

}  // namespace

void HamsterAnimator::OnCreate() {
  _initialMainScale = Owner()->LocalScale();
  _initialVisualScale = _visualContainer->LocalScale();
  // The idle state is left out, as it is what the others fall back to.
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
  // A jump ends at the local origin, so one that is cut short is put there at once.
  if (_isJumping) _visualContainer->SetLocalPosition({});
  // The squash that normally clears this flag has been killed above.
  _isJumping = false;
}

void HamsterAnimator::Play(const State& state) {
  if (!state) return;
  State previous = _current;
  // Emptied before the stop, so that OnSequenceStopped finds no current state and does not start
  // idle between the two sequences.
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
  // Mirrors through the sign of x and keeps the saved size: (2, 2, 1) with -1 becomes (-2, 2, 1).
  // Direction 0 counts as right.
  Vec3 scale = _initialMainScale * Vec3(direction < 0 ? -1.0f : 1.0f, 1, 1);
  if (!(scale == Owner()->LocalScale())) Owner()->SetLocalScale(scale);
}

Vec3 HamsterAnimator::Scaled(Vec2 factor) const {
  return _initialVisualScale * Vec3(factor, 1);
}

void HamsterAnimator::AnimateWalk() {
  StopWalk();
  // Starts at -5 degrees and turns by +10 and back, which gives a swing from -5 to 5.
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
  // The rotation tween stands for both, since they start and end together. Returning here also
  // leaves the scale alone when no walk is on.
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
  // If the routine did not start, nothing would clear the flag at the end of the jump, and later
  // jumps would be ignored.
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
  // Half the time out and half back: 0.175 + 0.175 seconds fills the default jump of 0.35.
  Tween stretch = Tween::Scale(_visualContainer, Scaled(_stretchMultiplier), _jumpDuration / 2)
                      .SetEase(Ease::InOutSine)
                      .SetLoops(2, LoopType::Yoyo);
  // By default 0.35 + 0.1 = 0.45 seconds, so the squash starts a little after the landing.
  co_await engine::Seconds(_jumpDuration + _bounceOffset);
  stretch.Kill();
  SquashAnimation();
}

void HamsterAnimator::SquashAnimation(std::function<void()> finished) {
  // A squash starts from the saved size, whatever scale the stretch was left at.
  _visualContainer->SetLocalScale(_initialVisualScale);
  Tween::Scale(_visualContainer, Scaled(_squashMultiplier), _bounceDuration)
      .SetEase(_bounceCurve)
      .SetLoops(2, LoopType::Yoyo)
      .OnComplete(this, [this, finished = std::move(finished)] {
        // Cleared before the callbacks, so that either of them may start the next jump.
        _isJumping = false;
        if (finished) finished();
        JumpFinished.Invoke();
      });
}

}  // namespace sim
