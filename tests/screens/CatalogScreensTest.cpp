// The screens of recipes, staff and guests, by touch.
#include "ScreenGame.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "screens/staff/WorkersCatalog.h"
#include "sim/staff/WorkersController.h"

namespace screens {
namespace {

using toolkit::EventBus;

// Workers() asks the hotel on each call and keeps no pointer, so it stays right after a test has
// killed and reopened the game.
class CatalogScreensTest : public ScreenGame {
 protected:
  sim::WorkersController* Workers() { return hotel->WorkersController(); }
  void OpenRecruitment() {
    PopUps::Push("StaffRecruitScreen");
    Play(1);
  }
};

TEST_F(CatalogScreensTest, HiresAndUpgradesAManager) {
  auto* promoter = engine::Assets::Load<inn::CharacterData>("inn/Managers/Promoter");
  economy->AddCurrency(40, inn::CurrencyType::Reputation);
  Play(1);
  navigation->CloseAll();
  Play(1);
  double price = promoter->PurchaseData().Price();
  double upgrade = promoter->UpgradeData().GetNextLevelData().PurchaseData().Price();
  // Exactly enough for both steps: hiring leaves the price of the upgrade, and the upgrade leaves
  // 0, so a double charge would show in either check.
  economy->SetSoftCurrency(price + upgrade);
  EventBus::Instance().PublishEvent(nullptr,
                                    inn::OpenWorkersCatalogRequested{.SelectedManager = promoter});
  Play(1);
  Tap("Buy");
  Play(1);
  // Impatient taps must hire one manager and take the price once.
  for (int i = 0; i < 3; ++i) Tap("Pay");
  EXPECT_TRUE(promoter->UnlockData().IsUnlocked());
  EXPECT_EQ(Workers()->ActiveManager().size(), 1u);
  EXPECT_EQ(economy->SoftCurrency(), upgrade);
  Play(1);
  EXPECT_TRUE(Tap("Done")) << "the inn welcomes its manager";
  Play(1);
  EXPECT_FALSE(engine::FindObject("NextLevel"));
  // No upgrade is offered until the progress reaches the target of the next level. Of the two taps
  // that follow, one counts and the level becomes 1.
  promoter->UpgradeData().SetCurrentProgress(promoter->UpgradeData().GetNextLevelTarget());
  for (int i = 0; i < 2; ++i) Tap("NextLevel");
  EXPECT_EQ(promoter->UpgradeData().CurrentLevel(), 1);
  EXPECT_EQ(economy->SoftCurrency(), 0);
}

TEST_F(CatalogScreensTest, RecruitsByChance) {
  // The first recruit costs 5, the second in a row 12, and one after leaving the screen 15, so 32
  // gems fall to 27, 15 and 0.
  economy->SetHardCurrency(5 + 12 + 15);
  OpenRecruitment();
  Tap("Pay");
  // The second tap comes while the drum turns and must not be charged.
  Tap("Pay");
  EXPECT_EQ(economy->HardCurrency(), 27) << "the drum turns";
  EXPECT_EQ(Workers()->GetUnlockedStaffCount(), 0);
  // The gems go at the tap, but the recruit is counted when the drum has stopped.
  Play(5);
  EXPECT_EQ(Workers()->GetUnlockedStaffCount(), 1);
  EXPECT_TRUE(engine::FindObject("Again"));
  Tap("Pay");
  EXPECT_EQ(economy->HardCurrency(), 15) << "the second one in a row is cheaper";
  Play(5);
  EXPECT_EQ(Workers()->GetUnlockedStaffCount(), 2);
  Back();
  Play(1);
  OpenRecruitment();
  Tap("Pay");
  EXPECT_EQ(economy->HardCurrency(), 0);
}

// Whoever is paid for comes, whatever happens while the drum turns.
TEST_F(CatalogScreensTest, LosesNobodyOnTheWay) {
  // Enough for 5 and 15: leaving the screen ends the row, so the second recruit isn't the cheaper
  // one.
  economy->SetHardCurrency(20);
  OpenRecruitment();
  Tap("Pay");
  // Leaving while the drum turns must bring the recruit without waiting for it to stop.
  Back();
  Play(1);
  EXPECT_EQ(Workers()->GetUnlockedStaffCount(), 1);
  OpenRecruitment();
  Tap("Pay");
  // The game is put aside and then ended in the middle of a turn, as a phone may do. After opening
  // again both the payment and the recruit must be there.
  run->Pause(true);
  Kill();
  Open();
  EXPECT_EQ(economy->HardCurrency(), 0);
  EXPECT_EQ(Workers()->GetUnlockedStaffCount(), 2);
}

TEST_F(CatalogScreensTest, RecruitsUntilEverybodyIsThere) {
  // The first pass unlocks from index 1 on and leaves one person to recruit; the second starts at
  // index 0 and leaves nobody. The Recruit button has to exist exactly while somebody is still
  // locked.
  for (int left : {1, 0}) {
    auto staff = engine::Assets::Load<inn::ProductsCatalogData>("inn/Workers/Staff")
                     ->ProductsOf<inn::CharacterData>();
    for (size_t i = static_cast<size_t>(left); i < staff.size(); ++i) staff[i]->SetUnlocked();
    if (left == 0) staff[0]->SetUnlocked();
    PopUps::Push("WorkersCatalog");
    Play(1);
    engine::FindFirst<StaffCatalogView>()->OnTabChanged(1);
    Play(1);
    EXPECT_EQ(engine::FindObject("Recruit") != nullptr, Workers()->HasAvailableLockedStaff());
    navigation->CloseAll();
    Play(1);
  }
  EXPECT_FALSE(Workers()->HasAvailableLockedStaff());
  OpenRecruitment();
  EXPECT_FALSE(engine::FindObject("StaffRecruitScreen/Chances"));
  ExpectFits("StaffRecruitScreen(Clone)");
}

TEST_F(CatalogScreensTest, TellsTheChanceOfARank) {
  // 2 of 6 is 33.333 percent and keeps two decimals; 1 of 2 is a whole number and shows none.
  EXPECT_EQ(StaffProbabilityView::GetPercentageString(2, 6), "33.33%");
  EXPECT_EQ(StaffProbabilityView::GetPercentageString(1, 2), "50%");
}

TEST_F(CatalogScreensTest, MakesARegularOfAGuest) {
  auto* tourist = engine::Assets::Load<inn::NormalGuestData>("inn/Guests/Tourist");
  PopUps::Push("GuestsCatalog");
  Play(1);
  EXPECT_EQ(TextOf("GuestsCatalog/Panel/Content/Normal/Details/Stat2/Value"), "???");
  // This much progress lets the guest be registered, which uses up the last level and reveals the
  // value hidden behind the question marks.
  tourist->UpgradeData().SetCurrentProgress(20);
  Tap("Register");
  EXPECT_FALSE(tourist->UpgradeData().HasNextLevel());
  EXPECT_NE(TextOf("GuestsCatalog/Panel/Content/Normal/Details/Stat2/Value"), "???");
  Play(1);
  EXPECT_TRUE(engine::FindObject("WarningNewRegularGuest"));
}

TEST_F(CatalogScreensTest, SellsNoGuestWhoComesForASkin) {
  PopUps::Push("GuestsCatalog");
  Play(1);
  auto* details = engine::FindObject("GuestsCatalog")->Find("Panel/Content/Normal/Details");
  // The guest is put into the details directly, without a choice in the list. A hint has to stand
  // where the buy button would be.
  details->Get<ProductCatalogViewItem>()->SetGameProduct(
      engine::Assets::Load<inn::NormalGuestData>("inn/Guests/Hiker"));
  EXPECT_FALSE(details->Find("Available/ForSale/Buy")->IsActive());
  EXPECT_TRUE(details->Find("Available/ForSale/Hint")->IsActive());
}

TEST_F(CatalogScreensTest, OpensAtARecipe) {
  auto* cake = engine::Assets::Load<inn::RecipeData>("inn/cafe/Recipes/StrawberryCake");
  EventBus::Instance().PublishEvent(nullptr, inn::OpenFoodCatalogRequested{.Food = cake});
  Play(1);
  auto* details = engine::FindObject("Recipes")->Find("Details")->Get<ProductCatalogViewItem>();
  EXPECT_EQ(details->CurrentProduct(), cake);
}

// The news of visitors go away by themselves, but only they.
TEST_F(CatalogScreensTest, ClosesNothingButItsOwnNews) {
  // Stays null: the news must open without a visitor, and just its closing matters here.
  inn::SpecialGuestData* visitor = nullptr;
  EventBus::Instance().PublishEvent(nullptr, inn::NewSpecialComing{.Special = visitor});
  Play(1);
  ASSERT_TRUE(engine::FindObject("WarningSpecialComing"));
  Tap("Done");
  Play(1);
  EventBus::Instance().PublishEvent(nullptr, inn::OpenFoodCatalogRequested{});
  // Long enough for the news to have closed itself, had it not been dismissed by hand. The catalog
  // opened since then must not be closed in its place.
  Play(6);
  EXPECT_TRUE(engine::FindObject("Food Catalog"));
  Back();
  Play(1);
  EventBus::Instance().PublishEvent(nullptr, inn::NewSpecialComing{.Special = visitor});
  Play(6.5);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
}

}  // namespace
}  // namespace screens
