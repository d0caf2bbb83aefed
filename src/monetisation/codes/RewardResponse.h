#pragma once

#include <optional>
#include <string>
#include <vector>

namespace monetisation {

struct RewardResponseData {
  std::string reply;
  int quantity = 0;
  std::string reward_type;  // "GEMS", "COINS" or "AGEGATE", in letters of any size
  std::string reward_name;
};

// What the rewards service says of a code.
struct RewardResponse {
  int success = 0;
  std::string reply;  // for the player
  std::string message;
  std::string game;
  std::optional<std::vector<RewardResponseData>> bundles;  // none for a wrong code
};

}  // namespace monetisation
