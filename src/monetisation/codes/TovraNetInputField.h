#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {
class InputField;
}

// The older codes. They pay nothing: the service's answer is only shown.
namespace monetisation {

struct RewardBundle {
  std::string reward_type;  // "GEMS" or "COINS"
  int quantity = 0;
};
struct Reward {
  std::string slug, game, token, status, created;
  std::string reply;
  std::vector<RewardBundle> bundles;
};

struct NetState {
  static engine::Event<const Reward&>& SuccesfullPromoEvent();
  static engine::Event<const std::string&>& FailedPromoEvent();
  static void SuccesfullCall(const std::string& response);
  static void FailedCall(const std::string& error);
  // "Sunny Burrow" becomes "sunnyburrow".
  static std::string SlugKey(const std::string& s);
};

// Sends them.
class TovraNetActions final : public engine::Component {
 public:
  // The first one made.
  static TovraNetActions* instance();
  void CallPromoCode(const std::string& promoCode);
  void OnCreate() override;
};

// Where they are typed; bind a button to `CallPromoCode`.
class TovraNetInputField final : public engine::Component {
 public:
  bool IsGameSecret() const;
  bool IsCheat() const;
  void CallPromoCode();

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(TovraNetInputField);
  void OnRewardSuccess(const Reward& reward);
  void OnRewardFailed(const std::string& data);

  engine::Ref<engine::InputField> _inputField;
  std::vector<std::string> secretKeys;  // in letters of any size
  std::vector<std::string> cheats;      // letter for letter
  std::string gameName;                 // whose codes are right here
};

}  // namespace monetisation
