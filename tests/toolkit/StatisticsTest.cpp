/*
 * Tests counters that last for a session, counters that are saved, and the counting of sessions
 * and days. The fixture writes its own definition of the saved variables into a temporary folder
 * and restarts the game, so the controllers load that one. Listeners receive the new total after a
 * report, not the amount reported.
 */
#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "framework/time/NTimeManager.h"
#include "toolkit/records/PlayerSessionInfo.h"
#include "toolkit/records/StatisticsController.h"

namespace toolkit {
namespace {

using testing::ElementsAre;

struct Listener : engine::Tracked {
  void Hear(const std::string&, double value) { heard.push_back(value); }
  std::vector<double> heard;
};

class StatisticsTest : public engine::TestGame {
 protected:
  // The order matters: the file must exist and the root must point to it before StartAgain.
  // "Coins" is the one saved variable declared, which makes any other name unknown.
  StatisticsTest() {
    engine::WriteFile(assets.path + "/data/SaveManager/CollectionsNew.json", R"({
      "$type": "SaveController", "collections": [{"name": "PersistentPlayerStats", "variables": [
        {"name": "Coins", "type": "Double", "id": "1b4e28ba-2fa1-11d2-883f-0016d3cca427"}]}]})");
    engine::Assets::SetRoot(assets.path);
    StartAgain();
  }
  // The root outlives the test, so it is put back before later tests look for assets.
  ~StatisticsTest() override { engine::Assets::SetRoot(rootBefore); }

  // Initialised before the constructor body runs, so it still sees the old root.
  std::string rootBefore = engine::Assets::Root();
  engine::TempFolder assets;
};

TEST_F(StatisticsTest, SessionCountersTellTheirTotal) {
  auto* statistics = StatisticsController::Instance();
  Listener listener;
  statistics->ResetStatistic("Gold");
  statistics->SubscribeToStatistic("Gold", &listener, &Listener::Hear);
  EXPECT_EQ(statistics->ReportStatistic("Gold", 12.5), 12.5);
  statistics->ReportStatistic("Gold", 7.5);
  statistics->ResetStatistic("Gold");
  // The leading 0 is the current value, told on subscribing; the first reset came before the
  // listener did.
  EXPECT_THAT(listener.heard, ElementsAre(0, 12.5, 20, 0));
}

TEST_F(StatisticsTest, PersistentCountersKeepWholeAndLargeAmounts) {
  auto* statistics = StatisticsController::Instance();
  Listener listener;
  statistics->SubscribeToStatistic("Coins", &listener, &Listener::Hear);
  statistics->ReportPersistentStatistic("Coins", 3.9);
  statistics->ReportPersistentStatistic("Coins", 0.9);
  statistics->ReportPersistentStatistic("Coins", 5e9);
  statistics->ReportPersistentStatistic("Coins", NAN);
  // Fractions are dropped from each report: 3.9 adds 3 and 0.9 adds nothing, where a kept sum of
  // 4.8 would give 4. The large amount goes past 32 bits, and NAN is not even announced.
  EXPECT_THAT(listener.heard, ElementsAre(0, 3, 3, 5000000003));
  EXPECT_EQ(statistics->GetPersistentStatisticValue("Coins"), 5000000003);
  EXPECT_EQ(statistics->ReportPersistentStatistic("Unknown", 2.5), 2.5);
  // An undeclared name hands the amount back, but nothing is stored.
  EXPECT_EQ(statistics->GetPersistentStatisticValue("Unknown"), 0);
}

TEST_F(StatisticsTest, DaysAreCountedOnceEach) {
  std::vector<int> days;
  auto listen = [&days] {
    PlayerSessionInfo::DayChanged().Add(nullptr, [&days](int day) { days.push_back(day); });
  };
  PlayerSessionInfo::Instance();
  EXPECT_EQ(PlayerSessionInfo::CurrentSession(), 1);
  EXPECT_EQ(PlayerSessionInfo::CurrentDay(), 1);

  listen();
  run->Focus(true);
  EXPECT_EQ(PlayerSessionInfo::CurrentSession(), 2);
  framework::NTimeManager::OverwriteCurrentTime(engine::TimeSpan(5, 0, 0, 0));
  Play(61, 0.25);
  // A jump of five days counts as one new day, and the many frames afterwards do not count it
  // again.
  EXPECT_THAT(days, ElementsAre(2));
  EXPECT_EQ(PlayerSessionInfo::CurrentSession(), 2);

  platform->preferences.SetText("UserLastLogin", "long ago");
  StartAgain();
  // The restart dropped the earlier listener. This one is added before Instance, so a day wrongly
  // counted from the unreadable login date would be heard.
  listen();
  PlayerSessionInfo::Instance();
  platform->preferences.SetText("UserLastLogin", "2020-01-01 00:00:00");
  run->Focus(true);
  EXPECT_THAT(days, ElementsAre(2, 3));
}

}  // namespace
}  // namespace toolkit
