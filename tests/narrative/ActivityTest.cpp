// Who appears in a narrative scene, and what the save remembers of it.
#include <gmock/gmock.h>

#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"
#include "narrative/SceneGame.h"
#include "narrative/scenes/NActorActivityController.h"
#include "narrative/scenes/NInventoryItem.h"
#include "narrative/scenes/NRegionDatabase.h"
#include "narrative/scenes/NSceneUtility.h"

namespace narrative {
namespace {

using engine::DateTime;
using framework::SaveManager;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

class ActivityTest : public SceneGame {};

// Gives a member for an activity's JSON object without braces or comma, so the caller has to add
// those around it.
std::string Is(const std::string& character) {
  return R"("characters": ["FlowkitCharacters/Bandstand/)" + character + "\"]";
}

// Each case becomes an activity with one required variable, and its being unlocked is the result
// of the comparison. The four variables are saved with different types, as the type decides how
// the authored text is read.
TEST_F(ActivityTest, AppearsByWhatThePlayerHasDone) {
  SaveManager::SetPersistentVariable("System:Level", 4);
  SaveManager::SetPersistentVariable("System:CloudID", "abc");
  SaveManager::SetPersistentVariable("System:SaveDate", DateTime(2026, 3, 7, 9));
  SaveManager::SetPersistentVariable("Tutorial:Finished_7207", true);
  struct Case {
    const char *variable, *comparison, *value;
    bool holds;
  };
  // Dates are read day first: 05/03/2026 is 5 March, before the saved 7 March, whereas 3 May would
  // fail the case. Text knows only equality, so "abc" is not less than "b" but is less than or
  // equal to itself. A value that is no number fails, and a variable that does not exist fails
  // even NotEquals.
  std::vector<Case> cases{
      {"System:Level", "GreaterThan", "3", true},
      {"System:Level", "LessThanOrEquals", "3", false},
      {"System:Level", "Equals", "four", false},
      {"System:CloudID", "Equals", "abc", true},
      {"System:CloudID", "LessThan", "b", false},
      {"System:CloudID", "LessThanOrEquals", "abc", true},
      {"System:SaveDate", "GreaterThan", "05/03/2026", true},
      {"System:SaveDate", "LessThan", "08/03/2026", true},
      {"Tutorial:Finished_7207", "Equals", "true", true},
      {"Economy:SoftCurrency", "GreaterThan", "-1", false},
      {"Economy:SoftCurrency", "NotEquals", "1", true},
      {"No:Such", "NotEquals", "1", false},
  };
  std::vector<std::string> entries;
  for (const Case& c : cases) {
    // The entries are named C0, C1 and so on, to keep the names apart within one authored file.
    entries.push_back(engine::Format(
        R"("C{0}": {{"exclusions": {{"requiredSMVariables": [{{"variableGUID": "{1}", "compareOperator": "{2}", "comparedValue": "{3}"}]}}})",
        entries.size(), c.variable, c.comparison, c.value));
  }
  Author(entries);
  for (size_t i = 0; i < cases.size(); ++i) {
    const Case& c = cases[i];
    // Authored activities get their ids in the order they are written, from 3001 on, so case i is
    // activity 3001 + i. The other tests count on this too.
    EXPECT_EQ(Rules(3001 + static_cast<int>(i)).IsUnlocked(), c.holds)
        << c.variable << " " << c.comparison << " " << c.value;
  }
}

TEST_F(ActivityTest, AppearsOnlyWithinTheDatesSetForIt) {
  // The first has no rules and is open from the start; the second stays shut until a range has
  // been set for it.
  Author({R"("Usual": {})",
          R"("Waits": {"exclusions": {"availabilityMode": "WaitForAppearDateSet"}})"});
  EXPECT_TRUE(Rules(3001).IsUnlocked());
  EXPECT_FALSE(Rules(3002).IsUnlocked());
  DateTime now(2026, 1, 1, 12);
  for (int id : {3001, 3002}) {
    // Start and end both belong to the range, so one that lasts a single moment is open at that
    // moment. A start one tick later shuts even the activity that never asked for a date.
    Rules(id).SetAppearDateRange({now, now});
    EXPECT_TRUE(Rules(id).IsUnlocked());
    Rules(id).SetAppearDateRange({now.AddTicks(1), DateTime::MaxValue()});
    EXPECT_FALSE(Rules(id).IsUnlocked());
  }
}

// Another language of the device must not move the dates.
TEST_F(ActivityTest, ReadsDatesWhateverTheDeviceSpeaks) {
  NDateRange range({2026, 3, 7, 9, 5}, {2026, 4, 1});
  // Written before the culture changes and read after it, so the text must not depend on the
  // culture in force.
  std::string text = range.ToString();
  std::string old = "start: 07/03/2026 09:05:00, end: 01/04/2026 00:00:00";
  engine::Culture before = engine::Culture::Current();
  engine::Culture::SetCurrent({"dd/MM/yyyy", "HH:mm:ss"});
  for (const std::string& written : {text, old}) {
    EXPECT_EQ(NDateRange::FromString(written).StartDate(), range.StartDate()) << written;
    EXPECT_EQ(NDateRange::FromString(written).EndDate(), range.EndDate()) << written;
  }
  // The culture is shared by the whole process and would otherwise leak into later tests. The
  // checks above are EXPECT and do not return, so this line is reached even when they fail.
  engine::Culture::SetCurrent(before);
  // An end that cannot be read becomes the latest possible date, so such a range never runs out.
  EXPECT_EQ(NDateRange::FromString("start: soon, end: later").EndDate(), DateTime::MaxValue());
}

// Saves a state, changes all of it, and restores the backup: dates, overwritten activities and the
// wait must all be the old ones, with nothing surviving in objects already in memory.
TEST_F(ActivityTest, MeetsNothingOfAReplacedSave) {
  Author({R"("A": {"exclusions": {"appearMode": "OnlyShowThis"}})"});
  Rules(3001).SetAppearDateRange({{2026, 1, 1}, {2026, 2, 1}});
  Scene().RuntimeData().SetOverwrittenActivities({3001});
  // Serialize comes first so that the values just set are in the save from which the backup is
  // made.
  SaveManager::Serialize();
  std::string backup = SaveManager::MakeBackup();

  Rules(3001).SetAppearDateRange({{2027, 1, 1}, {2027, 2, 1}});
  Scene().RuntimeData().SetOverwrittenActivities({});
  ASSERT_TRUE(Runtime::OverwrittenWaitActivity::Overwrite(3001, engine::TimeSpan(0, 2, 0, 0)));
  // Makes sure that there is a wait to lose; otherwise the last check would pass without proving
  // anything.
  ASSERT_TRUE(Runtime::OverwrittenWaitActivity::ActivityData());

  ASSERT_TRUE(SaveManager::RestoreBackup(backup));
  EXPECT_EQ(Rules(3001).AppearDateRange().StartDate(), DateTime(2026, 1, 1));
  EXPECT_THAT(Scene().RuntimeData().OverwrittenActivities(), ElementsAre(3001));
  EXPECT_FALSE(Runtime::OverwrittenWaitActivity::ActivityData());
}

// --- Choosing -----------------------------------------------------------------------------------

TEST_F(ActivityTest, ComesWithWhatItNeedsAndWithoutWhatItShutsOut) {
  // Probabilities of 0 and 100 and empty time intervals, which never open, keep chance out of the
  // result.
  Author({
      R"("Always": {})",
      R"("Never": {"exclusions": {"alwaysShow": false, "showProbability": 0}})",
      R"("Surely": {"exclusions": {"alwaysShow": false, "showProbability": 100}})",
      R"("Pair": {"exclusions": {"requiredActivities": ["Partner"]}})",
      R"("Partner": {"exclusions": {"requiredActivities": ["Pair"]}})",
      R"("Lonely": {"exclusions": {"requiredActivities": ["Locked"]}})",
      R"("Locked": {"exclusions": {"timeInterval": []}})",
      R"("Choosy": {"exclusions": {"optionalRequiredActivities": ["Locked", "Always"]}})",
      R"("Jealous": {"exclusions": {"excludedActivities": ["Shy"]}})",
      R"("Shy": {})",
  });
  // Pair and Partner need each other and both come, so a circle of requirements must not shut
  // itself out. Lonely falls with Locked, Choosy is content with one of its two, and Shy stays
  // away because Jealous excludes it.
  EXPECT_THAT(Select(),
              UnorderedElementsAre("Always", "Surely", "Pair", "Partner", "Choosy", "Jealous"));
}

// Five activities share two characters, so two are chosen each time. Which Wilma comes is left to
// chance, and only the count is checked for her, but the prioritized Fern always wins over the
// plain one.
TEST_F(ActivityTest, HasEveryCharacterOnce) {
  Author({
      "\"Wilma1\": {" + Is("Wilma") + "}",
      "\"Wilma2\": {" + Is("Wilma") + "}",
      "\"Wilma3\": {" + Is("Wilma") + "}",
      "\"FernToday\": {" + Is("Fern") +
          R"(, "exclusions": {"prioritizeWhenDateModifierIsInRange": true}})",
      "\"Fern\": {" + Is("Fern") + "}",
  });
  for (int i = 0; i < 20; ++i) {
    std::vector<std::string> chosen = Select();
    ASSERT_EQ(chosen.size(), 2u);
    EXPECT_THAT(chosen, testing::Contains("FernToday"));
    EXPECT_THAT(Select({3002}), ElementsAre("Wilma2", "FernToday"))
        << "whoever is called comes first";
    // A new seed for each of the 20 rounds; with the same one they would all repeat the first
    // draw.
    Runtime::RegenerateSeed();
  }
}

TEST_F(ActivityTest, FollowsACall) {
  Author({
      R"("Host": {"exclusions": {"timeInterval": [], "overwrittenActivities": ["Guest"]}})",
      R"("Guest": {"exclusions": {"timeInterval": []}})",
      R"("Other": {})",
  });
  // A call overrules the empty time interval of the host and of the guest it brings along. The
  // unknown id 3999 is passed over, and Other still joins on its own account.
  EXPECT_THAT(Select({3001, 3999}), ElementsAre("Host", "Guest", "Other"));
  // With the flag set, only those called come, and Other stays away.
  EXPECT_THAT(Select({3002}, true), ElementsAre("Guest"));
}

// Whoever edits the data hears of a mistake once; everybody else is there.
TEST_F(ActivityTest, LeavesOutWhatIsBroken) {
  for (
      const char* broken :
      {R"("exclusions": {"dateModifier": [{"lapseFlags": "Date", "internalDate": {"fromDate": "2026-31-12", "toDate": "x"}}]})",
       R"("exclusions": {"dateModifier": [{"lapseFlags": "Hour", "internalHour": {"mode": "Range", "lapse": [4]}}]})",
       R"("exclusions": {"dateModifierPreset": "Nowhere"})", R"("colour": "red")",
       R"("$type": "NoActivity")"}) {
    // Made anew in each round, so it holds the errors of that round alone.
    engine::LogCapture log;
    // Good refers to the broken entry. That reference must neither keep Good out nor cause a
    // second message.
    Author({R"("Good": {"exclusions": {"excludedActivities": ["Bad"]}})",
            std::string("\"Bad\": {") + broken + "}"});
    EXPECT_THAT(Select(), ElementsAre("Good")) << broken;
    auto errors = log.Texts(LogLevel::Error);
    ASSERT_EQ(errors.size(), 1u) << broken << testing::PrintToString(errors);
    // The message has to name the file and the entry, so that whoever edits the data can find the
    // mistake.
    EXPECT_THAT(errors[0], testing::StartsWith("data/ActivityDatabase/Three.json (Bad): "));
    // The next round writes another Bad under the same name, and the game has to load it afresh.
    StartAgain();
  }
}

// --- Scenes -------------------------------------------------------------------------------------

TEST_F(ActivityTest, StaysTheSameWithinTheHour) {
  // Twelve activities at 50 percent can come in 4096 combinations, so the same set twice is hardly
  // luck.
  std::vector<std::string> entries;
  for (int i = 0; i < 12; ++i) {
    entries.push_back("\"A" + std::to_string(i) +
                      R"(": {"exclusions": {"alwaysShow": false, "showProbability": 50}})");
  }
  Author(entries);
  NSceneManager::Initialize();
  // Returns the names and not the activities, so the lists can still be compared once the scene is
  // gone.
  auto enter = [&] {
    NSceneManager::ChangeToSceneWithoutTransition(kScene, {}, true);
    std::vector<std::string> there = Names(NSceneManager::CurrentScene()->GeneratedActivities());
    return there;
  };
  auto leave = [&] {
    NSceneManager::LeaveCurrentScene();
    // The scene's objects are looked for only after a frame has run, when the leaving is complete.
    Frame();
    EXPECT_FALSE(engine::FindFirst<NActivityController>());
  };
  std::vector<std::string> first = enter();
  leave();
  // The last minute of the hour in which the scene was first entered, so the draw must not have
  // changed yet.
  SetTime({2026, 1, 1, 12, 59});
  EXPECT_EQ(enter(), first);

  // What a reload brings stays for those who come back.
  NSceneManager::ReloadCurrentSceneWithoutTransition({}, true);
  std::vector<std::string> reloaded = Names(NSceneManager::CurrentScene()->GeneratedActivities());
  leave();
  EXPECT_EQ(enter(), reloaded);
  leave();
  // Ends the game and starts another, so the same visitors can only come from what was saved.
  run->Quit();
  StartAgain();
  NSceneManager::Initialize();
  EXPECT_EQ(enter(), reloaded) << "also after a new start";
  leave();

  SetTime({2026, 1, 1, 13});
  enter();
  // Asks for the seed and does not compare the names, since a new draw may happen to give the same
  // set.
  EXPECT_TRUE(Runtime::SeedChangedInLastLoad());
}

TEST_F(ActivityTest, WaitsAloneUntilItIsOver) {
  Author({R"("Usual": {})", R"("Storm": {"exclusions": {"appearMode": "OnlyShowThis"}})"});
  NSceneManager::Initialize();
  using Wait = Runtime::OverwrittenWaitActivity;
  engine::LogCapture log;
  // Only an activity with an appear mode can be waited for; any other is refused and the log says
  // why.
  EXPECT_FALSE(Wait::Overwrite(3001, engine::TimeSpan(0, 2, 0, 0)));
  EXPECT_TRUE(log.Has(LogLevel::Error, "Activity 3001 doesn't has AppearMode"));
  ASSERT_TRUE(Wait::Overwrite(3002, engine::TimeSpan(0, 2, 0, 0)));
  // Reloads the scene first, because the activities are chosen when it is loaded and not while it
  // is open.
  auto shown = [] {
    NSceneManager::ReloadCurrentSceneWithoutTransition({}, true);
    return Names(NSceneManager::CurrentScene()->GeneratedActivities());
  };
  NSceneManager::ChangeToSceneWithoutTransition(kScene, {}, true);
  EXPECT_THAT(shown(), ElementsAre("Storm"));
  SetTime({2026, 1, 1, 15});
  // The wait began at 12:00 for two hours, so at 15:00 it is an hour over. The time left stops at
  // zero and does not go negative, and Storm keeps the scene until EndOverwrite is called.
  EXPECT_EQ(Wait::LeftWaitTime(), engine::TimeSpan());
  EXPECT_THAT(shown(), ElementsAre("Storm")) << "nobody has ended it";
  Wait::EndOverwrite();
  EXPECT_THAT(shown(), ElementsAre("Usual"));
}

TEST_F(ActivityTest, TakesItsItemOnce) {
  auto* item = framework::InventoryDatabase::GetAllItems().front();
  // The limit is set before the amount, so that the 5 items fit under it.
  item->SetTopAmount(9, false);
  item->SetAmount(5);
  Author({R"("Hungry": {"exclusions": {"consumableItems": [{"itemData": ")" + item->Path() +
          "\"}]}}"});
  NSceneManager::Initialize();
  NSceneManager::ChangeToSceneWithoutTransition(kScene, {}, true);
  // Building the scene a second time must not take a second item: 5 becomes 4 and not 3.
  NSceneManager::ReloadCurrentSceneWithoutTransition({}, true);
  EXPECT_EQ(item->GetAmount(), 4);
}

// --- The game's own scene -----------------------------------------------------------------------

TEST_F(ActivityTest, DressesActorsForTheDay) {
  // Sets the date before the actor is made, so that it is dressed for that day. A hat that is
  // hidden and one without a picture both count as no hat and give an empty path.
  auto hatOn = [&](DateTime date) {
    SetTime(date);
    auto* source = engine::Assets::Load<NActorActivityController>("story/BandstandActors/Rocco");
    auto* rocco = engine::Instantiate(source);
    auto* hat = rocco->Owner()->Find("Look/Cloth_hat_Head");
    auto* sprite = hat->Get<engine::SpriteRenderer>()->Picture();
    return hat->IsActive() && sprite ? sprite->Path() : "";
  };
  EXPECT_EQ(hatOn({2026, 12, 24}), "story/hat-winter");
  EXPECT_EQ(hatOn({2026, 10, 31}), "story/hat-pumpkin");
  EXPECT_EQ(hatOn({2026, 7, 1}), "");
}

TEST_F(ActivityTest, KnowsItsKinds) {
  // Goes from the kind to its system type and back, so a new kind needs an entry with a type of
  // its own; two kinds that share one would fail here.
  for (NActivityType kind : NActivityType::Declared()) {
    const auto* info = NActivityUtility::GetRequiredActivityInfoByType(kind);
    ASSERT_TRUE(info) << kind.Name();
    EXPECT_EQ(*NActivityUtility::GetActivityTypeFromSystemType(*info->SystemType->id), kind);
  }
  for (NSceneType kind : NSceneType::Declared())
    EXPECT_TRUE(NSceneUtility::GetRequiredSceneInfoByType(kind)) << kind.Name();
  NSceneData* bandstand = NActivityDatabase::GetSceneById(1);
  // Counts activities in the game's own data, so giving the scene another actor means changing
  // this number.
  EXPECT_EQ(bandstand->FindActivitiesOfSystemType<NActorActivityData>().size(), 3u)
      << "the skies are a kind of their own";
  // The cast turns a negative region into a huge number, so one comparison checks both ends of the
  // range.
  EXPECT_LT(static_cast<size_t>(bandstand->OwnerRegion()),
            NRegionDatabase::Instance()->RegionNames().size());
}

TEST_F(ActivityTest, SomeItemsAreUnique) {
  Write("data/Item", R"({"$type": "NInventoryItem"})");
  auto* item = engine::Assets::Load<NInventoryItem>("Item");
  // Authored without any limit, the item is unique by default.
  EXPECT_TRUE(item->isUnique());
  // An item is unique when the whole part of its limit is 1: 1.5 counts as 1, 0.9 as 0. Infinity
  // has no whole part that an int could hold and must be handled without converting it.
  for (auto [limit, isUnique] :
       {std::pair{1.5f, true}, {2, false}, {0.9f, false}, {INFINITY, false}}) {
    item->topLimit = limit;
    EXPECT_EQ(item->isUnique(), isUnique) << limit;
  }
}

// The bandstand through a whole year, hour by hour.
TEST_F(ActivityTest, FillsTheBandstandAllYear) {
  SaveManager::SetPersistentVariable("Tutorial:Finished_9770", true);
  NSceneData* bandstand = NActivityDatabase::GetSceneById(1);
  ASSERT_TRUE(bandstand);
  EXPECT_TRUE(bandstand->Exclusions().IsUnlocked());
  auto* house = engine::Assets::Load<framework::InventoryItemData>("Inventory/Items/Zones/House");
  std::map<std::string, int> hours;
  for (DateTime now(2026, 1, 1); now < DateTime(2027, 1, 1); now = now.AddHours(1)) {
    SetTime(now);
    // The inn grows from month to month.
    SaveManager::SetPersistentVariable("System:Level", 8 + now.Month());
    // In July the player gets a house.
    if (now == DateTime(2026, 7, 1)) house->SetAmount(1);
    // Run after the clock is set, so that each of the 8760 hours draws with a seed of its own; the
    // check below stops the test if the old one was kept.
    Runtime::Initialize();
    ASSERT_TRUE(Runtime::SeedChangedInLastLoad());
    int visitors = 0, skies = 0;
    std::set<const TovraCharacter*> characters;
    for (NActivityData* activity : NActivitiesFilter(*bandstand, {}, true).AutomaticFilter(false)) {
      // Counted by name, for the totals after the loop.
      ++hours[activity->Name()];
      EXPECT_TRUE(activity->Exclusions().IsUnlocked());
      skies += activity->Type() == NActivityType::Background;
      auto* visitor = dynamic_cast<NCharacterActivityData*>(activity);
      // Activities without characters, such as the skies, are no visitors.
      if (!visitor) continue;
      ++visitors;
      // insert reports false for a character already there, so nobody may be in two activities in
      // the same hour.
      for (const TovraCharacter* c : visitor->Characters())
        EXPECT_TRUE(characters.insert(c).second);
    }
    EXPECT_EQ(skies, 1) << engine::ToText(now);
    EXPECT_GE(visitors, 1) << engine::ToText(now) << ": nobody is there";
  }
  // Must come before the lookups below, since operator[] adds a missing name with 0 hours and
  // contains would then find it.
  for (const auto& activity : bandstand->Activities())
    EXPECT_TRUE(hours.contains(activity->Name())) << activity->Name();
  // The totals are exact and belong to 2026: Merle is there for 8 full days, Otto for 12 hours on
  // 104 days, the Dance for 4 hours on 52. That year has 53 Thursdays and 52 of every other
  // weekday, so another year in the loop may need other numbers.
  EXPECT_EQ(hours["Merle"], 8 * 24);
  EXPECT_EQ(hours["Otto"], 104 * 12);
  EXPECT_EQ(hours["Dance"], 52 * 4);
}

}  // namespace
}  // namespace narrative
