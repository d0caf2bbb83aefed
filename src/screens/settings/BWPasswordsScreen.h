#pragma once

#include "engine/core/Component.h"
#include "services/RewardCodes.h"

namespace engine {
class InputField;
}

namespace screens {

// Takes a code that the player typed, and pays it once. Bind the button to `SendReward`; the answer
// stands in the field.
class BWPasswordsScreen : public engine::Component {
 public:
  void SendReward();

 private:
  ENGINE_DESCRIBED(BWPasswordsScreen);
  void OnAnswer(const std::string& code, const services::RewardCode* reward);
  void CheckExistingRewardBundlesAndDo(const services::RewardCode& reward);
  void GiveGems(const services::RewardBundle& bundle);
  void GiveCoins(const services::RewardBundle& bundle);

  engine::Ref<engine::InputField> _inputField;
  double _lastPress = -1;
};

}  // namespace screens
