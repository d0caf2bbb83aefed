/*
 * Plays an offerwall with one daily offer and keeps its state in the preferences: the day of the
 * last visit and the sum earned. `answers` decides which event a request raises, if any.
 * ShowContent puts up the card, whose Take closes it and hands over to TakeOffer, and that raises
 * onEarned.
 */
#include "services/OfferwallService.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"
#include "framework/texts/LocalizedText.h"

namespace services {

ENGINE_TYPE(OfferwallCard) {
  type.Field("offer", &OfferwallCard::_offer);
  type.Field("nothing", &OfferwallCard::_nothing);
  type.Field("message", &OfferwallCard::_message);
  ENGINE_METHODS(Take, Close);
}

namespace {
constexpr const char* kLastVisit = "OfferwallLastVisit";
constexpr const char* kEarnedKey = "OfferwallEarned";
constexpr const char* kCurrency = "Gems";
// The day in UTC, so a new offer comes at midnight UTC and not at the player's own midnight.
std::string Today() {
  return engine::FormatDate(engine::Platform::Current().clock->UtcNow(), "yyyyMMdd");
}
}  // namespace

void OfferwallService::Connect(const std::string&) {
  if (answers == Answers::Never) return;
  _connected = answers == Answers::Normally;
  if (_connected) {
    onConnected.Invoke();
  } else {
    onConnectFailed.Invoke("No connection");
  }
}

void OfferwallService::RequestBalance() {
  auto& stored = engine::Platform::Current().preferences;
  if (answers == Answers::Normally) onBalance.Invoke(kCurrency, stored.GetInt(kEarnedKey));
}

// Answers other than these two raise no event at all.
void OfferwallService::RequestContent(const std::string& placement) {
  if (answers == Answers::Normally) onRequestSucceeded.Invoke(placement, true);
  if (answers == Answers::WithFailure) onRequestFailed.Invoke(placement, "No connection");
}

void OfferwallService::ShowContent(const std::string&) {
  // One wall at a time: while `_wall` holds one, another call does nothing.
  if (_wall) return;
  auto* source = engine::Assets::Load<engine::SceneObject>("services/Offerwall");
  if (source) _wall = engine::Instantiate(source);
}

bool OfferwallService::HasOffer() const {
  return engine::Platform::Current().preferences.GetText(kLastVisit) != Today();
}

void OfferwallService::TakeOffer() {
  if (!HasOffer()) return;
  auto& stored = engine::Platform::Current().preferences;
  // The day is stored before onEarned, so a handler that asks HasOffer already hears no. The sum
  // grows by kCredit: 10 becomes 15.
  stored.SetText(kLastVisit, Today());
  stored.SetInt(kEarnedKey, stored.GetInt(kEarnedKey) + kCredit);
  onEarned.Invoke(kCurrency, kCredit);
}

void OfferwallCard::OnStart() {
  bool hasOffer = engine::State<OfferwallService>().HasOffer();
  // The parameter goes in before OnLocalize, which writes the text anew with it.
  _message->AddParameter(OfferwallService::kCredit);
  _message->OnLocalize();
  _offer->SetActive(hasOffer);
  _nothing->SetActive(!hasOffer);
}

void OfferwallCard::Take() {
  Close();
  engine::State<OfferwallService>().TakeOffer();
}

void OfferwallCard::Close() {
  engine::Destroy(Owner());
}

}  // namespace services
