/*
 * Turns the value of a slider into a decibel level for one mixer track and shows on an icon
 * whether it is on. At start the stored value is put on the slider; from then on each change runs
 * through OnSlideValueChange to the audio manager, while storing waits for OnPointerUp.
 */
#include "toolkit/audio/AudioSliderControl.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace toolkit {

ENGINE_TYPE(AudioSliderControl) {
  type.Field("useOptimizedVolume", &AudioSliderControl::_useOptimizedVolume);
  ENGINE_FIELDS(_audioChannel);
  type.Field("statusImage", &AudioSliderControl::_statusImage);
  type.Field("onSprite", &AudioSliderControl::_onSprite);
  type.Field("offSprite", &AudioSliderControl::_offSprite);
  type.Field("overrideColors", &AudioSliderControl::_overrideColors);
  type.Field("onColor", &AudioSliderControl::_onColor);
  type.Field("offColor", &AudioSliderControl::_offColor);
  type.Field("offValue", &AudioSliderControl::_offValue);
  type.Field("minValue", &AudioSliderControl::_minValue);
  type.Field("maxValue", &AudioSliderControl::_maxValue);
}

void AudioSliderControl::OnStart() {
  _slider = Get<engine::Slider>();
  if (!_slider) {
    engine::Log::Error("{} has no slider", Name());
    return;
  }
  _slider->onChanged.Add(this, &AudioSliderControl::OnSlideValueChange);
  engine::Preferences& stored = engine::Platform::Current().preferences;
  // The enum's name is the preference key, the same one that
  // ToolAudioManager::GetVolumeLevelForTrack reads.
  std::string key = engine::EnumName(_audioChannel);
  if (stored.Has(key)) {
    _slider->SetValue(stored.GetFloat(key, 1));
  } else {
    _slider->SetValue(1);
    stored.SetFloat(key, _slider->Value());
    engine::Log::Info("The value: {}", engine::ToText(_slider->Value()));
    // Called directly, so the mixer gets the first level whether or not SetValue raised a change.
    OnSlideValueChange(_slider->Value());
  }
  UpdateStatusIcon();
}

void AudioSliderControl::OnSlideValueChange(float value) {
  // Squaring makes the level drop faster towards the low end. With the default range of -70 to 0,
  // a value of 0.5 gives 0.25 and so -52.5 decibels; without squaring it gives -35.
  float share = _useOptimizedVolume ? std::min(value * value, 1.0f) : std::clamp(value, 0.0f, 1.0f);
  float decibels =
      share * static_cast<float>(_maxValue - _minValue) + static_cast<float>(_minValue);
  // Exactly zero has its own level, which may lie below _minValue.
  if (_useOptimizedVolume && value == 0) decibels = static_cast<float>(_offValue);
  if (auto* audio = framework::Tovra::AudioManager()) {
    audio->SetVolumeLevelForTrack(_audioChannel, decibels, 0);
  }
  UpdateStatusIcon();
}

void AudioSliderControl::OnPointerUp(engine::PointerEvent&) {
  if (!_slider) return;
  engine::Platform::Current().preferences.SetFloat(engine::EnumName(_audioChannel),
                                                   _slider->Value());
}

void AudioSliderControl::UpdateStatusIcon() {
  if (!_slider || !_statusImage || !_onSprite || !_offSprite) return;
  bool isOn = _slider->Value() != 0;
  _statusImage->sprite = isOn ? _onSprite : _offSprite;
  if (_overrideColors) _statusImage->color = isOn ? _onColor : _offColor;
}

}  // namespace toolkit
