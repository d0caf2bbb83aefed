/*
 * Declares the item for one day, which holds no day or claim state of its own: the caller passes
 * it in.
 */
#pragma once

#include "engine/core/SceneObject.h"

namespace engine {
class Label;
class RectTransform;
}  // namespace engine
namespace inn {
class RewardData;
}

namespace screens {

class RewardableView;

// One day of the week of daily rewards.
class DailyRewardItemView : public engine::Component {
 public:
  // The day is printed as given, so it has to count from one already.
  void SetRewardInfo(int day, bool claimed, const inn::RewardData& reward);
  void SetClaimed(bool claimed);
  void SetAsToday(bool isToday);

 private:
  ENGINE_DESCRIBED(DailyRewardItemView);
  engine::Ref<engine::RectTransform> _container;
  engine::Ref<RewardableView> _rewardableView;
  engine::Ref<engine::SceneObject> _todayTitle, _todayParticles;
  engine::Ref<engine::Label> _txtDay;
  engine::Ref<engine::SceneObject> _checkMark, _rewardContainer;
  // Widths of the container on other days and on today.
  float _defaultWidth = 0, _selectedWidth = 0;
};

}  // namespace screens
