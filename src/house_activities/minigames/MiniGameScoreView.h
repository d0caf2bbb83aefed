#pragma once

#include "engine/core/Component.h"
#include "inn/economy/IAdButton.h"
#include "inn/economy/RewardData.h"

namespace engine {
class Label;
}
namespace toolkit {
class UIScreen;
}

namespace house_activities {

class MiniGameData;
class MiniGameRunner;

// What was won, to be taken once: as it is, or doubled for an ad.
class MiniGameScoreView : public engine::Component {
 public:
  void Open(MiniGameRunner* runner);
  void OnClaimClicked();
  // Leaves the mini-game without the reward.
  void OnCloseClicked();

  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(MiniGameScoreView);
  engine::Ref<inn::IAdButton> _adButton;
  engine::Ref<engine::SceneObject> _softCurrencyReward, _hardCurrencyReward;
  engine::Ref<engine::Label> _txtSoftCurrency, _txtHardCurrency;
  engine::Ref<toolkit::UIScreen> _screen;
  engine::Ref<MiniGameData> _game;
};

}  // namespace house_activities
