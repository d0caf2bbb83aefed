#pragma once

#include <functional>

#include "engine/core/Asset.h"

namespace services {

struct RewardBundle {
  std::string reward_type;  // "GEMS", "COINS"...
  int quantity = 0;
};

struct RewardCode {
  std::string code;
  std::string reply;  // a text key
  std::vector<RewardBundle> bundles;
};

// The codes that the stand-in knows: services/RewardCodes.
class RewardCodeList : public engine::DataAsset {
 public:
  std::vector<RewardCode> codes;
};

// Tells what a typed code is worth; `State<RewardCodes>()`.
class RewardCodes {
 public:
  // None for a wrong one. Letters may be large or small.
  using Answer = std::function<void(const RewardCode*)>;
  void Redeem(const std::string& code, const Answer& answer) const;
};

}  // namespace services
