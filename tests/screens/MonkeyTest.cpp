// Somebody who touches everything, fast and without sense.
#include "screens/MonkeyGame.h"

#include "engine/app/Walk.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "engine/platform/Rounding.h"
#include "framework/inventory/InventoryItemData.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/IapProduct.h"
#include "inn/economy/DailyRewardsManager.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "inn/economy/TipsCounter.h"
#include "inn/quests/QuestDescriptionData.h"
#include "monetisation/store_objects/TradingManager.h"
#include "screens/activities/MiniGameAlert.h"
#include "screens/daily/DailyRewardsView.h"
#include "screens/house/BurrowellHouseZoneView.h"
#include "screens/levelup/PendingLevels.h"
#include "screens/tutorial/TutorialManager.h"
#include "services/AdNetwork.h"
#include "sim/guests/DropsManager.h"
#include "sim/guide/TodoGuideSystem.h"
#include "sim/visitors/SpecialGuestsController.h"

namespace screens {
namespace {

using engine::Input;
using engine::Vec2;
using engine::WindowEvent;
using inn::CurrencyType;

// What was taken out of the counter at the reception.
struct TipsTaken : engine::Tracked {
  // Only a fall counts as taken. Going from 0 to 12.4 is just remembered; going from 12.4 to 0
  // then adds 12.
  void Follow(double tips) {
    if (tips < last) sum += engine::RoundHalfEven(last - tips);
    last = tips;
  }
  double last = 0, sum = 0;
};

// The rewards of the to-do guide.
struct GoalsPaid : engine::Tracked {
  // A task is counted when the next one replaces it, so the first call adds nothing and the task
  // still open at the end is not in `sum`.
  void Follow(inn::TaskData* task) {
    if (last) sum += last->RewardAmount();
    last = task;
  }
  inn::TaskData* last = nullptr;
  double sum = 0;
};

class MonkeyTest : public MonkeyGame, public testing::WithParamInterface<unsigned> {
 protected:
  // The order matters. Tutorials are skipped before the scene loads, the listeners are attached
  // before the monkey starts, and the balance and `spentBefore` are taken together, so that the
  // sum at the end has one common starting point.
  MonkeyTest() : MonkeyGame(GetParam()) {
    engine::Screen::SetSize(540, 960);
    TutorialManager::SkipAll();
    for (auto load = run->scenes.Load(1); !load->IsDone();) Frame();
    Play(1);
    // What ads, visitors and mini-games pay would not be in the sum below.
    engine::State<services::AdNetwork>().hasVideos = false;
    for (auto* visitors : engine::FindAll<sim::SpecialGuestsController>()) {
      visitors->Owner()->SetActive(false);
    }
    for (auto* call : engine::FindAll<MiniGameAlert>()) call->Owner()->SetActive(false);
    // Nor what is paid for the goods of the market and the bandstand: the player has them all.
    for (auto* item : monetisation::TradingManager::GetStore("Market")->GetAllInventoryItems()) {
      item->SetAmount(1);
    }
    economy = inn::EconomyManager::Instance();
    FollowOffers();
    FollowZones();
    economy->SetSoftCurrency(start);
    spentBefore = PriceOfAll();
    // Money is counted when it drops, not when it is picked up. What still lies about at the end
    // is taken off again by `Lying`.
    sim::DropsManager::Instance()->PaymentDropped.Add(
        nullptr, [this](const std::string& type) { OnPaid(type); });
    sim::TodoGuideSystem::Instance()->TaskUpdated.Add(&goals, &GoalsPaid::Follow);
    inn::TipsCounter::GetCounter("ReceptionCounter")
        ->TipsCountChanged.Add(&tips, &TipsTaken::Follow);
  }

  void OnPaid(const std::string& type) {
    // The event names only the type, so the drop meant is taken to be the last in that type's
    // list. The cast is unchecked and holds only while payments are `DroppedCurrency`.
    auto* coin = static_cast<sim::DroppedCurrency*>(
        sim::DropsManager::Instance()->GetAllDrops(type).back().Get());
    earned += engine::RoundHalfEven(coin->Amount());
  }
  // Payouts in other currencies are left out. Rounding is done for each payout alone: two of 2.5
  // give 2 + 2 = 4, not 5.
  void Earn(const inn::RewardData& reward) {
    for (const auto& payout : reward.Payouts()) {
      if (payout.CurrencyType != CurrencyType::SoftCurrency) continue;
      earned += engine::RoundHalfEven(inn::RewardsManager::GetRewardAmount(payout));
    }
  }
  void FollowOffers() {
    for (auto* product : engine::Assets::LoadAll<inn::IapProduct>("shop/")) {
      product->ProductClaimed.Add(
          nullptr, [this, product] { Earn(product->RewardableData().RewardData()); });
    }
    for (auto* quest : engine::Assets::LoadAll<inn::QuestDescriptionData>("quests/")) {
      quest->QuestClaimed.Add(nullptr, [this](inn::QuestDescriptionData* claimed) {
        Earn(claimed->RewardableData().RewardData());
      });
    }
  }
  // A zone may cost less than its early price, which `PriceOfAll` takes.
  void FollowZones() {
    // Makes up for the difference when a zone is unlocked. If `PriceOfAll` will count 500 but the
    // price that applied was 400, 100 is added to `earned`, and the two together come to the 400
    // that left the balance.
    for (auto* zone : engine::Assets::LoadAll<inn::ZoneData>("inn/")) {
      zone->UnlockData().UnlockStateChanged.Add(nullptr, [this, zone](const inn::UnlockData&) {
        const auto& prices =
            zone->IsPromoted() ? zone->DiscountPurchaseData() : zone->NormalPurchaseData();
        earned += zone->PurchaseData().Price() - prices.Price1().Price();
      });
    }
  }
  // The day's gift, and the rewards of levels that no longer wait for it.
  void CountClaims() {
    economy->SetHardCurrency(0);  // staff would earn tips that nobody counts here
    economy->SetAdTicket(0);
    auto* gifts = engine::Assets::Load<inn::DailyRewardsManager>("calendar/DailyRewards");
    // The exchange is reached only once the gift is claimed. It returns false that first time and
    // true in later frames, so the gift is added once.
    if (gifts->IsCurrentDayClaimed() && !std::exchange(hasGift, true)) {
      Earn(gifts->GetTodayReward());
    }
    std::vector<int> now = PendingLevels::Get();
    // A level that was waiting in the last frame and is missing now has been claimed. With 3 and 4
    // waiting before and only 4 now, the reward of level 3 is added.
    for (int level : pending) {
      if (std::ranges::find(now, level) != now.end()) continue;
      for (const auto& payout : economy->GetRewardByLevel(level)->Payouts()) {
        if (payout.CurrencyType != CurrencyType::SoftCurrency) continue;
        earned += engine::RoundHalfEven(inn::RewardsManager::GetRewardAmount(payout));
      }
    }
    // Levels that are new in this frame are only stored here; they count when they leave the list.
    pending = now;
  }
  // Rounds coin by coin just as `OnPaid` does, so that a coin nobody picked up cancels out
  // exactly.
  static double Lying() {
    double sum = 0;
    for (auto* coin : engine::FindAll<sim::DroppedCurrency>()) {
      sum += engine::RoundHalfEven(coin->Amount());
    }
    return sum;
  }
  // What all that the player owns has cost.
  static double PriceOfAll() {
    // Adds up soft currency prices from the present state of the catalog. Called before and after
    // the monkey, the difference is what was spent, whichever screen the purchase went through.
    double sum = 0;
    auto add = [&sum](const inn::PurchaseData& price) {
      if (price.CurrencyType() == CurrencyType::SoftCurrency) sum += price.Price();
    };
    for (auto* product : engine::Assets::LoadAll<inn::GameProduct>("inn/")) {
      auto* unlockable = dynamic_cast<inn::IUnlockable*>(product);
      auto* upgradeable = dynamic_cast<inn::IUpgradeable*>(product);
      // Products that cannot be unlocked, or are still locked, have cost nothing.
      if (!unlockable || !unlockable->UnlockData().IsUnlocked()) continue;
      if (dynamic_cast<inn::FurnitureSkinData*>(product)) continue;  // with their furniture, below
      add(product->PurchaseData());
      if (!upgradeable) continue;
      inn::UpgradeData& levels = upgradeable->UpgradeData();
      // Entry 0 is not an upgrade that was paid for. At level 3 the entries 1, 2 and 3 are added,
      // at level 0 none.
      for (int i = 1; i <= levels.CurrentLevel(); ++i) {
        add(levels.ProgressionData().at(static_cast<size_t>(i)).PurchaseData());
      }
    }
    // Skins are judged by their own unlock state, whatever the state of the furniture they belong
    // to.
    for (auto* item : engine::Assets::LoadAll<inn::FurnitureData>("inn/")) {
      for (const auto& skin : item->Skins()) {
        const auto& price = skin->PurchaseData();
        if (skin->UnlockData().IsUnlocked()) add(price);
      }
    }
    return sum;
  }

  inn::EconomyManager* economy = nullptr;
  double start = 3000, spentBefore = 0, earned = 0;
  bool hasGift = false;
  TipsTaken tips;
  GoalsPaid goals;
  std::vector<int> pending;
};

TEST_P(MonkeyTest, BreaksNothing) {
  // Has to exist before the monkey starts, or the errors logged during its run would not be
  // collected.
  engine::LogCapture log;
  // Ten minutes of game time, which at 30 frames a second is about 18000 frames.
  Rage(600, [this] { CountClaims(); });
  for (const auto& line : log.Texts(engine::LogLevel::Error)) ADD_FAILURE() << line;

  // The screen still answers, once nobody furnishes the house.
  engine::FindFirst<BurrowellHouseZoneView>()->OnGoToIdleClicked();
  auto* hotel = inn::HotelController::Instance();
  hotel->SelectZone(hotel->GetZoneData(0));
  auto* popUps = framework::Tovra::PopUp();
  // Ten tries at most, so a pop-up that refuses to close fails the check below instead of hanging
  // the test.
  for (int i = 0; i < 10 && popUps->IsAnyPopupOpen(); ++i) {
    // The day's gift can only be taken.
    if (engine::FindObject("DailyRewardsScreen")) {
      engine::FindFirst<DailyRewardsView>()->OnClaimClicked();
    }
    PressBack();
    Play(1);
  }
  EXPECT_FALSE(popUps->IsAnyPopupOpen());
  // Opening and closing the catalog proves that touches still reach the buttons after all that.
  engine::Walk walk(
      "tap Offerwall/Close or Furniture until see StoreCatalog within 5\n"
      "tap StoreCatalog/Close until no StoreCatalog within 5");
  for (double now = 0; !walk.IsDone(); now += 0.02) {
    ASSERT_NO_THROW(walk.Update(now));
    Frame(0.02);
  }

  // Whatever was on its way arrives.
  run->Pause(true);
  run->Pause(false);
  double spent = PriceOfAll() - spentBefore;
  // With 500 earned, 40 from the counter, 60 from the guide, 20 still lying and 700 spent, the
  // balance must be 3000 + 500 + 40 + 60 - 20 - 700 = 2880. The comparison is exact, so a new
  // source of coins that is not followed above breaks it.
  EXPECT_EQ(economy->SoftCurrency(), start + earned + tips.sum + goals.sum - Lying() - spent);
  // Without these two the sum would also hold for a monkey that achieved nothing.
  EXPECT_GT(earned, 0);
  EXPECT_GT(spent, 0);
}

// Each seed is a test of its own and fixes the sequence of random numbers, so a failing run can be
// repeated by its seed.
INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::Values(1u, 2u));

}  // namespace
}  // namespace screens
