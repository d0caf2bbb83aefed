#pragma once

#include "screens/settings/BWToggle.h"
#include "toolkit/audio/AudioDatabase.h"

namespace screens {

// Switches the music or the sounds. The choice is stored as 1 or 0 under the channel's name, where
// the audio manager finds it at the next start.
class AudioToggleView : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(AudioToggleView);
  void OnStatusChanged(bool on);

  engine::Ref<BWToggle> _toggle;
  toolkit::ACollectionGroup _audioChannel = toolkit::ACollectionGroup::MUSIC;
  float _fadeTime = 0;
  int _offValue = -70;  // decibels
  int _maxValue = 0;
};

}  // namespace screens
