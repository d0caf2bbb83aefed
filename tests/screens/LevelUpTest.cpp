/*
 * Follows the reward for a new level from the gain of reputation to the claim, and across
 * restarts. The constructor lets the start settle and notes the balances, and Won compares with
 * them even after the game was closed and opened again. A reward must be paid once, whether
 * several levels come together, the pop-up is left unclaimed or the game is killed on the way.
 */
#include "ScreenGame.h"

namespace screens {
namespace {

// Levels 1 and 2 pay 60 coins, and 120 coins with 2 gems.
class LevelUpTest : public ScreenGame {
 protected:
  LevelUpTest() { Settle(); }
  void Settle() {
    Play(3);
    coins = economy->SoftCurrency();
    gems = economy->HardCurrency();
  }
  // Reputation that is there after a start as well.
  void BuyRooms() {
    for (const char* name : {"Room2", "Room3", "Room4"}) {
      // The skin alone isn't enough here: its reputation is added by hand, so the level rises
      // without the wait that a purchase has.
      Item(name)->SetCurrentSkin(Skin(name, 0));
      economy->AddCurrency(Skin(name, 0)->ReputationData().ReputationIncrease(),
                           inn::CurrencyType::Reputation);
    }
    Play(1);
  }
  bool IsOpen() { return navigation->IsPopupEnabled("LevelUpScreen"); }
  double Won() { return economy->SoftCurrency() - coins; }

  double coins = 0, gems = 0;
};

TEST_F(LevelUpTest, PaysWhatSeveralLevelsGiveOnce) {
  // Two levels within a tenth of a second share one pop-up: 60 + 120 = 180 coins and 2 gems.
  economy->SetReputation(30);
  Play(0.1);
  economy->SetReputation(60);
  Play(1);
  ASSERT_TRUE(IsOpen());
  EXPECT_EQ(TextOf("Cheer/Star/Text"), "3");
  EXPECT_EQ(TextOf("Reward1/Amount"), "180");
  EXPECT_EQ(TextOf("Reward2/Amount"), "2");
  EXPECT_FALSE(engine::FindObject("Reward3"));
  Tap("Claim");
  Tap("Claim");
  Play(4);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Won(), 180);
  EXPECT_EQ(economy->HardCurrency() - gems, 2);
}

TEST_F(LevelUpTest, ALevelReachedWhileTheScreenClosesIsCelebratedNext) {
  economy->SetReputation(30);
  Play(1);
  Tap("Claim");
  // Reached just after the claim, while the first pop-up is leaving. It must wait its turn and
  // offer the 120 of level 2 alone.
  economy->SetReputation(60);
  Play(2);
  ASSERT_FALSE(IsOpen()) << "the guest that the level brought is greeted before";
  Tap("Done");
  Play(2);
  ASSERT_TRUE(IsOpen());
  EXPECT_EQ(TextOf("Cheer/Star/Text"), "3");
  EXPECT_EQ(TextOf("Reward1/Amount"), "120");
}

TEST_F(LevelUpTest, OffersAgainWhatWasNotClaimed) {
  BuyRooms();
  int level = economy->Progression().CurrentLevel();
  ASSERT_GT(level, 0);
  ASSERT_TRUE(IsOpen());
  navigation->PopNavigationItem();
  Play(1);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Won(), 0);

  Reopen();
  ASSERT_EQ(economy->Progression().CurrentLevel(), level);
  Play(1);
  ASSERT_TRUE(IsOpen());
  Tap("Claim");
  Play(4);
  // At least the 60 of the first level; the rooms may bring more levels than one.
  EXPECT_GE(Won(), 60);
  Reopen();
  Play(1);
  EXPECT_FALSE(IsOpen());
}

TEST_F(LevelUpTest, AKillAfterTheClaimTakesNothingAway) {
  BuyRooms();
  Tap("Claim");
  // Killed right after the tap, before the pop-up has closed: the payment must already be saved.
  Kill();
  Open();
  Meet();
  EXPECT_GE(Won(), 60);
  Play(1);
  EXPECT_FALSE(IsOpen());
}

// The reputation of a purchase arrives later, and raises the level only then.
TEST_F(LevelUpTest, AKillBeforeTheNewLevelKeepsItsReward) {
  for (const char* name : {"Room2", "Room3", "Room4"}) {
    Item(name)->SetCurrentSkin(Skin(name, 0));
  }
  // A single frame, so the rooms are owned but their reputation hasn't raised the level yet. The
  // level must appear after the restart, together with its reward.
  Frame();
  Kill();
  Open();
  Meet();
  ASSERT_GT(economy->Progression().CurrentLevel(), 0);
  Play(1);
  navigation->CloseAll();  // today's gift may be quicker
  Play(3);
  EXPECT_TRUE(IsOpen());
}

}  // namespace
}  // namespace screens
