#pragma once

#include "house_activities/minigames/MiniGameTargetCounter.h"

namespace engine {
class RectTransform;
class Slider;
}  // namespace engine

namespace house_activities {

// Marks on the time bar; the last one is the reward.
class AerobicsTargetCounter : public MiniGameTargetCounter {
 public:
  void OnTargetCountUpdated(int achieved, int target) override;

 private:
  ENGINE_DESCRIBED(AerobicsTargetCounter);
  engine::Ref<engine::RectTransform> _rectContainer;
  engine::Ref<engine::Sprite> _softCurrencyRewardSprite, _hardCurrencyCheckSprite,
      _hardCurrencyUncheckedSprite, _hardCurrencyRewardSprite;
};

// Shows over and over how to tap on the mark.
class AerobicsDescriptionView : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(AerobicsDescriptionView);
  engine::Routine Demonstrate();

  engine::Ref<engine::Slider> _slider;
  engine::Ref<engine::Picture> _buttonIndicator;
  engine::Ref<engine::Sprite> _releasedSprite, _pressedSprite;
  engine::Ref<engine::SceneObject> _tapIndicator;
};

}  // namespace house_activities
