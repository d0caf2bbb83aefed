// What brings the player back, day after day, whatever the clock does.
#include "LivingInn.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "house_activities/RoadmapController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/economy/DailyRewardsManager.h"
#include "inn/quests/QuestsController.h"
#include "toolkit/records/PlayerSessionInfo.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {
namespace {

using engine::DateTime;

class CalendarTest : public LivingInn {
 protected:
  // The clock is set before the game starts again, so everything that looks at the date while
  // loading sees this day.
  CalendarTest() {
    At({2026, 2, 25, 18});
    Reopen();
  }
  void At(DateTime date) { platform->Manual()->SetUtcNow(date); }
  // As after coming back from the background.
  void Return() {
    run->Focus(false);
    run->Focus(true);
    Frame();
  }
  static DailyRewardsManager* Gifts() {
    return engine::Assets::Load<DailyRewardsManager>("calendar/DailyRewards");
  }
  // Gives the number of the reward, from 1, or 0 when there is none today.
  int Claim() {
    if (Gifts()->IsCurrentDayClaimed()) return 0;
    int day = Gifts()->GetCurrentDay() + 1;
    Gifts()->ClaimTodayReward({}, 1);
    // Pays out what is still on its way, so that a balance read afterwards is complete.
    economy->InFlight().Settle();
    return day;
  }
  void Report(const std::string& statistic, double value) {
    toolkit::StatisticsController::Instance()->ReportPersistentStatistic(statistic, value);
  }
  static QuestDescriptionData* Quest(const std::string& path) {
    return engine::Assets::Load<QuestDescriptionData>("quests/" + path);
  }
};

TEST_F(CalendarTest, GivesOneRewardADay) {
  struct Visit {
    DateTime date;
    int reward;
    // Added to the UTC date. 22:00 on 3 March with 3 hours is already 01:00 on the 4th and earns
    // reward 4; 01:00 UTC on the 4th is the same local day and earns none.
    int offsetHours = 0;
  };
  // Local time decides; days without a visit skip nothing.
  const Visit visits[] = {
      {{2026, 2, 25, 18}, 1},        {{2026, 2, 25, 23, 59}, 0},    {{2026, 2, 26, 0, 1}, 2},
      {{2026, 3, 3, 12}, 3},         {{2026, 3, 3, 22}, 4, 3},      {{2026, 3, 4, 1}, 0, 3},
      {{2026, 3, 28, 23, 30}, 5, 1}, {{2026, 3, 29, 21, 30}, 0, 2}, {{2026, 3, 29, 22, 30}, 6, 2},
      {{2028, 2, 28, 12}, 7},        {{2028, 2, 29, 12}, 8},        {{2028, 3, 1, 12}, 9},
      {{2031, 1, 1, 12}, 10},
  };
  for (const Visit& visit : visits) {
    // Clock and offset are both set before claiming, as the local day follows from the two
    // together.
    platform->Manual()->SetLocalOffset(engine::TimeSpan(0, visit.offsetHours, 0, 0));
    At(visit.date);
    EXPECT_EQ(Claim(), visit.reward) << engine::ToText(visit.date);
  }
  // Back in time the same one may be had again, but no later one.
  At({2026, 3, 1});
  // Reward 10 comes a second time instead of 11, so turning the clock back gains nothing further
  // along, and the repeat is again limited to one.
  EXPECT_EQ(Claim(), 10);
  EXPECT_EQ(Claim(), 0);
}

TEST_F(CalendarTest, PaysThirtyDaysInOrder) {
  double gems = economy->HardCurrency();
  for (int day = 1; day <= 30; ++day) {
    // A restart every fifth day shows that the count comes from the save and not from memory.
    if (day % 5 == 0) Reopen();
    EXPECT_EQ(Claim(), day);
    platform->Manual()->Advance(engine::TimeSpan::FromDays(1));
    Return();
  }
  // Of two authored weeks, two later ones and two days.
  EXPECT_EQ(economy->HardCurrency() - gems, 22 + 21 + 25 + 25 + 4);
  EXPECT_TRUE(
      engine::Assets::Load<CharacterData>("inn/Managers/Bellboy")->UnlockData().IsUnlocked());
}

TEST_F(CalendarTest, BeginsDailyQuestsAnewEachDay) {
  QuestDescriptionData* invite = Quest("Daily/Invite");
  QuestDescriptionData* all = Quest("Daily/All");
  EXPECT_FALSE(invite->CanBeClaimed());
  Report("DailyInvite", 25);
  ASSERT_TRUE(invite->CanBeClaimed());
  invite->ClaimQuest(0, 0);
  EXPECT_TRUE(invite->IsClaimed());
  // This quest counts the other daily quests that were claimed, so one claim moves it by one.
  EXPECT_EQ(all->Progress(), 1);
  EXPECT_EQ(all->Target(), 5);

  Reopen();
  // Fetched again, because the pointer from before belongs to the ended game.
  invite = Quest("Daily/Invite");
  EXPECT_TRUE(invite->IsClaimed());
  EXPECT_EQ(invite->Progress(), 25);

  // Open over midnight, and after days away.
  for (DateTime date : {DateTime(2026, 2, 26, 0, 0, 30), DateTime(2026, 3, 9, 8)}) {
    // Makes some progress first; otherwise the second date would find a zero left from the first
    // and prove nothing.
    invite->Add();
    At(date);
    Return();
    EXPECT_FALSE(invite->IsClaimed());
    EXPECT_EQ(invite->Progress(), 0) << engine::ToText(date);
  }
  Report("DailyInvite", 3);
  // An earlier date isn't a new day, so the quest keeps its progress.
  At({2026, 1, 1});
  Return();
  EXPECT_EQ(invite->Progress(), 3) << "the clock was set back";
}

TEST_F(CalendarTest, LeadsAchievementsThroughLevels) {
  QuestDescriptionData* staff = Quest("Achievements/HireStaff");
  std::vector<double> targets;
  for (int level = 0; level < 6; ++level) targets.push_back(staff->GetLevelTarget(level));
  EXPECT_THAT(targets, testing::ElementsAre(1, 3, 5, 7, 9, 11));
  // Steps of 2 from 1 would give 19 at level 9, but the target stops at 15.
  EXPECT_EQ(staff->GetLevelTarget(9), 15) << "its limit";

  Report("AchievementHireStaff", 4);
  staff->ClaimQuest(0, 0);
  EXPECT_EQ(staff->SaveData().CurrentLevel, 1);
  // A count of 4 covers the targets 1 and 3 but not 5, so two claims succeed and a third isn't
  // offered.
  staff->ClaimQuest(0, 0);
  EXPECT_FALSE(staff->CanBeClaimed());
  // Measured within the level, from the last target to the next: (4 - 3) / (5 - 3).
  EXPECT_FLOAT_EQ(static_cast<float>(staff->ProgressNormilized()), 0.5f);

  // Reports add up: 4 + 11 = 15 reaches the limit, so the remaining levels can be claimed one
  // after another.
  Report("AchievementHireStaff", 11);
  while (staff->CanBeClaimed()) staff->ClaimQuest(0, 0);
  EXPECT_TRUE(staff->IsClaimed());
  Reopen();
  EXPECT_TRUE(Quest("Achievements/HireStaff")->IsClaimed());
}

TEST_F(CalendarTest, CountsWhatThePlayerOwns) {
  QuestDescriptionData* furniture = Quest("Achievements/Furniture");
  double before = furniture->Progress();
  int told = 0;
  // Listens before buying, as the quest must announce the change by itself and not just give the
  // right number when asked.
  furniture->QuestUpdated.Add(nullptr, [&](QuestDescriptionData*) { ++told; });
  economy->SetSoftCurrency(1000);
  ASSERT_TRUE(Buy(Item("rooms/Furniture/Room2"), 0));
  EXPECT_EQ(furniture->Progress(), before + 1);
  EXPECT_GT(told, 0);
  EXPECT_GT(furniture->Limit(), 60);
}

TEST_F(CalendarTest, AsksNothingNewOfWhoOwnsAll) {
  QuestDescriptionData* quest = Quest("Daily/BuyFurniture");
  economy->SetSoftCurrency(0);
  EXPECT_FALSE(quest->CanBeClaimed()) << "money can be earned";
  for (FurnitureData* item : engine::Assets::LoadAll<FurnitureData>("inn/rooms/")) {
    // Choosing a skin makes it owned, so after the loop there is nothing left to buy and the quest
    // counts as fulfilled.
    for (FurnitureSkinData* skin : item->Skins()) item->SetCurrentSkin(skin);
  }
  EXPECT_TRUE(quest->CanBeClaimed());
}

TEST_F(CalendarTest, ADamagedQuestBeginsAnew) {
  // Stored JSON that breaks off in the middle of a value, put where the quest keeps its state.
  framework::SaveManager::SetPersistentVariable<std::string>("QuestsAndAchievements:DailyInvite",
                                                             "{\"IsClaimed\": tr");
  Reopen();
  EXPECT_FALSE(Quest("Daily/Invite")->IsClaimed());
  // One unreadable quest must not stop the others from being set up.
  EXPECT_TRUE(QuestsController::Instance()->IsInitialized());
}

TEST_F(CalendarTest, ShowsTheWayOnceADay) {
  auto* roadmap = engine::Assets::Load<house_activities::RoadmapController>("calendar/Roadmap");
  EXPECT_TRUE(roadmap->ShouldTriggerConstructorDialog(true));
  roadmap->RegisterLastOpenedDate();
  EXPECT_FALSE(roadmap->ShouldTriggerConstructorDialog(true));
  // One minute after midnight is enough: the date counts, not the hours since the last time.
  At({2026, 2, 26, 0, 1});
  EXPECT_TRUE(roadmap->ShouldTriggerConstructorDialog(true));
  // The new day hasn't been registered yet, so the answer would still be yes. With every zone open
  // there is no way left to show, and that alone turns it to no.
  for (ZoneData* zone : hotel->Zones()->Zones()) {
    zone->SetUnlocked();
    zone->UnlockData().SetStatus(UnlockData::AvailableStatus::Available);
  }
  EXPECT_FALSE(roadmap->ShouldTriggerConstructorDialog(true));
}

}  // namespace
}  // namespace inn
