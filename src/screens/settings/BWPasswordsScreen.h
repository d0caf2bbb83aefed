#pragma once

#include "online/codes/PasswordController.h"

namespace screens {

// Pays the codes that players type in the settings.
class BWPasswordsScreen final : public online::PasswordController {
 protected:
  void GiveGems(const online::RewardResponseData& bundle) override;
  void GiveCoins(const online::RewardResponseData& bundle) override;
};

}  // namespace screens
