#pragma once

#include <string>
#include <vector>

#include "monetisation/codes/HttpPasswordRequest.h"

namespace framework {
class LocalizedTextComponent;
}

namespace monetisation {

class PasswordsControllerBase : public HttpPasswordRequest {
 public:
  virtual void OnRewardSuccess(const CodeRequest& request, const RewardResponse& reward) = 0;
  virtual void OnRewardFail(const CodeRequest& request) = 0;
  // The code is wrong.
  virtual void OnRewardFailed(const std::string& data) = 0;
  // Whether this device knows the code itself. Capitals count.
  virtual bool IsCheat(const std::string& code) const;

 protected:
  std::vector<std::string> cheats;

 private:
  ENGINE_DESCRIBED(PasswordsControllerBase);
};

// The screen on which a player types a code. A game derives from it and pays.
//
// Each code pays once on a device. It is marked as used in the frame that pays, so the two reach
// the disk together. Keep the screen in the scene: an answer may come after it was closed.
class PasswordController : public PasswordsControllerBase {
 public:
  static bool IsValidEmail(const std::string& email);

  void SendReward();
  void OnRewardSuccess(const CodeRequest& request, const RewardResponse& reward) override;
  void OnRewardFail(const CodeRequest& request) override;
  void OnRewardFailed(const std::string& data) override;
  void OnAnswered() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

 protected:
  virtual void CheckExistingRewardBundlesAndDo(const RewardResponse& reward);
  virtual void CheckLocalCheats(const std::string& code, const std::string& parameter);
  virtual void GimmeAllCheat() {}
  virtual void GiveGems(const RewardResponseData& bundle) {}
  virtual void GiveCoins(const RewardResponseData& bundle) {}

 private:
  ENGINE_DESCRIBED(PasswordController);
  void Show(const std::string& outcome);

  // Local codes.
  std::string gimmeAllCode, pointersCode, touchesCode;
  std::string adFragment;  // any that contains it shows an advertisement

  engine::Ref<framework::LocalizedTextComponent> _message;
  std::string _invitation;  // what the message says at first, a text key as the next two
  std::string _waiting, _noAnswer;
  std::string _outcome;   // stands in the field until the player touches that
  std::string _lastPaid;  // since the last press
  double _busyUntil = 0;
};

}  // namespace monetisation
