/*
 * Asks the platform's mixer to go over to the snapshot of the given name, taking the duration set
 * on this component.
 */
#include "toolkit/AudioMixerController.h"

#include "engine/app/Platform.h"

namespace toolkit {

void AudioMixerController::TransitionToSnapshot(const std::string& name) {
  engine::Platform::Current().mixer.TransitionTo(name, _transitionDuration);
}

ENGINE_TYPE(AudioMixerController) {
  type.Base<engine::Component>();
  type.Field("_transitionDuration", &AudioMixerController::_transitionDuration);
  type.Method("TransitionToSnapshot", &AudioMixerController::TransitionToSnapshot);
}

}  // namespace toolkit
