/*
 * Waits a random time between the two delays, then plays the tweens of `_jumpTweener`, again and
 * again while its routine runs.
 */
#include "toolkit/tweens/RandomJumpTween.h"

#include "engine/core/Random.h"

namespace toolkit {

engine::Routine RandomJumpTween::Jump() {
  while (true) {
    co_await engine::Seconds(static_cast<double>(engine::Random::Range(_minDelay, _maxDelay)));
    if (_jumpTweener) _jumpTweener->TweenAll();
  }
}

ENGINE_TYPE(RandomJumpTween) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_minDelay, _maxDelay, _jumpTweener);
}

}  // namespace toolkit
