/*
 * Sends a typed promo code to the service and shows the answer in the field. The field's
 * CallPromoCode first sorts out secrets and cheats, which stay out of the request, and leaves the
 * rest to TovraNetActions, which posts it. The reply goes through NetState, which reads it and
 * raises one of two events that the fields listen to. Those events and the sending component lie
 * in one shared State, so an answer reaches each listening field, not just the one that asked.
 */
#include "monetisation/codes/TovraNetInputField.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/InputField.h"
#include "monetisation/cross_promo/TovraCrossActions.h"
#include "online/TNAnalyticsAdapter.h"
#include "online/http/HttpRequestCore.h"
#include "services/CCPA.h"
#include "services/MakersServices.h"

namespace monetisation {

using online::HttpRequestCore;
using online::TNAnalyticsAdapter;

ENGINE_TYPE(RewardBundle) {
  ENGINE_FIELDS(reward_type, quantity);
}
ENGINE_TYPE(Reward) {
  ENGINE_FIELDS(slug, game, token, status, created, reply, bundles);
}
ENGINE_TYPE(TovraNetActions) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(TovraNetInputField) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_inputField, secretKeys, cheats, gameName);
  ENGINE_METHODS(CallPromoCode);
}

namespace {

struct State {
  engine::Event<const Reward&> succeeded;
  engine::Event<const std::string&> failed;
  engine::Ref<TovraNetActions> actions;
};
State& Current() {
  return engine::State<State>();
}

// Seven numbers of four digits. It names the request, not the device.
std::string MakeUuid() {
  std::string uuid;
  // The texts between the numbers make groups of 4, 4, 12 and 8 digits, as in
  // "1111-2222-333344445555-66667777".
  for (const char* after : {"-", "-", "", "", "-", "", ""}) {
    uuid += engine::ToText(engine::Random::Range(1000, 10000)) + after;
  }
  return uuid;
}

}  // namespace

// --- The service ---------------------------------------------------------------------------------

engine::Event<const Reward&>& NetState::SuccesfullPromoEvent() {
  return Current().succeeded;
}
engine::Event<const std::string&>& NetState::FailedPromoEvent() {
  return Current().failed;
}

void NetState::SuccesfullCall(const std::string& response) {
  std::optional<Reward> reward;
  try {
    reward = engine::json::FromFields<Reward>(response);
  } catch (const engine::json::Error&) {
  }
  // An unreadable answer ends as a failed call. The success event is raised outside the try, so an
  // error thrown by a listener isn't taken for a bad answer.
  if (!reward) return FailedCall("The answer can't be read");
  engine::Log::Info("WWW Succes");
  SuccesfullPromoEvent().Invoke(*reward);
}

void NetState::FailedCall(const std::string& error) {
  engine::Log::Info("WWW Error: {0}", error);
  FailedPromoEvent().Invoke(error);
}

std::string NetState::SlugKey(const std::string& s) {
  std::string slug = engine::ToLower(s);
  // Only spaces go; other signs stay, so "Sunny-Burrow 2" becomes "sunny-burrow2".
  std::erase(slug, ' ');
  return slug;
}

TovraNetActions* TovraNetActions::instance() {
  return Current().actions;
}

void TovraNetActions::OnCreate() {
  // A later component doesn't replace the one already registered.
  if (!Current().actions) Current().actions = this;
}

void TovraNetActions::CallPromoCode(const std::string& promoCode) {
  auto* list = TovraCrossActions::instance();
  auto* web = HttpRequestCore::Instance();
  // These refusals raise no event, so the field simply keeps the typed text.
  if (promoCode.empty() || !list || !web || services::CCPA::isMinor()) return;
  std::string game = list->GameName();
  if (game.empty()) return;
  // The callback captures nothing and goes on through static functions, so it doesn't depend on
  // this component when the reply comes.
  web->HTTPPOST(
      engine::State<services::MakersServices>().promoUrl,
      HttpRequestCore::Fields{{"uuid", MakeUuid()}, {"reward", promoCode}, {"gameName", game}},
      [](const engine::HttpReply& reply) {
        if (reply.result == engine::HttpResult::Success) {
          NetState::SuccesfullCall(reply.body);
        } else {
          NetState::FailedCall(reply.error);
        }
      });
}

// --- The field -----------------------------------------------------------------------------------

void TovraNetInputField::OnCreate() {
  // A field set in the scene goes first, then one on the same object. One of them must exist, as
  // the other methods use it untested.
  if (!_inputField) _inputField = Get<engine::InputField>();
  NetState::SuccesfullPromoEvent().Add(this, &TovraNetInputField::OnRewardSuccess);
  NetState::FailedPromoEvent().Add(this, &TovraNetInputField::OnRewardFailed);
}

void TovraNetInputField::OnEnable() {
  _inputField->SetText("");
}

bool TovraNetInputField::IsGameSecret() const {
  std::string typed = engine::ToLower(_inputField->Text());
  // The whole text must match, not a part of it.
  return std::ranges::any_of(
      secretKeys, [&](const std::string& secret) { return engine::ToLower(secret) == typed; });
}

bool TovraNetInputField::IsCheat() const {
  return std::ranges::find(cheats, _inputField->Text()) != cheats.end();
}

void TovraNetInputField::CallPromoCode() {
  const std::string typed = _inputField->Text();
  // Tested first, so without a sender even secrets and cheats do nothing. A text in both lists
  // counts as a secret, which is only reported and stays in the field.
  if (!TovraNetActions::instance()) return;
  if (IsGameSecret()) return TNAnalyticsAdapter::SendEvent("Secret:_" + typed);
  if (IsCheat()) {
    TNAnalyticsAdapter::SendEvent("Cheater", {{"Code", typed}});
    return _inputField->SetText("Cheater cheater!");
  }
  TovraNetActions::instance()->CallPromoCode(typed);
}

void TovraNetInputField::OnRewardSuccess(const Reward& reward) {
  engine::Log::Info("Reward: {}", reward.game);
  // A readable answer may still belong to another game's code; its reply is then not shown.
  _inputField->SetText(reward.game == gameName ? reward.reply : "Wrong game!");
}

void TovraNetInputField::OnRewardFailed(const std::string&) {
  // The player sees the same for a lost connection and an unreadable answer; the reason is only in
  // the log.
  _inputField->SetText("u.u");
}

}  // namespace monetisation
