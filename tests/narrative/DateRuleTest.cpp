// When things are there, by date and by the hour.
#include <gmock/gmock.h>

#include "narrative/SceneGame.h"
#include "narrative/scenes/NDateModifier.h"

namespace narrative {
namespace {

using engine::DateTime;
using testing::ElementsAre;

class DateRuleTest : public SceneGame {
 protected:
  // `groups` as authors write them.
  const NDateModifier& Rule(const std::string& groups) {
    // A new name for each rule, because the asset store hands out the same preset again when a
    // name is loaded twice.
    std::string name = "Rule" + std::to_string(++_rules);
    Write("data/" + name, R"({"$type": "NDateModifierPreset", "dateModifier": [)" + groups + "]}");
    auto* preset = engine::Assets::Load<NDateModifierPreset>(name);
    // A preset that doesn't load is recorded as a failure, and the caller gets an empty rule
    // instead of a null reference. That rule is static because it is returned by reference.
    EXPECT_TRUE(preset) << groups;
    static const NDateModifier kNone;
    return preset ? preset->DateModifier() : kNone;
  }

 private:
  int _rules = 0;
};

TEST_F(DateRuleTest, HoldsOnItsDates) {
  struct Case {
    std::string group;
    std::vector<DateTime> yes, no;
  };
  // The half hour shows that a closing hour counts in full: with a range up to 2, 2:30 still holds
  // and 3:30 doesn't.
  auto hour = [](int h) { return DateTime(2026, 5, 4, h, 30); };
  auto day = [](int month, int d) { return DateTime(2026, month, d, 12); };
  // Without a mode, "lapse" lists single values: [9, 17] holds at 9:30 but not at 12:30. A Range
  // runs from the first to the last and may wrap, so [22, 2] crosses midnight. Months and weekdays
  // count from 0 in a list but from 1 in a Range: a listed month 11 is December, while the range
  // [11, 2] begins in November; a listed weekday 0 is Monday, while the range [6, 7] is Saturday
  // and Sunday.
  for (
      const Case& c : std::vector<Case>{
          {R"({"lapseFlags": "Hour", "internalHour": {"mode": "Range", "lapse": [22, 2]}})",
           {hour(23), hour(1), hour(2)},
           {hour(3), hour(21)}},
          {R"({"lapseFlags": "Hour", "internalHour": {"lapse": [9, 17]}})", {hour(9)}, {hour(12)}},
          {R"({"lapseFlags": "Month", "internalMonth": {"lapse": [11]}})",
           {day(12, 5)},
           {day(11, 5)}},
          {R"({"lapseFlags": "Month", "internalMonth": {"mode": "Range", "lapse": [11, 2]}})",
           {day(11, 1), day(1, 1), day(2, 28)},
           {day(3, 1), day(10, 31)}},
          // 4 May 2026 is a Monday.
          {R"({"lapseFlags": "WeekDay", "internalWeekDay": {"lapse": [0, 6]}})",
           {day(5, 4), day(5, 10)},
           {day(5, 5), day(5, 9)}},
          {R"({"lapseFlags": "WeekDay", "internalWeekDay": {"mode": "Range", "lapse": [6, 7]}})",
           {day(5, 9), day(5, 10)},
           {day(5, 8), day(5, 11)}},
          {R"({"lapseFlags": "MonthDay", "internalMonthDay": {"mode": "Range", "lapse": [28, 3]}})",
           {day(5, 30), day(5, 2)},
           {day(5, 4)}},
          {R"({"lapseFlags": "Date", "internalDate": {"fromDate": "2020-12-20", "toDate": "2020-01-10"}})",
           {day(1, 1), day(12, 25)},
           {day(1, 11), day(12, 1)}},
          {R"({"lapseFlags": "Event", "internalDaysEvent": {"waitDays": 1, "showDays": 1}})",
           {DateTime(1, 1, 2)},
           {DateTime(1, 1, 1), DateTime(1, 1, 3)}},
          {R"({"lapseFlags": "WeekDay Hour", "internalWeekDay": {"lapse": [0]}, "internalHour": {"lapse": [12]}})",
           {day(5, 4)},
           {hour(13), day(5, 5)}},
          {"{}", {hour(0)}, {}},
      }) {
    // Dates compare without their year, so a span written for 2020 holds in 2026 and may pass New
    // Year. An event counts days from the first of year 1: with one day to wait and one to show,
    // only the second day holds. Several flags must all agree: Monday with hour 12 fails on Monday
    // at 13:30 and on Tuesday at noon. A group without flags holds at any time.
    const NDateModifier& rule = Rule(c.group);
    for (DateTime date : c.yes)
      EXPECT_TRUE(rule.TimeInRange(date)) << c.group << engine::ToText(date);
    for (DateTime date : c.no)
      EXPECT_FALSE(rule.TimeInRange(date)) << c.group << engine::ToText(date);
  }
}

TEST_F(DateRuleTest, FindsTheNextDateThatHolds) {
  struct Case {
    std::string group;
    DateTime from, next;
  };
  std::string fifteenth = R"({"lapseFlags": "MonthDay", "internalMonthDay": {"lapse": [15]}})";
  // Despite its name, TimeRemaining gives a date. It looks at later days and moves on to the next
  // full hour: 4 May 10:30 leads to 5 May 11:00, and the fifteenth, asked for on 20 December at
  // 8:00, leads to 15 January at 9:00. From 23:30, or without any group, the date comes back
  // unchanged.
  for (const Case& c : std::vector<Case>{
           {"{}", DateTime(2026, 5, 4, 10, 30), DateTime(2026, 5, 5, 11)},
           {fifteenth, DateTime(2026, 12, 20, 8), DateTime(2027, 1, 15, 9)},
           {"{}", DateTime(2026, 5, 4, 23, 30), DateTime(2026, 5, 4, 23, 30)},
           {"", DateTime(2026, 5, 4), DateTime(2026, 5, 4)},
       }) {
    EXPECT_EQ(Rule(c.group).TimeRemaining(c.from), c.next) << c.group;
  }
  // The two calls below take no date, so the clock has to be set before them.
  SetTime({2026, 5, 4, 10});
  const NDateModifier& june = Rule(
      R"({"lapseFlags": "Month MonthDay", "internalMonth": {"lapse": [5]}, "internalMonthDay": {"lapse": [3, 31]}})");
  EXPECT_EQ(june.GetStartDate(), DateTime(2026, 6, 3));
  // The listed month 5 is June, counted from 0, but the days count from 1. June has no 31st, so
  // the end falls on the last second of the 30th.
  EXPECT_EQ(june.FindNearestEndDate(), DateTime(2026, 6, 30, 23, 59, 59));
}

TEST_F(DateRuleTest, HoldsForNamedValues) {
  Write("data/Outfits", R"({"$type": "ActorDressDataCollection", "dressDataEvents": [
    {"dateModifier": {"conditions": [
      {"conditionFlags": "Boolean", "internalBoolean": {"condition": {"conditionName": "Rain", "active": true}}},
      {"conditionFlags": "Boolean", "internalBoolean": {"condition": {"conditionName": "Snow"}}}]}},
    {"dateModifier": {"conditions": [{"internalBoolean": {"condition": {"conditionName": "Rain"}}}]}},
    {}]})");
  const auto& events = engine::Assets::Load<ActorDressDataCollection>("Outfits")->DressDataEvents();
  // This rule wants Rain to be true and, as "active" is left out, Snow to be false.
  const NDateModifierReference& wet = events[0].dateModifier;
  struct Case {
    const char* name;
    engine::Argument value;
    bool holds;
  };
  // Values are read as truth values before they are compared: 1 and "true" pass for Rain, and 0.0
  // passes for Snow. A text such as "wet" or "some" matches neither state. A name that the rule
  // doesn't mention fails, whatever its value.
  for (const Case& c : std::vector<Case>{{"Rain", true, true},
                                         {"Rain", false, false},
                                         {"Rain", 1, true},
                                         {"Rain", "true", true},
                                         {"Rain", "wet", false},
                                         {"Snow", 0.0, true},
                                         {"Snow", "some", false},
                                         {"Hail", false, false}}) {
    EXPECT_EQ(wet.CompareCondition(c.name, c.value), c.holds) << c.name << c.value.index();
  }
  // Without conditionFlags the condition on Rain doesn't count, so even an unknown name passes.
  EXPECT_TRUE(events[1].dateModifier.CompareCondition("Hail", true)) << "switched off";
  EXPECT_TRUE(events[2].dateModifier.CompareCondition("Hail", true)) << "without any";

  auto conditions = wet.GetConditions();
  // Stops here if the list is missing or short, since the lines below read its first element.
  ASSERT_TRUE(conditions && conditions->size() == 2);
  EXPECT_EQ(conditions->front().conditionName, "Rain");
  EXPECT_EQ(conditions->front().value, engine::Argument(true));
  EXPECT_FALSE(events[2].dateModifier.GetConditions());
}

TEST_F(DateRuleTest, ChangesTheRuleThatItRefersTo) {
  Write("data/Shared", R"({"$type": "NDateModifierPreset"})");
  Write("data/Outfits", R"({"$type": "ActorDressDataCollection", "dressDataEvents": [
    {"dateModifier": {"mode": "Preset", "modifierPreset": "Shared"}}, {}]})");
  const auto& events = engine::Assets::Load<ActorDressDataCollection>("Outfits")->DressDataEvents();
  // Copies, so that the setters can be called. The first still refers to the preset by name; the
  // second carries a rule of its own.
  NDateModifierReference shared = events[0].dateModifier, own = events[1].dateModifier;
  const NDateModifier& mornings =
      Rule(R"({"lapseFlags": "Hour", "internalHour": {"mode": "Range", "lapse": [6, 11]}})");
  const DateTime noon(2026, 5, 4, 12);

  // Sets the reference's own rule, which isn't consulted as long as its mode is Preset: noon still
  // holds.
  shared.SetModifierInstance(mornings);
  EXPECT_TRUE(shared.TimeInRange(noon)) << "the shared rule counts";
  // The groups, on the other hand, go through to the preset itself. Loading it again by name shows
  // the change, so whoever else refers to it is affected too.
  shared.SetModifierGroups(mornings.Groups());
  EXPECT_FALSE(shared.TimeInRange(noon));
  EXPECT_FALSE(engine::Assets::Load<NDateModifierPreset>("Shared")->TimeInRange(noon));

  // Without a preset the same call takes effect at once: mornings end with hour 11, so noon is
  // out. An empty list of groups then lets any time through.
  own.SetModifierInstance(mornings);
  EXPECT_FALSE(own.TimeInRange(noon));
  own.SetModifierGroups({});
  EXPECT_TRUE(own.TimeInRange(noon));
}

TEST_F(DateRuleTest, KeepsBlocksOfTheDayAsRuns) {
  NTimeInterval interval;
  EXPECT_FALSE(interval.TimeInRange({2026, 5, 4, 12})) << "never, unless it is authored";
  // Set out of order on purpose: 2 and 4 are separate runs until 3 joins them, and 8 stays alone.
  for (int block : {8, 2, 4, 3}) interval.SetBlockState(block, true);
  auto runs = [&] {
    std::string all;
    for (const auto& element : interval.Intervals()) {
      all +=
          engine::Format("{0}-{1} ", element.ExecutionRange().start, element.ExecutionRange().end);
    }
    return all;
  };
  EXPECT_EQ(runs(), "2-4 8-8 ");
  // Taking out the middle splits the run again instead of shortening it.
  interval.SetBlockState(3, false);
  EXPECT_EQ(runs(), "2-2 4-4 8-8 ");
  // Block 8 lasts from 8:00:00 to 8:59:59; nine o'clock belongs to the next one.
  EXPECT_TRUE(interval.TimeInRange({2026, 5, 4, 8, 59, 59}));
  EXPECT_FALSE(interval.TimeInRange({2026, 5, 4, 9}));
  // The number before the brackets is the end less the start: 12 - 9 = 3.
  EXPECT_EQ(NTimeIntervalElement({9, 12}).ToString(), "Day: 3 (9-12)");
}

}  // namespace
}  // namespace narrative
