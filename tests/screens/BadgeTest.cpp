/*
 * Checks when a badge appears, first on the bare rules and on a single source, then on the buttons
 * of the home screen. The rule tests set money and unlock status directly. Each home test calls
 * Grow early to raise the inn's reputation, then changes money, a zone, a quest or a product and
 * asks IsMarked about the button. The changes are made on the loaded assets themselves, which the
 * game shares, so the badges react to them as they would in play.
 */
#include "screens/badges/BadgeRules.h"

#include "ScreenGame.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/ZoneData.h"
#include "inn/quests/QuestDescriptionData.h"
#include "screens/badges/BadgeSource.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "toolkit/badges/ViewNotificationIndicator.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {
namespace {

using inn::CurrencyType;

// The using declaration makes Raise public, so a test can switch the source by hand with no game
// condition behind it.
class Source final : public BadgeSource {
 public:
  using BadgeSource::Raise;
};
ENGINE_TYPE(Source) {
  type.Base<engine::Component>();
}

class BadgeTest : public inn::InnGame {};

TEST_F(BadgeTest, WaitsForWhatThePlayerCanPay) {
  inn::FurnitureSkinData* bed = Skin("Room2", 0);
  inn::UnlockData& unlock = bed->UnlockData();
  // One coin short is refused. At the exact price the status decides: Locked refuses,
  // JustDiscovered allows, and owning the bed refuses again.
  economy->SetSoftCurrency(bed->PurchaseData().Price() - 1);
  EXPECT_FALSE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  economy->SetSoftCurrency(bed->PurchaseData().Price());
  unlock.SetStatus(inn::UnlockData::AvailableStatus::Locked);
  EXPECT_FALSE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  unlock.SetStatus(inn::UnlockData::AvailableStatus::JustDiscovered);
  EXPECT_TRUE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  bed->SetUnlocked();
  EXPECT_FALSE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  // New and purchasable are kept apart: the bed can no longer be bought but still counts as new.
  EXPECT_TRUE(BadgeRules::IsNew(unlock));
  EXPECT_FALSE(BadgeRules::IsAffordable({0, CurrencyType::Free}));
}

TEST_F(BadgeTest, TellsOfEveryDecision) {
  auto* source = (new engine::SceneObject("Source"))->Add<Source>();
  source->Raise(true);
  EXPECT_TRUE(source->ShouldNotify()) << "for those who look later";
  std::vector<bool> heard;
  source->NotificationStateChanged.Add(nullptr, [&](bool on) { heard.push_back(on); });
  // The first Raise came before the subscription, so it isn't heard. This one is heard although
  // the state was already true, which gives {true, false}.
  source->Raise(true);
  source->Raise(false);
  EXPECT_EQ(heard, (std::vector{true, false}));
}

// On the buttons of the home screen.
class HomeBadgeTest : public ScreenGame {
 protected:
  // Looks for the indicator whose object bears the button's name and tells whether its badge is
  // visible. A name without an indicator also gives false.
  bool IsMarked(const std::string& button) {
    for (auto* indicator : hud->GetAllInChildren<toolkit::ViewNotificationIndicator>()) {
      if (indicator->Owner()->Name() == button)
        return indicator->Owner()->Find("Badge")->IsActive();
    }
    return false;
  }
  // More reputation can open popups such as the level-up screen. The first Play lets them appear,
  // CloseAll removes them, and the second Play lets them finish closing before a test goes on.
  void Grow(double reputation) {
    economy->AddCurrency(reputation, CurrencyType::Reputation);
    Play(1);
    navigation->CloseAll();
    Play(1);
  }
};

TEST_F(HomeBadgeTest, TellsWhatCanBeBought) {
  economy->SetHardCurrency(0);
  Grow(60);
  economy->SetSoftCurrency(0);
  for (const char* button : {"Furniture", "Food", "Staff", "Guests", "GoUp"}) {
    EXPECT_FALSE(IsMarked(button)) << button;
  }
  economy->SetSoftCurrency(1e6);
  for (const char* button : {"Furniture", "Food", "Staff"}) EXPECT_TRUE(IsMarked(button)) << button;
  EXPECT_FALSE(IsMarked("Guests"));
  EXPECT_FALSE(IsMarked("GoUp")) << "the cafe waits for a higher level";
  economy->SetSoftCurrency(0);
  EXPECT_FALSE(IsMarked("Food"));
  // Five gems are the price of a first recruitment, so Staff is marked although there are no
  // coins.
  economy->SetHardCurrency(5);
  EXPECT_TRUE(IsMarked("Staff")) << "somebody can be recruited";
}

TEST_F(HomeBadgeTest, ArrowsSeeZonesBeyondTheNextInEveryHouse) {
  Grow(300);
  economy->SetSoftCurrency(0);
  economy->SetHardCurrency(0);
  auto* cafe = engine::Assets::Load<inn::ZoneData>("inn/Zones/Cafe");
  auto* pond = engine::Assets::Load<inn::ZoneData>("inn/Zones/Pond");
  // A round way through all of them.
  cafe->RightZone = pond;
  // The links now form a loop, from the cafe right to the pond and from the pond up to the cafe. A
  // search along neighbours has to remember where it has been, or it would never end.
  pond->UpwardsZone = cafe;
  economy->SetSoftCurrency(cafe->PurchaseData().Price());
  EXPECT_TRUE(IsMarked("GoUp"));
  EXPECT_TRUE(IsMarked("GoRight"));
  economy->SetSoftCurrency(0);
  EXPECT_FALSE(IsMarked("GoUp"));
}

TEST_F(HomeBadgeTest, OffersOfTheShopAreNewUntilSeen) {
  Grow(60);
  auto offer = [](const char* name) {
    return engine::Assets::Load<inn::IapProduct>(std::string("shop/Products/") + name);
  };
  // Silences the other offers: all are marked as seen, the starter pack is owned and the daily
  // gift is claimed. What marks the shop later is then the one offer changed below.
  for (auto* product : engine::Assets::LoadAll<inn::IapProduct>("shop/Products")) {
    product->SetAlreadySeen(true);
  }
  offer("StarterPack")->SetUnlocked();
  offer("DailyGift")->Claim(0, 0);
  Play(4);
  EXPECT_FALSE(IsMarked("ShopButton"));
  inn::IapProduct* night = offer("StarryNight");
  // The offer's availability follows the skins in its bundle, so the status is set on each of
  // them. Every part has to be an IUnlockable, as the result of the cast is used directly.
  auto setStatus = [&](inn::UnlockData::AvailableStatus status) {
    for (auto* part : night->RewardableData().RewardData().SkinBundle()->SubCatalog()) {
      dynamic_cast<inn::IUnlockable*>(part)->UnlockData().SetStatus(status);
    }
  };
  setStatus(inn::UnlockData::AvailableStatus::Locked);
  night->SetAlreadySeen(false);
  Play(4);
  EXPECT_FALSE(IsMarked("ShopButton")) << "the inn isn't known enough for it";
  setStatus(inn::UnlockData::AvailableStatus::JustDiscovered);
  Play(4);
  EXPECT_TRUE(IsMarked("ShopButton"));
  night->SetAlreadySeen(true);
  Play(4);
  EXPECT_FALSE(IsMarked("ShopButton"));
}

TEST_F(HomeBadgeTest, QuestsWaitForTheirReward) {
  Grow(60);
  auto* quest = engine::Assets::Load<inn::QuestDescriptionData>("quests/Daily/PickGarbage");
  auto count = [&](double pieces) {
    toolkit::StatisticsController::Instance()->ReportPersistentStatistic(quest->StatName(), pieces);
    Play(0.1);
  };
  // Leaves exactly one piece to go: with a target of 10 and a progress of 4 it reports 5, which
  // makes 9. The next count(1) then reaches the target.
  count(quest->Target() - quest->Progress() - 1);
  EXPECT_FALSE(IsMarked("QuestsButton"));
  count(1);
  EXPECT_TRUE(IsMarked("QuestsButton"));
  quest->ClaimQuest(0, 0);
  EXPECT_FALSE(IsMarked("QuestsButton"));
}

TEST_F(HomeBadgeTest, TheRoadmapCelebratesACompleteZone) {
  Grow(60);
  auto* pond = engine::Assets::Load<inn::ZoneData>("inn/Zones/Pond");
  for (auto* item : pond->Furniture()) {
    // Checked before each unlock, so even with a single piece of furniture missing the roadmap
    // stays unmarked.
    EXPECT_FALSE(IsMarked("RoadmapButton"));
    item->UnlockData().SetUnlocked();
    for (const auto& skin : item->Skins()) skin->SetUnlocked();
  }
  Play(0.1);
  EXPECT_TRUE(IsMarked("RoadmapButton"));
  // Something unrelated is unlocked to make sure that a later change doesn't take the mark away.
  Skin("Room2", 0)->SetUnlocked();
  Play(0.1);
  EXPECT_TRUE(IsMarked("RoadmapButton")) << "until the player looks at it";
  navigation->CloseAll();
  Play(1);
  ASSERT_TRUE(Tap("RoadmapButton"));
  // The mark goes with the tap itself, before the screen has had time to open. The celebration
  // shows within a second and is over six seconds later.
  EXPECT_FALSE(IsMarked("RoadmapButton"));
  auto celebrates = [] { return engine::FindObject("Celebration") != nullptr; };
  Play(1);
  EXPECT_TRUE(celebrates());
  Play(6);
  EXPECT_FALSE(celebrates());
  navigation->CloseAll();
  Play(1);
  ASSERT_TRUE(Tap("RoadmapButton"));
  Play(1);
  EXPECT_FALSE(celebrates()) << "once for each zone";
}

TEST_F(HomeBadgeTest, CaughtFishAreNewUntilSeen) {
  Grow(60);
  economy->SetSoftCurrency(0);
  economy->SetHardCurrency(0);
  engine::Assets::Load<inn::ZoneData>("inn/Zones/Pond")->SetUnlocked();
  Play(1);
  navigation->CloseAll();
  Play(1);
  // With no coins, no gems and the popups closed, nothing marks Furniture yet, so the later mark
  // comes from the fish.
  ASSERT_FALSE(IsMarked("Furniture"));
  auto* fish = engine::Assets::Load<inn::FurnitureSkinData>("inn/pond/Fish/Minnow");
  fish->SetUnlocked();
  Play(1);
  EXPECT_TRUE(IsMarked("Furniture"));
  auto* card = engine::Instantiate(engine::Assets::Load<SceneObject>("screens/SkinCard"), hud);
  // Showing the fish on a card counts as seeing it. The card keeps its own New sign while the home
  // button loses its mark.
  card->Get<ProductCatalogViewItem>()->SetGameProduct(fish);
  Play(1);
  EXPECT_TRUE(card->Find("New")->IsActive());
  EXPECT_FALSE(IsMarked("Furniture"));
}

TEST_F(HomeBadgeTest, GuestsAreNewUntilLookedAt) {
  economy->SetHardCurrency(0);
  Grow(60);
  // Set to zero once more, so that gems gained while growing can't have a say in the marks.
  economy->SetHardCurrency(0);
  auto* sailor = engine::Assets::Load<inn::CharacterData>("inn/Guests/Sailor");
  sailor->SetUnlocked();
  Play(1);
  EXPECT_TRUE(IsMarked("Guests"));
  auto* card = engine::Instantiate(engine::Assets::Load<SceneObject>("screens/GuestCard"), hud);
  card->Get<ProductCatalogViewItem>()->SetGameProduct(sailor);
  EXPECT_TRUE(card->Find("New")->IsActive());
  // The flag is cleared directly here. The card follows at once, while the home button is given a
  // second.
  sailor->UnlockData().SetIsNew(false);
  EXPECT_FALSE(card->Find("New")->IsActive());
  Play(1);
  EXPECT_FALSE(IsMarked("Guests"));
}

}  // namespace
}  // namespace screens
