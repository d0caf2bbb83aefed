/*
 * Pays the gems of a code as hard currency and its coins as soft currency. Both overrides take the
 * quantity from the bundle and pass RewardsManager this object's position along with it.
 */
#include "screens/settings/BWPasswordsScreen.h"

#include "inn/economy/RewardsManager.h"

namespace screens {

using inn::CurrencyType;
using inn::RewardsManager;

ENGINE_TYPE(BWPasswordsScreen) {
  type.Base<monetisation::PasswordController>();
}

void BWPasswordsScreen::GiveGems(const monetisation::RewardResponseData& bundle) {
  RewardsManager::Instance()->ClaimReward(bundle.quantity, CurrencyType::HardCurrency,
                                          Owner()->Position().XY());
}

void BWPasswordsScreen::GiveCoins(const monetisation::RewardResponseData& bundle) {
  RewardsManager::Instance()->ClaimReward(bundle.quantity, CurrencyType::SoftCurrency,
                                          Owner()->Position().XY());
}

}  // namespace screens
