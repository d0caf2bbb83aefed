// Guests who write what they think, and what it pays.
#include "engine/core/Json.h"
#include "engine/platform/Base64.h"
#include "inn/LivingInn.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/economy/RewardsManager.h"
#include "sim/guests/GuestReviewsController.h"

namespace sim {
namespace {

// Runs on the game's own content and not on that of SmallInn, so changed texts or guests can alter
// these results.
class ReviewTest : public inn::LivingInn {
 protected:
  GuestReviewsController* Reviews() { return hotel->GuestReviewsController(); }
  static inn::NormalGuestData* Tourist() {
    return engine::Assets::Load<inn::NormalGuestData>("inn/Guests/Tourist");
  }
};

TEST_F(ReviewTest, StarsFollowTheReputation) {
  struct Case {
    double reputation;
    int fewest, most;
  };
  // The cases lie on both sides of 50, 150 and 300, where the range of stars shifts: 149 still
  // gives 2 or 3, while 150 gives 3 or 4.
  for (const Case& c : {Case{49, 1, 1}, Case{50, 1, 2}, Case{149, 2, 3}, Case{150, 3, 4},
                        Case{299, 4, 5}, Case{300, 5, 5}}) {
    economy->SetReputation(c.reputation);
    std::set<int> seen;
    // Stars are drawn at random, so many draws are gathered; the set is sorted, which puts the
    // fewest first and the most last.
    for (int i = 0; i < 60; ++i) seen.insert(Reviews()->GetReviewStars());
    EXPECT_EQ(*seen.begin(), c.fewest) << c.reputation;
    EXPECT_EQ(*seen.rbegin(), c.most) << c.reputation;
  }
}

TEST_F(ReviewTest, EveryTextHasItsFaces) {
  for (int stars = 1; stars <= 5; ++stars) {
    for (int index = 1; index <= 7; ++index) {
      std::string message;
      std::vector<std::string> faces;
      EXPECT_EQ(Reviews()->GetReviewMessage(stars, message, faces, index), index);
      // A brace or bracket left over would mean that a placeholder or the list of faces was not
      // taken out of the text.
      EXPECT_EQ(message.find_first_of("{}["), std::string::npos) << message;
      EXPECT_EQ(faces.size(), 3u) << message;
    }
  }
  std::string message;
  // Starts filled, to show that the list is emptied even when no text exists for six stars.
  std::vector<std::string> faces{"1"};
  Reviews()->GetReviewMessage(6, message, faces, 1);
  EXPECT_FALSE(message.empty()) << "a missing text is shown as it is";
  EXPECT_TRUE(faces.empty());
}

TEST_F(ReviewTest, PaysEachReviewOnce) {
  Reviews()->OnShouldClaimReward(true);  // nothing to claim
  Reviews()->GenerateReview(Tourist());
  Reopen();
  // A copy, so the amount to compare with stays the same while the guestbook changes below.
  const GuestReviewSave saved = Reviews()->CurrentGuestbook().GetLastReview();
  EXPECT_EQ(saved.GuestId, Tourist()->UnlockData().SaveName());
  // The reward may be in either currency, so both are summed.
  auto balance = [&] { return economy->SoftCurrency() + economy->HardCurrency(); };
  double before = balance();
  Reviews()->OnShouldClaimReward(false);
  EXPECT_FALSE(Reviews()->CurrentGuestbook().GetLastReview().IsClaimed);
  // Three claims in a row have to raise the balance by a single reward.
  for (int i = 0; i < 3; ++i) Reviews()->OnShouldClaimReward(true);
  EXPECT_TRUE(Reviews()->CurrentGuestbook().GetLastReview().IsClaimed);
  Play(3);
  EXPECT_EQ(balance(), before + saved.RewardAmount);
}

TEST_F(ReviewTest, KeepsTheGuestbookAsAFile) {
  Guestbook book;
  book.AddReview({.GuestId = "NormalGuestsTourist",
                  .StarsAmount = 5,
                  .ReviewIndex = 2,
                  .Date = 7,
                  .RewardType = inn::CurrencyType::HardCurrency,
                  .RewardAmount = 1});
  // The stored form is fixed here: order of fields, currency as a number, and IsClaimed written as
  // false though it was not set above.
  EXPECT_EQ(engine::json::ToGeneral(book),
            R"({"Reviews":[{"GuestId":"NormalGuestsTourist","StarsAmount":5,"ReviewIndex":2,)"
            R"("Date":7,"RewardType":1,"RewardAmount":1.0,"IsClaimed":false}]})");
}

}  // namespace
}  // namespace sim
