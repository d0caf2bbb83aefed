/*
 * Mirrors the runner's target count in a row of pictures, on each change or when Refresh asks for
 * it.
 */
#include "house_activities/minigames/MiniGameTargetCounter.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "house_activities/minigames/MiniGameRunner.h"

namespace house_activities {

ENGINE_TYPE(MiniGameTargetCounter) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_targets, _checkSprite, _uncheckedSprite, _animateOnSuccess);
}

void MiniGameTargetCounter::Initialize(MiniGameRunner* runner) {
  _runner = runner;
  _runner->TargetCountChanged.Add(this, &MiniGameTargetCounter::OnTargetCountUpdated);
}

void MiniGameTargetCounter::OnTargetCountUpdated(int achieved, int target) {
  if (_animateOnSuccess) {
    // Ends a punch that is still running, so that quick successes don't add up their scales.
    engine::Tween::KillAll(Owner(), true);
    engine::Tween::PunchScale(Owner(), {0.15f, 0.15f, 0.15f}, 0.15f, 0, 1);
  }
  // With four pictures, a target of 3 and 1 achieved, the first is checked, the next two unchecked
  // and the fourth hidden.
  for (int i = 0; i < static_cast<int>(_targets.size()); ++i) {
    engine::Picture& image = *_targets[static_cast<size_t>(i)];
    image.Owner()->SetActive(i < target);
    image.sprite = i < achieved ? _checkSprite : _uncheckedSprite;
  }
}

void MiniGameTargetCounter::Refresh() {
  OnTargetCountUpdated(_runner->Achieved(), _runner->Target());
}

}  // namespace house_activities
