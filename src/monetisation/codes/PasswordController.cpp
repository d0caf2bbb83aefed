/*
 * Carries a typed code from the field to its outcome. SendReward either settles a code listed in
 * `cheats` on the device or hands the text to OnButtonClick, and the answer comes back through the
 * shared events to OnRewardSuccess or OnRewardFail. Typed codes and outcomes stand in the same
 * field, so `_outcome` remembers the text that Show put there. `_busyUntil` holds back further
 * presses for up to two seconds, and the stored list of used codes keeps a repeated answer from
 * paying again.
 */
#include "monetisation/codes/PasswordController.h"

#include <algorithm>
#include <boost/regex.hpp>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "framework/save/KeysFile.h"
#include "framework/texts/LocalizedText.h"
#include "framework/tools/Tovra.h"
#include "monetisation/ToolAdsManager.h"
#include "online/TNAnalyticsAdapter.h"
#include "toolkit/debug/PointerInput.h"

namespace monetisation {

ENGINE_TYPE(PasswordsControllerBase) {
  type.Base<HttpPasswordRequest>();
  ENGINE_FIELDS(cheats);
}
ENGINE_TYPE(PasswordController) {
  type.Base<PasswordsControllerBase>();
  ENGINE_FIELDS(gimmeAllCode, pointersCode, touchesCode, adFragment, _message, _waiting, _noAnswer);
}

namespace {

constexpr double kBetweenPresses = 0.5;
constexpr double kLongestWait = 2;
constexpr const char* kUsed = "CodesUsed";  // each followed by ","
constexpr int kYoungest = 1, kOldest = 65;

struct Presses {
  double last = -1;
};

void TogglePointers(bool onlyPointers) {
  auto* overlay = toolkit::PointerInput::Instance();
  toolkit::PointerInput::SetActive(!overlay || !overlay->Owner()->IsActive(), onlyPointers);
}

}  // namespace

bool PasswordsControllerBase::IsCheat(const std::string& code) const {
  return std::ranges::find(cheats, code) != cheats.end();
}

bool PasswordController::IsValidEmail(const std::string& email) {
  // Compiled once, at the first call. Boost is needed for the lookbehind, which std::regex doesn't
  // have.
  static const boost::regex kAddress(
      R"re(^(?!\.)("([^"\r\\]|\\["\r\\])*"|([-a-z0-9!#$%&'*+/=?^_`{|}~]|(?<!\.)\.)*)(?<!\.))re"
      R"re(@[a-z0-9][\w\.-]*[a-z0-9]\.[a-z][a-z\.]*[a-z]$)re",
      boost::regex::icase);
  return boost::regex_match(email, kAddress);
}

void PasswordController::OnCreate() {
  OnSuccessCheat().Add(this, &PasswordController::OnRewardSuccess);
  OnFailCheat().Add(this, &PasswordController::OnRewardFail);
  if (_acceptButton) _acceptButton->onClick.Add(this, &PasswordController::SendReward);
  if (_message) _invitation = _message->Key();
}

void PasswordController::OnEnable() {
  SetinputText("");
  _outcome.clear();
  OnAnswered();
}

void PasswordController::OnFrame() {
  // The outcome stays until the field is focused; if the text was changed by then, the new text is
  // kept.
  if (_outcome.empty() || engine::InputField::Focused() != _inputField) return;
  if (inputText() == _outcome) SetinputText("");
  _outcome.clear();
}

void PasswordController::Show(const std::string& outcome) {
  SetinputText(outcome);
  // Read back from the field, so that later comparisons are with what it really holds.
  _outcome = inputText();
}

void PasswordController::OnAnswered() {
  if (_message) _message->SetKey(_invitation);
}

void PasswordController::SendReward() {
  double now = engine::Time::SinceStartup();
  double& last = engine::State<Presses>().last;
  if (last >= 0 && now - last < kBetweenPresses) return;
  last = now;
  // The half second counts from the last press that got past it. A press at 10.0 is sent and one
  // at 10.3 dropped; one at 10.6 passes that test but ends here, as `_busyUntil` is 12.0.
  if (now < _busyUntil || inputText().empty() || inputText() == _outcome) return;
  _busyUntil = now + kLongestWait;
  _lastPaid.clear();
  CodeRequest typed = Split(inputText());
  if (IsCheat(typed.code)) return CheckLocalCheats(typed.code, typed.parameters);
  if (_message) _message->SetKey(_waiting);
  OnButtonClick();
}

void PasswordController::OnRewardSuccess(const CodeRequest& request, const RewardResponse& reward) {
  // The event is static, so a controller also hears answers to the requests of others. One without
  // a sender passes here, but not in OnRewardFail.
  if (request.sender && request.sender != this) return;
  engine::Preferences& stored = engine::Platform::Current().preferences;
  std::string used = stored.GetText(kUsed);
  // The commas on both sides make it match whole codes: in "abc,def," the code "abc" is found, but
  // "bc" is not.
  if (reward.game != DazozEvuvazade::KeysFile::ProjectName ||
      ("," + used).find("," + request.code + ",") != std::string::npos) {
    // The answer to an earlier press has just paid it.
    if (_lastPaid != request.code) Show("u.u");
    return;
  }
  // Marked before the payout, so whatever that calls already finds the code used.
  stored.SetText(kUsed, used + request.code + ",");
  CheckExistingRewardBundlesAndDo(reward);
  _lastPaid = request.code;
  _busyUntil = 0;
  Show(reward.reply);
}

void PasswordController::OnRewardFail(const CodeRequest& request) {
  if (request.sender != this) return;
  if (request.wasAnswered) return OnRewardFailed(request.code);
  _busyUntil = 0;
  if (_message) _message->SetKey(_noAnswer);  // the code stays, to be tried again
}

void PasswordController::OnRewardFailed(const std::string&) {
  _busyUntil = 0;
  Show("WRONG CODE!");
}

void PasswordController::CheckExistingRewardBundlesAndDo(const RewardResponse& reward) {
  for (const RewardResponseData& bundle : *reward.bundles) {
    std::string kind = engine::ToLower(bundle.reward_type);
    if (kind == "gems") GiveGems(bundle);
    if (kind == "coins") GiveCoins(bundle);
    if (kind == "agegate") {
      // A quantity of 0 is stored as 1, one of 120 as 65.
      engine::Platform::Current().preferences.SetInt(
          "PlayerAge", std::clamp(bundle.quantity, kYoungest, kOldest));
    }
  }
}

void PasswordController::CheckLocalCheats(const std::string& code, const std::string& parameter) {
  engine::Log::Info("CheckLocalCheats");
  online::TNAnalyticsAdapter::SendEvent("Cheater", {{"Code", code}});
  if (code == gimmeAllCode) GimmeAllCheat();
  if (code == pointersCode) TogglePointers(false);
  if (code == touchesCode) TogglePointers(true);
  auto* ads = framework::Tovra::Ads();
  // Every text contains the empty one, so without the test an unset fragment would match each
  // local code.
  if (ads && !adFragment.empty() && code.find(adFragment) != std::string::npos) {
    ads->ShowVideoAd(nullptr, "");
  }
}

}  // namespace monetisation
