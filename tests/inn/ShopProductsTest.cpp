/*
 * Checks when shop products are offered and what they deliver, alone, as bundles and as groups.
 * The fixture sets the clock by hand and reopens the inn, so that offers are judged from a known
 * date. Tests then move the clock, buy or claim, and often reopen once more to see that the result
 * was kept and not paid twice.
 */
#include "LivingInn.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/FurnitureSkinGroup.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/IapShopManager.h"

namespace inn {
namespace {

using engine::DateTime;

class ShopProductsTest : public LivingInn {
 protected:
  // The date is set before reopening, so the schedules start at noon on 1 June, which the dates in
  // the tests count from.
  ShopProductsTest() {
    At({2026, 6, 1, 12});
    Reopen();
    economy->SetReputation(400);
  }
  void At(DateTime date) { platform->Manual()->SetUtcNow(date); }
  static IapProduct* Product(const std::string& name) {
    return engine::Assets::Load<IapProduct>("shop/Products/" + name);
  }
  double Gems() {
    // Amounts still on their way are settled first, or a reward just given would be missing from
    // the balance.
    economy->InFlight().Settle();
    return economy->HardCurrency();
  }
  double Tickets() {
    economy->InFlight().Settle();
    return economy->AdTicket();
  }
};

// Also for those who ask before the shop itself is ready.
TEST_F(ShopProductsTest, StaySeen) {
  Product("Snow")->SetAlreadySeen(true);
  run->Quit();
  StartAgain();
  EXPECT_TRUE(Product("Snow")->AlreadySeen());
  EXPECT_FALSE(Product("StarterPack")->AlreadySeen());
}

TEST_F(ShopProductsTest, ComeAndGoByTheClock) {
  // One that shows for three days, then rests for four.
  IapProduct* starter = Product("StarterPack");
  // The starter pack is shown from noon on 1 June to noon on the 4th, rests until noon on the 8th
  // and then returns. The recharger's two days count from 1 July, when it is first asked about, so
  // it opens after noon on the 3rd. The rows share one run and go forward in time.
  struct {
    const char* product;
    DateTime date;
    bool available;
  } cases[] = {
      {"StarterPack", {2026, 6, 1, 12}, true},
      {"StarterPack", {2026, 6, 4, 11}, true},
      {"StarterPack", {2026, 6, 4, 13}, false},
      {"StarterPack", {2026, 6, 8, 11}, false},
      {"StarterPack", {2026, 6, 8, 13}, true},
      {"StarterPack", {2026, 6, 11, 12}, true},
      // A first wait of two days, then one each week.
      {"Recharger", {2026, 7, 1, 12}, false},
      {"Recharger", {2026, 7, 3, 11}, false},
      {"Recharger", {2026, 7, 3, 13}, true},
  };
  for (const auto& each : cases) {
    At(each.date);
    EXPECT_EQ(Product(each.product)->IsAvailable(), each.available)
        << each.product << " " << engine::ToText(each.date);
  }
  Product("Recharger")->Claim(0, 0);
  EXPECT_FALSE(Product("Recharger")->IsAvailable());
  // The tolerance of 0.001 days is about 86 seconds.
  EXPECT_NEAR(Product("Recharger")->RemainingCooldown().TotalDays(), 7, 0.001);
  EXPECT_FALSE(starter->IsPurchased());
}

TEST_F(ShopProductsTest, FollowTheSeasons) {
  // Snow is listed twice because its season runs across the turn of the year. On each date exactly
  // one of the three may be on offer.
  for (const auto& [date, name] : {std::pair(DateTime(2026, 4, 1), "Blossom"),
                                   {DateTime(2026, 10, 1), "Harvest"},
                                   {DateTime(2026, 12, 24), "Snow"},
                                   {DateTime(2027, 1, 5), "Snow"}}) {
    At(date);
    Reopen();
    for (const char* each : {"Blossom", "Harvest", "Snow"}) {
      EXPECT_EQ(Product(each)->IsAvailable(), each == std::string_view(name))
          << each << " " << engine::ToText(date);
    }
  }
}

TEST_F(ShopProductsTest, DeliverAllThatTheyHold) {
  IapProduct* night = Product("StarryNight");
  FurnitureSkinBundle* bundle = night->RewardableData().RewardData().SkinBundle();
  ASSERT_TRUE(night->IsAvailable());
  EXPECT_EQ(bundle->GetBundleCount(), 3);
  economy->SetHardCurrency(100);
  // One of the three pieces is bought beforehand, to see that the package then pays reputation for
  // the other two alone.
  ASSERT_TRUE(Buy(Item("rooms/Furniture/RoomDecoration"), 3));
  EXPECT_EQ(bundle->GetUnlockedCount(), 1);
  // Noted after that purchase, so the difference measured below comes from the claim.
  double reputation = economy->Reputation(), tickets = Tickets();
  night->Claim(0, 0);
  EXPECT_EQ(Tickets(), tickets + 1);
  EXPECT_EQ(economy->Reputation(), reputation + 45) << "not for the skin that was owned";
  EXPECT_TRUE(bundle->IsPurchased());
  EXPECT_EQ(Item("rooms/Furniture/Theme")->CurrentSkin()->Name(), "NightWalls");
  EXPECT_FALSE(night->IsAvailable());
  // Everything has been handed out by now, so applying again must not add a second ticket; nor may
  // the restart below.
  night->ApplyUnappliedRewards();
  EXPECT_EQ(Tickets(), tickets + 1);
  Reopen();
  EXPECT_FALSE(Product("StarryNight")->IsAvailable());
  EXPECT_EQ(Tickets(), tickets + 1);
}

// Bought piece by piece, a bundle pays what its package adds: once.
TEST_F(ShopProductsTest, PayACompletedBundleOnce) {
  economy->SetHardCurrency(500);
  double tickets = Tickets();
  ASSERT_TRUE(Buy(Item("rooms/Furniture/RoomDecoration"), 3));
  ASSERT_TRUE(Buy(Item("rooms/Furniture/RoomWheel"), 3));
  EXPECT_EQ(Tickets(), tickets);
  // The third and last piece completes the bundle, and the extra ticket comes with it.
  ASSERT_TRUE(Buy(Item("rooms/Furniture/Theme"), 4));
  EXPECT_EQ(Tickets(), tickets + 1);
  // Unlocking a piece that is owned already must not count as completing the bundle again.
  Item("rooms/Furniture/Theme")->Skins()[4]->SetUnlocked();
  EXPECT_EQ(Tickets(), tickets + 1);
  Reopen();
  EXPECT_EQ(Tickets(), tickets + 1);
}

TEST_F(ShopProductsTest, GroupsActAsOne) {
  auto* beds = engine::Assets::Load<FurnitureSkinGroup>("shop/Bundles/RoyalBeds");
  EXPECT_EQ(beds->GetSkins().size(), 6u);
  EXPECT_EQ(beds->PurchaseData().Price(), 80);
  EXPECT_EQ(beds->PurchaseData().CurrencyType(), CurrencyType::HardCurrency);
  // Six beds at 40 each. Once one is bought on its own, 200 remains for the group.
  EXPECT_EQ(beds->ReputationData().ReputationIncrease(), 240);
  EXPECT_FALSE(beds->UnlockData().IsUnlocked());
  economy->SetHardCurrency(100);
  ASSERT_TRUE(Buy(Item("rooms/Furniture/Room1"), 3));
  EXPECT_EQ(beds->GetRemainingReputation(), 200);
  // Unlocking the group also puts its skins to use, as the check on UseData shows.
  beds->SetUnlocked();
  EXPECT_TRUE(beds->UnlockData().IsUnlocked());
  EXPECT_TRUE(beds->UseData().IsInUse());
  // The group counts as in use only while its skins are all in place; changing a single room ends
  // that.
  Item("rooms/Furniture/Room2")->SetCurrentSkin(Item("rooms/Furniture/Room2")->Skins()[0]);
  EXPECT_FALSE(beds->UseData().IsInUse());
}

}  // namespace
}  // namespace inn
