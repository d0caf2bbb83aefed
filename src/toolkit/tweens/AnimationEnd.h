#pragma once

#include <vector>

#include "engine/core/SceneObject.h"

namespace toolkit {

// What an animation's last event calls: it remembers the end and switches objects.
class AnimationEnd final : public engine::Component {
 public:
  bool animationEnded = false;

  void AnimationHasEnded();

 private:
  ENGINE_DESCRIBED(AnimationEnd);
  std::vector<engine::Ref<engine::SceneObject>> _turnOnOnEnd, _turnOffOnEnd;
};

}  // namespace toolkit
