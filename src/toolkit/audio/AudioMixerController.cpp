/*
 * Asks the platform's mixer to move to the named snapshot over the authored duration, and
 * registers that call for use by name.
 */
#include "toolkit/audio/AudioMixerController.h"

#include "engine/app/Platform.h"

namespace toolkit {

void AudioMixerController::TransitionToSnapshot(const std::string& name) {
  engine::Platform::Current().mixer.TransitionTo(name, _transitionDuration);
}

ENGINE_TYPE(AudioMixerController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_transitionDuration);
  ENGINE_METHODS(TransitionToSnapshot);
}

}  // namespace toolkit
