#pragma once

#include "engine/ui/Picture.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Slider.h"
#include "toolkit/audio/AudioDatabase.h"
#include "toolkit/audio/AudioManager.h"

namespace toolkit {

// Makes the slider on its object the volume of the music or of the sounds. The level is stored when
// the finger lifts.
class AudioSliderControl final : public engine::Component, public engine::IPointerUp {
 public:
  void OnSlideValueChange(float value);
  void OnPointerUp(engine::PointerEvent&) override;
  void UpdateStatusIcon();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(AudioSliderControl);

  bool _useOptimizedVolume = false;
  ACollectionGroup _audioChannel = ACollectionGroup::MUSIC;
  engine::Ref<engine::Picture> _statusImage;
  engine::Ref<engine::Sprite> _onSprite, _offSprite;
  bool _overrideColors = false;
  engine::Color _onColor{1, 1, 1, 1}, _offColor{1, 1, 1, 1};
  int _offValue = -70, _minValue = -70, _maxValue = 0;  // decibels
  engine::Ref<engine::Slider> _slider;
};

}  // namespace toolkit
