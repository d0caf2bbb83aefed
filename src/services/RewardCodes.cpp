/*
 * Looks a typed code up in a list from the assets and answers at once, before Redeem returns.
 */
#include "services/RewardCodes.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "engine/platform/Utf8.h"

namespace services {

ENGINE_TYPE(RewardBundle) {
  type.Field("reward_type", &RewardBundle::reward_type);
  type.Field("quantity", &RewardBundle::quantity);
}
ENGINE_TYPE(RewardCode) {
  ENGINE_FIELDS(code, reply, bundles);
}
ENGINE_TYPE(RewardCodeList) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(codes);
}

void RewardCodes::Redeem(const std::string& code, const Answer& answer) const {
  auto* known = engine::Assets::Load<RewardCodeList>("services/RewardCodes");
  std::string wanted = engine::ToLower(code);
  if (known) {
    for (const RewardCode& each : known->codes) {
      // The first match wins. The pointer leads into the loaded list, not to a copy. Without a
      // list every code is a wrong one.
      if (engine::ToLower(each.code) == wanted) return answer(&each);
    }
  }
  answer(nullptr);
}

}  // namespace services
