#pragma once

#include <string>

#include "engine/core/Component.h"

namespace toolkit {

// Moves the mixer to a snapshot, for events bound in authored data.
class AudioMixerController : public engine::Component {
 public:
  // Does nothing for an unknown name.
  void TransitionToSnapshot(const std::string& name);

 private:
  ENGINE_DESCRIBED(AudioMixerController);
  float _transitionDuration = 0;
};

}  // namespace toolkit
