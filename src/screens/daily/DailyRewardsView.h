#pragma once

#include "engine/core/SceneObject.h"
#include "inn/economy/AdType.h"
#include "inn/economy/IAdButton.h"
#include "inn/messages/ViewMessages.h"

namespace inn {
class DailyRewardsManager;
}

namespace screens {

class DailyRewardItemView;

// The screen of the daily rewards. Opens by itself while today's waits.
class DailyRewardsView : public engine::Component {
 public:
  // Today's reward is about to be offered at the start of the game: what else opens by itself
  // waits.
  static bool IsDue();

  void OnClaimClicked();
  void CloseScreen();

  void OnStart() override;
  void OnFocus(bool focused) override;

 private:
  ENGINE_DESCRIBED(DailyRewardsView);
  engine::Routine Begin();
  engine::Routine WatchDay();
  static bool CanGreet();
  void OpenIfDue();
  void OnOpenRequested(toolkit::IEventPublisher*, const inn::OpenDailyRewardsRequested&) { Open(); }
  void Open();
  void LoadWeek();
  void Claim(int multiplier);

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<inn::IAdButton> _adButton;
  engine::Ref<inn::DailyRewardsManager> _dailyRewards;
  inn::AdType _adType = inn::AdType::DailyRewardBonus;
  std::vector<engine::Ref<DailyRewardItemView>> _items;
  engine::Ref<engine::SceneObject> _claimButton, _duplicateButton, _okButton;
  engine::Ref<engine::SceneObject> _layout;
  bool _startLoaded = false;
};

// Bind a button to `OnOpenDailyRewardsClicked`.
class OpenDailyRewardsShortcut : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnOpenDailyRewardsClicked();
};

}  // namespace screens
