/*
 * Sets off a tween again and again, with a newly drawn delay before each round. The tweener is
 * checked after the wait, since it may have gone in the meantime.
 */
#include "toolkit/RandomJumpTween.h"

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
  type.Field("_minDelay", &RandomJumpTween::_minDelay);
  type.Field("_maxDelay", &RandomJumpTween::_maxDelay);
  type.Field("_jumpTweener", &RandomJumpTween::_jumpTweener);
}

}  // namespace toolkit
