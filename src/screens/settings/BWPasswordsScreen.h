#pragma once

#include "monetisation/codes/PasswordController.h"

namespace screens {

// Pays the codes that players type in the settings.
class BWPasswordsScreen final : public monetisation::PasswordController {
 protected:
  void GiveGems(const monetisation::RewardResponseData& bundle) override;
  void GiveCoins(const monetisation::RewardResponseData& bundle) override;
};

}  // namespace screens
