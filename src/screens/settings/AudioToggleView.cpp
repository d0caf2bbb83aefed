/*
 * Ties a toggle to the volume and the stored choice of one audio channel. OnStart brings the
 * stored choice to the toggle; each later change sets the volume and writes the choice back.
 */
#include "screens/settings/AudioToggleView.h"

#include "engine/app/Platform.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace screens {

ENGINE_TYPE(AudioToggleView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_toggle, _audioChannel, _fadeTime, _offValue, _maxValue);
}

void AudioToggleView::OnStart() {
  engine::Preferences& stored = engine::Platform::Current().preferences;
  std::string key = engine::EnumName(_audioChannel);
  if (!stored.Has(key)) stored.SetFloat(key, 1);
  _toggle->StatusChanged.Add(this, &AudioToggleView::OnStatusChanged);
  // The handler is added first because this call can notify: a fresh toggle is off, so a stored 1
  // reaches OnStatusChanged, while a stored 0 is no change.
  _toggle->TurnOn(stored.GetFloat(key) == 1, true);
}

void AudioToggleView::OnStatusChanged(bool on) {
  if (auto* audio = framework::Tovra::AudioManager()) {
    audio->SetVolumeLevelForTrack(_audioChannel, static_cast<float>(on ? _maxValue : _offValue),
                                  _fadeTime);
  }
  engine::Platform::Current().preferences.SetFloat(engine::EnumName(_audioChannel), on);
}

}  // namespace screens
