/*
 * Connects to the offerwall service shortly after the start and turns its events into log lines, a
 * stored balance and two events of its own. Opening the wall takes two steps: ShowOfferwall only
 * requests the content, and OnRequestSucceeded shows it once the service reports some for the
 * placement. The minor check guards both connecting and showing.
 */
#include "monetisation/TapJoyOfferwall.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/save/KeysFile.h"
#include "framework/tools/Tovra.h"
#include "monetisation/ToolAdsManager.h"
#include "services/CCPA.h"
#include "services/OfferwallService.h"

namespace monetisation {

using engine::Log::Info;
using services::CCPA;
using services::OfferwallService;

ENGINE_TYPE(TapJoyOfferwall) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(ShowOfferwall) {
  type.Base<engine::Component>();
  ENGINE_METHODS(Show);
}

namespace {

constexpr const char* kPlacement = "offerwall_unit";
constexpr double kConnectAfter = 3;

OfferwallService& Service() {
  return engine::State<OfferwallService>();
}

}  // namespace

void TapJoyOfferwall::OnCreate() {
  engine::GameRun::Current().scenes.Persist(Owner());
}

// The listeners are in place before Connect starts, so no answer to it can be missed. For a minor
// they are added too, but no connection is begun.
void TapJoyOfferwall::OnStart() {
  OfferwallService& service = Service();
  service.onConnected.Add(this, &TapJoyOfferwall::OnConnected);
  service.onConnectFailed.Add(this, &TapJoyOfferwall::OnConnectFailed);
  service.onRequestSucceeded.Add(this, &TapJoyOfferwall::OnRequestSucceeded);
  service.onRequestFailed.Add(this, &TapJoyOfferwall::OnRequestFailed);
  service.onBalance.Add(this, &TapJoyOfferwall::OnBalance);
  service.onEarned.Add(this, &TapJoyOfferwall::OnEarned);
  if (!CCPA::isMinor()) StartRoutine(Connect());
}

// Offers may be finished outside the game, so coming back asks for the balance again.
void TapJoyOfferwall::OnFocus(bool focused) {
  if (focused && Service().IsConnected()) Service().RequestBalance();
}

engine::Routine TapJoyOfferwall::Connect() {
  co_await engine::Seconds(kConnectAfter);
  // A service that is connected by now needs only the tags; otherwise OnConnected sets them when
  // the connection stands.
  if (Service().IsConnected()) {
    SetTags();
  } else {
    Service().Connect(DazozEvuvazade::KeysFile::Tapjoy);
  }
}

void TapJoyOfferwall::SetTags() {
  auto& tags = Service().userTags;
  // The opposite tag goes first, so the two never stand side by side, even when the player's
  // status has changed since the last call.
  tags.erase(CCPA::isMinor() ? "Adult" : "Minor");
  tags.insert(CCPA::isMinor() ? "Minor" : "Adult");
}

void TapJoyOfferwall::ShowOfferwall() {
  if (CCPA::isMinor()) return;
  // The placement is created once and then reused. A failed creation isn't remembered, so the next
  // call tries again.
  if (_hasPlacement) {
    Info("OPEN OFFERWALL 1");
  } else if (Service().CreatePlacement(kPlacement)) {
    _hasPlacement = true;
    Info("OPEN OFFERWALL 2");
  } else {
    Info("CANT CONNECT TO OFFERWALL");
    return;
  }
  Service().RequestContent(kPlacement);
}

void TapJoyOfferwall::OnConnected() {
  Info("Connect Success");
  Service().RequestBalance();
  SetTags();
}

void TapJoyOfferwall::OnConnectFailed(std::string error) {
  Info("Connect Failure: {}", error);
}

void TapJoyOfferwall::OnRequestSucceeded(std::string placement, bool hasContent) {
  if (!hasContent) return Info("No content available for {}", placement);
  Info("Content available for {}", placement);
  if (placement != kPlacement) return;
  // Listeners hear of the opening just before the content is shown.
  onOfferwallLoadedS.Invoke();
  Service().ShowContent(placement);
}

void TapJoyOfferwall::OnRequestFailed(std::string placement, std::string error) {
  Info("Request for {} failed: {}", placement, error);
  // A failure is announced by the same event as an opening, so whoever waits for the wall isn't
  // left waiting.
  if (placement == kPlacement) onOfferwallLoadedS.Invoke();
}

void TapJoyOfferwall::OnBalance(std::string currency, int balance) {
  Info("{}: {}", currency, balance);
  // Overwrites the stored balance and pays nothing out; credits travel through OnEarned.
  engine::Platform::Current().preferences.SetInt("currentEarnedCurrencyBalance", balance);
}

void TapJoyOfferwall::OnEarned(std::string currency, int amount) {
  Info("{}: {} earned", currency, amount);
  onOfferwallCreditAvaible.Invoke(amount);
}

void ShowOfferwall::Show() {
  // Goes through the ads tool rather than to the offerwall itself, and does nothing while there is
  // no such tool.
  if (auto* ads = framework::Tovra::Ads()) ads->ShowOfferwall();
}

}  // namespace monetisation
