/*
 * Shows the progress to the next level as text, slider and level number, and bounces its target
 * when the progress grows. The first update sets the slider directly and later ones slide it;
 * OnDisable makes the next update a first one again.
 */
#include "screens/hud/CurrentProgressionView.h"

#include "engine/platform/TextForm.h"

namespace screens {

ENGINE_TYPE(CurrentProgressionView) {
  type.Base<ProgressionView>();
  ENGINE_FIELDS(_txtProgression, _txtLevel, _progressSlider, _bounceTarget);
  ENGINE_METHODS(Bounce);
}

void CurrentProgressionView::OnProgressionUpdated(inn::ProgressionData& progression) {
  double progress = progression.CurrentProgress();
  double next = progression.GetNextLevelTarget();
  double current = progression.GetCurrentLevelTarget();
  if (_txtProgression) {
    _txtProgression->SetText(engine::PlainNumber(progress) + "/" + engine::PlainNumber(next));
  }
  if (_progressSlider) {
    // An unfinished slide would keep pulling the slider to its old value.
    _slide.Kill();
    // With targets 100 and 300, a progress of 150 gives 0.25. A next target that is not above the
    // current one gives 1 and avoids dividing by zero.
    double fraction = next > current ? (progress - current) / (next - current) : 1;
    if (_firstUpdate) {
      _progressSlider->SetValue(static_cast<float>(fraction));
    } else {
      _slide = engine::Tween::Slide(_progressSlider, static_cast<float>(fraction), 0.1f)
                   .SetEase(engine::Ease::InOutSine);
    }
  }
  _firstUpdate = false;
  if (_txtLevel) _txtLevel->SetText(engine::ToText(progression.CurrentLevel() + 1));
  // Compared with the highest progress so far, which outlasts a disable, so merely coming back
  // causes no bounce.
  if (progress > _currentValue) {
    Bounce();
    _currentValue = progress;
  }
}

void CurrentProgressionView::Bounce() {
  if (_bounceTarget) _bounceTarget->TweenAll();
}

}  // namespace screens
