/*
 * Checks when the game may ask for a rating and what follows from the answer. Time is moved by a
 * manual clock and launches are played by `Reopen`, while the stored preferences carry the state
 * from one launch to the next.
 */
#include "ScreenGame.h"
#include "engine/platform/LocalDevice.h"
#include "monetisation/RateMeManager.h"
#include "screens/rating/CustomRateMeController.h"

namespace screens {
namespace {

using monetisation::RateMeManager;

class RatingTest : public ScreenGame {
 protected:
  static RateMeManager& Manager() { return *framework::Tovra::RateMe(); }
  engine::Preferences& Stored() { return platform->preferences; }
  // Moves only the clock and runs no frames.
  void Later(double hours) { platform->Manual()->Advance(engine::TimeSpan::FromHours(hours)); }
  bool IsAsking() { return engine::FindObject("RateUsPopup(Clone)"); }
};

TEST_F(RatingTest, KeepsItsPace) {
  EXPECT_FALSE(Manager().CanAskForReview());
  // The first wait ends between 1.9 and 2.1 hours.
  Later(1.9);
  EXPECT_FALSE(Manager().CanAskForReview());
  Later(0.2);
  EXPECT_TRUE(Manager().CanAskForReview());
  // From now on both hours and launches count.
  Later(3);
  // Three more hours are not enough by themselves; six launches on top of them are.
  EXPECT_FALSE(Manager().CanAskForReview());
  for (int launch = 0; launch < 6; ++launch) {
    Reopen();
  }
  EXPECT_TRUE(Manager().CanAskForReview());
  // The stored refusal outweighs any waiting, here 100 hours.
  Stored().SetInt("RateManager_DontShow", 1);
  Later(100);
  EXPECT_FALSE(Manager().CanAskForReview());
}

TEST_F(RatingTest, OpensTheStoreAndAsksNoMore) {
  Manager().AskForReviewNow();
  Play(1);
  ExpectFits("RateUsPopup(Clone)");
  Tap("Yes");
  Play(1);
  auto& urls = dynamic_cast<engine::LocalUrlOpener&>(*platform->device.urls);
  EXPECT_THAT(urls.opened, testing::ElementsAre("market://details?id=com.quillby.burrowell"));
  EXPECT_FALSE(IsAsking());
  EXPECT_TRUE(CustomRateMeController::AreCurrentAndPreviousMayorVersionEquals());
  // Right after the rating the versions match; an older stored one no longer does.
  Stored().SetText("RateManager_VersionLastRated", "0.9.4");
  EXPECT_FALSE(CustomRateMeController::AreCurrentAndPreviousMayorVersionEquals());
}

TEST_F(RatingTest, ReadsVersions) {
  // The first two parts are returned only if a third follows: "1.4.2" gives "1.4", but "1.4" gives
  // an empty text.
  for (const auto& [version, part] : {std::pair("1.4.2", "1.4"), {"12.0.1.7", "12.0"}, {"1.4", ""}, {"", ""}}) {
    EXPECT_EQ(RateMeManager::MajorMinor(version), part) << version;
  }
}

}  // namespace
}  // namespace screens
