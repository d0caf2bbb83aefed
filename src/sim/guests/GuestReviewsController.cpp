/*
 * Lets departing guests leave at most one review per game day, and pays each review's reward once.
 * After the tutorial the controller waits either for the day stored under _currentDayVar or for
 * departures, and swaps one subscription for the other. A departure that wins the draw becomes a
 * review, which is written to the guestbook and then published. OnShouldClaimReward later marks it
 * as claimed and pays it, from memory or, after a restart, from the file. Reputation decides the
 * stars, and the stars decide the text and the reward.
 */
#include "sim/guests/GuestReviewsController.h"

#include <algorithm>
#include <stdexcept>

#include "engine/app/Platform.h"
#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/save/SaveManager.h"
#include "framework/texts/Localization.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "inn/Neighbours.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "monetisation/ToolAdsManager.h"
#include "sim/guests/GuestsController.h"
#include "toolkit/records/PlayerSessionInfo.h"
#include "toolkit/records/SimpleSave.h"

namespace sim {

using engine::Random;
using framework::SaveManager;
using inn::CurrencyType;
using inn::HotelController;
using toolkit::PlayerSessionInfo;

ENGINE_TYPE(GuestReviewsController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_currentDayVar);
}

namespace {

constexpr const char* kFile = "GuestReviews.bw";
constexpr float kPollSeconds = 0.5f;
// How much more likely each departure of the day makes a review.
constexpr float kChancePerGuest = 0.25f;
constexpr int kMostStars = 5, kTextsPerStars = 7;

// Up to each reputation: the stars, and those of the lucky half.
struct Verdict {
  double reputation;
  int stars, luckyStars;
};
// Rows must rise by reputation, since GetReviewStars takes the first one whose bound lies above
// the player's. From 300 on no row fits.
constexpr Verdict kVerdicts[] = {{50, 1, 1}, {100, 1, 2}, {150, 2, 3}, {200, 3, 4}, {300, 4, 5}};

monetisation::ToolAdsManager* Ads() {
  return framework::Tovra::Ads();
}

void LoadInterstitial() {
  if (auto* ads = Ads()) ads->LoadInterstitial(nullptr, nullptr, nullptr);
}

}  // namespace

// --- The day's review ----------------------------------------------------------------------------

void GuestReviewsController::OnStart() {
  StartRoutine(Begin());
}

engine::Routine GuestReviewsController::Begin() {
  // Polls twice a second; no review can come before the tutorial ends.
  while (!inn::Neighbours::Current().isTutorialFinished("Main")) {
    co_await engine::Seconds(kPollSeconds);
  }
  co_await engine::Seconds(kPollSeconds);
  PlayerSessionInfo::Instance();
  // The stored day is the first that may bring a review. It survives a restart, so a player who
  // had today's review waits for the next day here too.
  if (PlayerSessionInfo::CurrentDay() < ReviewDay()) {
    AwaitDay();
  } else {
    AwaitDeparture();
    LoadInterstitial();
  }
}

int GuestReviewsController::ReviewDay() const {
  return SaveManager::GetPersistentVariable<int>(_currentDayVar);
}

void GuestReviewsController::AwaitDay() {
  PlayerSessionInfo::DayChanged().Add(this, &GuestReviewsController::OnDayChanged);
}

void GuestReviewsController::AwaitDeparture() {
  HotelController::Instance()->GuestDeparted.Add(this, &GuestReviewsController::OnGuestDeparted);
}

void GuestReviewsController::OnDayChanged(int day) {
  if (day < ReviewDay()) return;
  // The chance starts low again each review day.
  _guestsDeparted = 0;
  AwaitDeparture();
  if (Ads() && !Ads()->IsInterstitialAvaible()) LoadInterstitial();
  PlayerSessionInfo::DayChanged().Remove(this, &GuestReviewsController::OnDayChanged);
}

void GuestReviewsController::OnGuestDeparted(inn::CharacterData* guest) {
  // A departure that fails one of these checks doesn't count towards the chance; it just asks for
  // an ad to be loaded.
  if (!Ads() || !Ads()->IsInterstitialAvaible() || !dynamic_cast<inn::NormalGuestData*>(guest)) {
    LoadInterstitial();
    return;
  }
  ++_guestsDeparted;
  // Counted departures give 0.25, 0.5, 0.75 and then 1, so the fourth wins for certain. If a popup
  // can't open then, the count stays and the next counted departure wins as well.
  float chance = kChancePerGuest * static_cast<float>(_guestsDeparted);
  if (Random::Value() <= chance && inn::Neighbours::Current().canOpenPopUp(true)) {
    GenerateReview(guest);
  }
}

void GuestReviewsController::GenerateReview(inn::CharacterData* guest) {
  // Ends the wait for departures first, so one day can't bring a second review.
  HotelController::Instance()->GuestDeparted.Remove(this, &GuestReviewsController::OnGuestDeparted);
  ReviewInfo review{.Guest = guest, .StarsAmount = GetReviewStars()};
  int index = GetReviewMessage(review.StarsAmount, review.ReviewMessage, review.ReviewMetadata);
  review.Reward = GetReward(review.StarsAmount);
  // Needs at least one payout; GetReward sets exactly one on each path.
  const inn::RewardData::RewardPayout& payout = review.Reward.Payouts().front();
  // Stores the text's number and the amount as worked out now, so the review can be rebuilt later
  // with the same words and the same pay.
  Book().AddReview({.GuestId = guest->UnlockData().SaveName(),
                    .StarsAmount = review.StarsAmount,
                    .ReviewIndex = index,
                    .Date = engine::Platform::Current().clock->UtcNow().Ticks(),
                    .RewardType = payout.CurrencyType,
                    .RewardAmount = inn::RewardsManager::GetRewardAmount(payout)});
  Save();
  // Set before the event goes out, as a listener may answer it by claiming the reward.
  _currentReview = review;
  toolkit::EventBus::Instance().PublishEvent(this, GuestReviewTriggered{.Review = review});
  // A review on day 4 stores 5, so OnDayChanged passes over days below 5.
  SaveManager::SetPersistentVariable(_currentDayVar, PlayerSessionInfo::CurrentDay() + 1);
  AwaitDay();
}

// --- What it says and pays -----------------------------------------------------------------------

int GuestReviewsController::GetReviewStars() const {
  float draw = Random::Value();
  double reputation = inn::EconomyManager::Instance()->Reputation();
  for (const Verdict& verdict : kVerdicts) {
    // The bound itself belongs to the next row: 120 falls in the row of 150 and gives 2 or 3
    // stars, evenly likely, while 150 gives 3 or 4.
    if (reputation < verdict.reputation) {
      return draw <= 0.5f ? verdict.luckyStars : verdict.stars;
    }
  }
  return 5;
}

inn::RewardData GuestReviewsController::GetReward(int stars) {
  constexpr double kMinutesPerStar = 2;
  inn::RewardData::RewardPayout minutes{CurrencyType::SoftCurrency, kMinutesPerStar * stars, true};
  inn::RewardData::RewardPayout gem{CurrencyType::HardCurrency, 1};
  inn::RewardData::RewardPayout ticket{CurrencyType::AdTicket, 1};
  inn::RewardData reward;
  // Up to three stars pay soft currency alone, with an amount of 2 per star: 6 for three stars.
  if (stars < 4) {
    reward.Payouts() = {minutes};
    return reward;
  }
  float draw = Random::Value();
  if (stars == 4) {
    // Soft currency with an amount of 8 in 70% of cases, otherwise one hard currency.
    reward.Payouts() = {draw < 0.7f ? minutes : gem};
  } else {
    // One draw splits three ways: below 0.5 soft currency, from there to 0.9 hard currency, and an
    // ad ticket for the last tenth.
    reward.Payouts() = {draw < 0.5f ? minutes : draw < 0.9f ? gem : ticket};
  }
  return reward;
}

// The texts end in their faces: "Lovely beds! {1,1,0}".
int GuestReviewsController::GetReviewMessage(int stars, std::string& message,
                                             std::vector<std::string>& metadata, int index) const {
  // -1 asks for a random text from 1 to 7. A saved review passes its own number and gets the same
  // text again.
  if (index == -1) index = Random::Range(1, kTextsPerStars + 1);
  std::string text =
      framework::Localization::Get(engine::Format("GuestReview{0}Star_{1}", stars, index));
  metadata.clear();
  size_t brace = text.find('{');
  // Without a brace there are no faces. A brace at the very start is left in the message, as the
  // cut below needs a character before it.
  if (brace == std::string::npos || brace == 0) {
    message = text;
    return index;
  }
  // Drops the space before the brace too: "Lovely beds! {1,1,0}" has its brace at 13, and the
  // first 12 characters remain.
  message = text.substr(0, brace - 1);
  // If the closing brace is missing, the list runs to the end of the text.
  size_t end = std::min(text.find('}', brace), text.size());
  // Each round takes the part up to the next comma or the end, then steps past it. The example
  // gives "1", "1" and "0"; empty braces give one empty entry.
  for (size_t from = brace + 1; from <= end;) {
    size_t comma = std::min(text.find(',', from), end);
    metadata.push_back(text.substr(from, comma - from));
    from = comma + 1;
  }
  return index;
}

GuestReviewsController::ReviewInfo GuestReviewsController::GetReviewFromSave(
    const GuestReviewSave& review) const {
  // The file lies open on the device.
  int stars = std::clamp(review.StarsAmount, 1, kMostStars);
  // A number outside 1 to 7 has no text, and -1 would draw a random one. 0 becomes 1, and 9
  // becomes 7.
  int text = std::clamp(review.ReviewIndex, 1, kTextsPerStars);
  ReviewInfo info{.StarsAmount = stars, .IsClaimed = review.IsClaimed};
  if (auto* guests = HotelController::Instance()->GuestsController()) {
    info.Guest = guests->GetGuestById(review.GuestId);
  }
  GetReviewMessage(stars, info.ReviewMessage, info.ReviewMetadata, text);
  // The saved amount was worked out when the review was made, so it is used as it stands.
  info.Reward.Payouts() = {{review.RewardType, review.RewardAmount}};
  return info;
}

void GuestReviewsController::OnShouldClaimReward(bool earned) {
  // Emptied whether or not the reward was earned. If it wasn't, the review stays unclaimed in the
  // book, and a later claim reads it from there.
  std::optional<ReviewInfo> review = std::exchange(_currentReview, std::nullopt);
  if (!earned || !Book().HasUnclaimedReview()) return;
  // Nothing is in memory after a restart or an earlier refusal.
  if (!review) review = GetReviewFromSave(Book().GetLastReview());
  // Marked first: the payment's listeners may look.
  Book().ClaimLastReview();
  // Written before the payment, so a game that stops in between doesn't find the reward unclaimed
  // again.
  Save();
  inn::RewardsManager::Instance()->ClaimReward(review->Reward, _rewardPosition);
}

// --- The file ------------------------------------------------------------------------------------

Guestbook& GuestReviewsController::Book() {
  // Loaded at the first use and kept, so later changes and saves work on the same book.
  if (!_guestBook) _guestBook = toolkit::SimpleSave::LoadSaveFile<Guestbook>(kFile);
  return *_guestBook;
}

const Guestbook& GuestReviewsController::CurrentGuestbook() {
  // Reading the book also raises the event. Its listeners should use the book they are handed,
  // since calling this again from there would never end.
  GuestbookChanged.Invoke(Book());
  return Book();
}

void GuestReviewsController::Save() {
  try {
    toolkit::SimpleSave::SaveFile(Book(), kFile);
  } catch (const std::runtime_error& error) {
    // A failed write is logged and play goes on. The book in memory has changed all the same, so
    // the event below is raised either way.
    engine::Log::Error(error.what());
  }
  GuestbookChanged.Invoke(Book());
}

}  // namespace sim
