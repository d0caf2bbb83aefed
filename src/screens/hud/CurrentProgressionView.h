#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "screens/hud/ProgressionView.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

// How far the inn is on its way to the next level. The bar is full at the last one.
class CurrentProgressionView final : public ProgressionView {
 public:
  void Bounce();

  void OnDisable() override { _firstUpdate = true; }

 private:
  ENGINE_DESCRIBED(CurrentProgressionView);
  void OnProgressionUpdated(inn::ProgressionData& progression) override;

  engine::Ref<engine::Label> _txtProgression, _txtLevel;
  engine::Ref<engine::Slider> _progressSlider;
  engine::Ref<toolkit::TweenUtilities> _bounceTarget;
  double _currentValue = 0;  // the most progress seen
  bool _firstUpdate = true;
  engine::Tween _slide;
};

}  // namespace screens
