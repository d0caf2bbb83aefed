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
  // Owned, so that it is there after a start as well.
  void Furnish(double reputation) {
    for (const char* name : {"Room1", "Room2", "ReceptionCounter"}) {
      for (const auto& skin : Item(name)->Skins()) {
        if (economy->Reputation() >= reputation) return;
        if (!skin->UnlockData().IsUnlocked()) Item(name)->SetCurrentSkin(skin);
      }
    }
  }
  bool IsOpen() { return navigation->IsPopupEnabled("LevelUpScreen"); }
  double Won() { return economy->SoftCurrency() - coins; }

  double coins = 0, gems = 0;
};

TEST_F(LevelUpTest, PaysWhatSeveralLevelsGiveOnce) {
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

TEST_F(LevelUpTest, OffersAgainWhatWasNotClaimed) {
  Furnish(25);
  Play(1);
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
  EXPECT_GE(Won(), 60);
  Reopen();
  Play(1);
  EXPECT_FALSE(IsOpen());
}

}  // namespace
}  // namespace screens
