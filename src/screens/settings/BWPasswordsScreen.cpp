#include "screens/settings/BWPasswordsScreen.h"

#include "engine/app/Platform.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/InputField.h"
#include "framework/texts/Localization.h"
#include "inn/economy/RewardsManager.h"

namespace screens {

using inn::CurrencyType;
using inn::RewardsManager;

ENGINE_TYPE(BWPasswordsScreen) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_inputField);
  ENGINE_METHODS(SendReward);
}

namespace {
constexpr double kSecondsBetweenPresses = 0.5;
constexpr const char* kUsedKey = "CodesUsed";  // each followed by ","
}  // namespace

void BWPasswordsScreen::SendReward() {
  double now = engine::Time::SinceStartup();
  if (_lastPress >= 0 && now - _lastPress < kSecondsBetweenPresses) return;
  _lastPress = now;
  std::string code = engine::ToLower(_inputField->Text());
  if (code.empty()) return;
  engine::State<services::RewardCodes>().Redeem(
      code, [self = engine::Ref(this), code](const services::RewardCode* reward) {
        if (self) self->OnAnswer(code, reward);
      });
}

void BWPasswordsScreen::OnAnswer(const std::string& code, const services::RewardCode* reward) {
  if (!reward) return _inputField->SetText("WRONG CODE!");
  engine::Preferences& stored = engine::Platform::Current().preferences;
  std::string used = stored.GetText(kUsedKey);
  if (("," + used).find("," + code + ",") != std::string::npos) return _inputField->SetText("u.u");
  stored.SetText(kUsedKey, used + code + ",");
  _inputField->SetText(framework::Localization::Get(reward->reply));
  CheckExistingRewardBundlesAndDo(*reward);
}

void BWPasswordsScreen::CheckExistingRewardBundlesAndDo(const services::RewardCode& reward) {
  for (const services::RewardBundle& bundle : reward.bundles) {
    if (bundle.quantity <= 0) continue;
    if (bundle.reward_type == "GEMS") GiveGems(bundle);
    if (bundle.reward_type == "COINS") GiveCoins(bundle);
  }
}

void BWPasswordsScreen::GiveGems(const services::RewardBundle& bundle) {
  RewardsManager::Instance()->ClaimReward(bundle.quantity, CurrencyType::HardCurrency,
                                          Owner()->Position().XY());
}

void BWPasswordsScreen::GiveCoins(const services::RewardBundle& bundle) {
  RewardsManager::Instance()->ClaimReward(bundle.quantity, CurrencyType::SoftCurrency,
                                          Owner()->Position().XY());
}

}  // namespace screens
