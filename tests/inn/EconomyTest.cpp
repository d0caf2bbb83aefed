/*
 * Checks how money and reputation are rounded, refused, paid out through flying particles and kept
 * across restarts, kills and restored saves. The Economy fixture adds a list of heard values and a
 * way to show test particles. With particles on show, a claimed payment reaches the balance when
 * they land, or when something cuts their flight short. Tips builds on it and places the tip
 * counter in the inn.
 */
#include <gmock/gmock.h>

#include "InnGame.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/TipsCalculator.h"
#include "inn/economy/TipsCounter.h"
#include "inn/messages/EconomyMessages.h"

namespace inn {
namespace {

using engine::LogCapture;
using engine::LogLevel;
using testing::ElementsAre;

// The members made public here are reached through an Economy& by the lambdas further down, which
// protected access would not allow.
class Economy : public InnGame, public engine::Tracked {
 public:
  using InnGame::economy;
  using TestGame::run;

  TestParticles* ShowParticles() {
    return (new engine::SceneObject("Particles"))->Add<TestParticles>();
  }
  void OnValue(double value) { values.push_back(value); }
  void OnPurchaseFailed(toolkit::IEventPublisher*, const PurchaseFailed& message) {
    values.push_back(message.Amount);
  }

  std::vector<double> values;
};

TEST_F(Economy, BalancesChangeByWholeNumbersAndSaySo) {
  economy->SetSoftCurrency(0);
  economy->SoftCurrencyChanged.Add(this, &Economy::OnValue);
  economy->AddCurrency(2.5, CurrencyType::SoftCurrency);
  economy->AddCurrency(3.5, CurrencyType::SoftCurrency);
  economy->SetSoftCurrency(6);
  // 0 is the balance at the moment of subscribing. 2.5 rounds to the even 2 and 3.5 to 4, which
  // makes 6, and setting the same 6 again is silent.
  EXPECT_THAT(values, ElementsAre(0, 2, 6));

  values.clear();
  toolkit::EventBus::Instance().SubscribeListener(this, &Economy::OnPurchaseFailed);
  EXPECT_TRUE(economy->SpendCurrency(2.5, CurrencyType::SoftCurrency));
  EXPECT_FALSE(economy->SpendCurrency(5, CurrencyType::SoftCurrency));
  // Spending 2.5 takes 2 and leaves 4; the 5 is the amount of the refused purchase.
  EXPECT_THAT(values, ElementsAre(4, 5));
  Reopen();
  EXPECT_EQ(economy->SoftCurrency(), 4);
}

TEST_F(Economy, OnlyBalancesCanBeSpent) {
  LogCapture log;
  double gems = economy->HardCurrency();
  EXPECT_FALSE(economy->SpendCurrency(1, CurrencyType::StaffCost));
  EXPECT_FALSE(economy->SpendCurrency(0, CurrencyType::Free));
  economy->AddCurrency(1, CurrencyType::Roulette);
  EXPECT_TRUE(log.Has(LogLevel::Error, "Type not supported"));
  EXPECT_EQ(economy->HardCurrency(), gems);
}

TEST_F(Economy, ReputationFollowsFromWhatIsOwned) {
  double before = economy->Reputation();
  Item("Room2")->SetCurrentSkin(Skin("Room2", 0));
  RewardsManager::Instance()->ClaimReward(10, CurrencyType::Reputation);
  // Putting on the skin adds nothing by itself while the game runs; the claim of 10 does. After
  // Reopen() the sum comes from what is owned: the skin is worth the same 10, and the 100 claimed
  // without a purchase are gone.
  EXPECT_EQ(economy->Reputation(), before + 10);
  RewardsManager::Instance()->ClaimReward(100, CurrencyType::Reputation);
  int level = economy->Progression().CurrentLevel();
  EXPECT_GT(level, 0);
  EXPECT_EQ(Skin("Room1", 1)->UnlockData().Status(), UnlockData::AvailableStatus::JustDiscovered);
  Reopen();
  EXPECT_EQ(economy->Reputation(), before + 10);
  EXPECT_LT(economy->Progression().CurrentLevel(), level);
}

TEST_F(Economy, ReputationEarnedBeforeTheStartIsAddedToWhatIsOwned) {
  double owned = economy->Reputation();
  StartAgain();
  HotelController::Instance();
  economy = EconomyManager::Instance();
  economy->AddCurrency(7, CurrencyType::Reputation);
  // Reads -1 until the first frame, when the worth of what is owned is known and the 7 earned
  // before it are added.
  EXPECT_EQ(economy->Reputation(), -1);
  Frame();
  EXPECT_EQ(economy->Reputation(), owned + 7);
}

TEST_F(Economy, PaysInUpToSevenParticles) {
  TestParticles* particles = ShowParticles();
  struct Case {
    double amount;
    int multiplier;
    int steps;
    double paid;
  };
  // The number of particles is the whole part of amount times multiplier, at most 7, and the pay
  // is the rounded product: 3.4 twice is 6.8, so 6 particles bring 7, and 7.5 rounds to the even
  // 8. Below one nothing is paid, so 0.9 does not become 1.
  for (Case c : {Case{10, 1, 7, 10},
                 {3, 1, 3, 3},
                 {7.5, 1, 7, 8},
                 {0.9, 1, 0, 0},
                 {3.4, 2, 6, 7},
                 {-4, 1, 0, 0}}) {
    economy->SetSoftCurrency(0);
    RewardsManager::Instance()->ClaimReward(c.amount, CurrencyType::SoftCurrency, {}, c.multiplier);
    EXPECT_EQ(economy->SoftCurrency(), 0);
    Play(1);
    EXPECT_EQ(particles->flying.size(), c.steps) << c.amount;
    particles->Land();
    EXPECT_EQ(economy->SoftCurrency(), c.paid) << c.amount;
  }
}

// Money must reach the balance once, whatever becomes of the coins on the screen.
TEST_F(Economy, MoneyInFlightIsCreditedOnce) {
  using Fate = void (*)(Economy& test, TestParticles* particles);
  const std::pair<const char*, Fate> fates[] = {
      {"hidden", [](Economy&, TestParticles* p) { p->visible = false; }},
      {"gone", [](Economy&, TestParticles* p) { engine::Destroy(p->Owner()); }},
      {"paused", [](Economy& t, TestParticles*) { t.run->Pause(true); }},
      {"closed", [](Economy& t, TestParticles*) { t.run->Quit(); }},
      {"disabled", [](Economy& t, TestParticles*) { t.economy->SetEnabled(false); }},
  };
  for (const auto& [name, meet] : fates) {
    economy->SetEnabled(true);
    engine::Ref<TestParticles> particles = ShowParticles();
    economy->SetSoftCurrency(0);
    RewardsManager::Instance()->ClaimReward(20, CurrencyType::SoftCurrency);
    economy->AddCurrencyFromParticles(5, {}, CurrencyType::SoftCurrency, false);
    Play(0.15);
    // Keeps the callbacks of the particles in the air, to call them after the fate has struck. The
    // first is called at once, so part of the 25 is already paid and must not be paid again.
    auto late = particles->flying;
    late.front()();
    EXPECT_LT(economy->SoftCurrency(), 25) << name;
    meet(*this, particles);
    Frame();
    Frame();
    EXPECT_EQ(economy->SoftCurrency(), 25) << name;
    for (auto& arrived : late) arrived();
    EXPECT_EQ(economy->SoftCurrency(), 25) << name;
    if (particles) engine::Destroy(particles->Owner());
    Frame();
  }
}

TEST_F(Economy, MoneyInFlightSurvivesAKill) {
  ShowParticles();
  economy->SetSoftCurrency(0);
  RewardsManager::Instance()->ClaimReward(20, CurrencyType::SoftCurrency);
  Frame();
  // The first start pays what was in flight at the kill, and the second shows that it is not paid
  // twice.
  for (int start = 0; start < 2; ++start) {
    Kill();
    Open();
    EXPECT_EQ(economy->SoftCurrency(), 20);
  }
}

TEST_F(Economy, MoneyInFlightBelongsToItsOwnSave) {
  TestParticles* particles = ShowParticles();
  economy->SetSoftCurrency(100);
  framework::SaveManager::Serialize();
  std::string backup = framework::SaveManager::MakeBackup();
  // This payment starts after the backup was made, so neither its landing nor the quit may add it
  // to the restored 100.
  RewardsManager::Instance()->ClaimReward(20, CurrencyType::SoftCurrency);
  ASSERT_TRUE(framework::SaveManager::RestoreBackup(backup));
  particles->Land();
  run->Quit();
  EXPECT_EQ(economy->SoftCurrency(), 100);
}

TEST_F(Economy, RecoversFromBalancesThatAreNone) {
  double start = economy->SoftCurrency();
  // Values that are not finite fall back to the opening balance, while finite ones are cut to the
  // range from 0 to the largest balance.
  for (auto [stored, balance] : {std::pair<const char*, double>{"NaN", start},
                                 {"-Infinity", start},
                                 {"-1E+300", 0},
                                 {"1E+300", 999'990'000'000}}) {
    framework::SaveManager::GetPersistentVariableBase("Economy:SoftCurrency")->SetValueText(stored);
    LogCapture log;
    Reopen();
    EXPECT_EQ(economy->SoftCurrency(), balance) << stored;
    economy->AddCurrency(-10, CurrencyType::SoftCurrency);
    economy->AddCurrency(10, CurrencyType::SoftCurrency);
    EXPECT_EQ(economy->SoftCurrency(), std::max(balance, 10.0)) << stored;
  }
}

class Tips : public Economy {
 protected:
  Tips() { Open(); }
  // Called after Reopen() and a jump of the clock, it lets the new counter find the time that has
  // passed. The pointers are taken anew, as the old objects belonged to the earlier run.
  void Open() {
    auto* made = Instantiate(engine::Assets::LoadTemplate("inn/ReceptionTips"));
    counter = made->Get<TipsCounter>();
    calculator = made->Get<TipsCalculator>();
    Frame();
  }

  TipsCounter* counter = nullptr;
  TipsCalculator* calculator = nullptr;
};

TEST_F(Tips, GrowWhileTheGameIsClosedUpToTheCapacity) {
  EXPECT_EQ(counter->TipsCapacity(), 0);
  Item("ReceptionCounter")->SetCurrentSkin(Skin("ReceptionCounter", 0));
  double rate = calculator->GetTipsPerMinute();
  EXPECT_EQ(rate, 3);  // of a leaf bed and a plain counter
  EXPECT_EQ(EconomyManager::TipsPerMinute(), 3);
  Reopen();
  // 20 minutes at 3 tips each make 60, while the whole day further down would make 4320 and stops
  // at the capacity.
  platform->Manual()->Advance(20 * 60);
  Open();
  EXPECT_EQ(counter->Tips(), 60);
  Reopen();
  platform->Manual()->Advance(24 * 3600);
  Open();
  EXPECT_EQ(counter->Tips(), counter->TipsCapacity());

  counter->SetTips(0);
  calculator->SetEnabled(false);
  Frame();
  platform->Manual()->Advance(10 * 60);
  calculator->SetEnabled(true);
  EXPECT_EQ(counter->Tips(), 30);
  counter->SetTips(counter->TipsCapacity());

  economy->SetSoftCurrency(0);
  // The capacity is 200, which the multiplier of 2 turns into 400, paid at once as no particles
  // are on show.
  counter->ClaimTips({}, 2);
  EXPECT_EQ(economy->SoftCurrency(), 400);
  EXPECT_EQ(counter->Tips(), 0);
}

}  // namespace
}  // namespace inn
