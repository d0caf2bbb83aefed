#pragma once

#include "toolkit/tweens/TweenUtilities.h"

namespace toolkit {

// Plays an object's tweens now and then, for icons and characters that are never quite still.
class RandomJumpTween : public engine::Component {
 public:
  void OnEnable() override { StartRoutine(Jump()); }

 private:
  ENGINE_DESCRIBED(RandomJumpTween);
  engine::Routine Jump();

  float _minDelay = 3, _maxDelay = 20;
  engine::Ref<TweenUtilities> _jumpTweener;
};

}  // namespace toolkit
