#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "inn/economy/RewardData.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine

namespace screens {

// One thing of a reward: an amount of money, or a character.
class RewardPayoutView : public engine::Component {
 public:
  void SetCurrencyPayout(const inn::RewardData::RewardPayout& payout);
  void SetCharacterReward(const inn::CharacterData& character);

 private:
  ENGINE_DESCRIBED(RewardPayoutView);

  engine::Ref<engine::Picture> _rewardIcon, _soloIcon;
  engine::Ref<engine::Label> _txtAmount;
  std::vector<engine::Ref<engine::Label>> _txtAmountExtras;  // repeat the amount
  std::string _prefix;
};

}  // namespace screens
