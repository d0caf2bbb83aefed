/*
 * Checks small helpers that need little of the running game: cloning, formatting of numbers, times
 * and names, easing formulas, enumerations with ids, shuffled collections, units of time and
 * stored dates. Most tests compare a table of inputs with exact results, so a changed rounding or
 * limit shows up as a failing row. The last one also restarts the game, to prove that dates are
 * read from the preferences.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "TestGame.h"
#include "engine/core/Json.h"
#include "framework/helpers/Enumeration.h"
#include "toolkit/core/ExtensionMethods.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/core/ShuffledCollection.h"
#include "toolkit/records/AdvancedPreferences.h"
#include "toolkit/records/DatesManager.h"
#include "toolkit/records/TimeObject.h"
#include "toolkit/tweens/Easings.h"

namespace toolkit {
namespace {

using framework::Enumeration;
using List = EasingCurves::List;

class ValuesTest : public engine::TestGame {};

struct Shape : engine::Tracked {};
struct Box : Shape {
  std::string name;
  engine::Ref<Shape> inner;
};
ENGINE_TYPE(Box) {
  ENGINE_FIELDS(name, inner);
}

TEST_F(ValuesTest, ACloneIsOfTheSameClassAndSharesWhatItNames) {
  Box inner, box;
  box.name = "big";
  box.inner = &inner;
  // Cloned through its base type, the object must still come out as a Box. The reference inside is
  // copied as a reference: both boxes point to the same inner one, and null gives null.
  std::unique_ptr<Shape> clone = CloneObject<Shape>(&box);
  auto* copy = dynamic_cast<Box*>(clone.get());
  ASSERT_TRUE(copy && copy != &box);
  EXPECT_EQ(copy->name, "big");
  EXPECT_EQ(copy->inner.Get(), &inner);
  EXPECT_FALSE(CloneObject<Shape>(nullptr));
}

TEST_F(ValuesTest, AmountsAreShort) {
  // Shortening starts at 10000, so 9999.5 is still written in full. The unit is chosen before
  // rounding: 999999999 is 999.999999 million, which becomes 1000M and not 1B. Negative amounts
  // are left as they are.
  const std::pair<double, const char*> kCases[] = {
      {0.126, "0.13"},   {9999, "9999"},       {9999.5, "9999.5"},   {10000, "10k"},
      {12346, "12.35k"}, {999999999, "1000M"}, {2500000000, "2.5B"}, {-20000, "-20000"}};
  for (auto [number, text] : kCases) EXPECT_EQ(Extensions::DisplayNumber(number), text);
}

TEST_F(ValuesTest, CountdownsShowTwoUnits) {
  // The largest unit present picks the pair: days with hours, hours with minutes, otherwise
  // minutes with seconds. Whatever is smaller is cut off, so 1 day, 5 hours and 59 minutes shows
  // 05h. Two digits are a minimum, as 123d shows.
  const std::pair<engine::TimeSpan, const char*> kCases[] = {{{1, 5, 59, 0}, "01d:05h"},
                                                             {{0, 3, 4, 9}, "03h:04m"},
                                                             {{0, 0, 0, 42}, "00m:42s"},
                                                             {{123, 1, 0, 0}, "123d:01h"},
                                                             {{0, 0, 0, -5}, "00m:-05s"}};
  for (auto [span, text] : kCases) {
    EXPECT_EQ(Extensions::DisplayTime(span, "d", "h", "m", "s"), text);
  }
}

TEST_F(ValuesTest, LettersChangeCase) {
  EXPECT_EQ(SplitByCapital("FishingRod"), "Fishing Rod");
  EXPECT_EQ(ToTitleCase("myVariable2Name"), "My Variable 2 Name");
  EXPECT_EQ(ToTitleLowerCase("abc12"), "abc  1 2");
  // A space is removed and the letter after it raised, but of two spaces in a row one remains.
  EXPECT_EQ(ToPascalCase("hello big  world"), "HelloBig World");
  EXPECT_EQ(ToCamelCase("Élan"), "élan");
}

TEST_F(ValuesTest, EasesFollowTheirFormulas) {
  // The loop covers the values from 0 to EaseInOutElastic, so an ease declared after that one
  // would not be visited.
  for (int i = 0; i <= static_cast<int>(List::EaseInOutElastic); ++i) {
    auto ease = static_cast<List>(i);
    // The exponential eases do not quite reach their ends: EaseOutExpo stops at 1 - 2^-10, about
    // 0.99902, and EaseInOutExpo starts at half of 2^-10. They get a wider tolerance here, and the
    // table below holds their exact values.
    bool missesStart = ease == List::EaseInExpo || ease == List::EaseInOutExpo;
    bool missesEnd = ease == List::EaseOutExpo || ease == List::EaseInOutExpo;
    EXPECT_NEAR(EasingCurves::GetEaseValue(ease, 0), 0, missesStart ? 1e-3 : 1e-6) << i;
    // Quadratic rises to 1 at half time and falls back to 0, so it is the one ease that does not
    // end at 1.
    EXPECT_NEAR(EasingCurves::GetEaseValue(ease, 1), ease == List::Quadratic ? 0 : 1,
                missesEnd ? 1e-3 : 1e-6)
        << i;
  }
  // Times beyond 1 are treated differently: Linear stops at 1, while Clerp and the power eases go
  // on. EaseInOutCubic at 1.5 doubles the time to 3, takes 2 off, cubes the 1, adds 2 and halves
  // the 3 to get 1.5.
  const std::tuple<List, float, float> kCases[] = {{List::EaseOutExpo, 1, 0.99902344f},
                                                   {List::EaseInOutExpo, 0, 0.00048828125f},
                                                   {List::Quadratic, 0.5f, 1},
                                                   {List::Linear, 1.5f, 1},
                                                   {List::Clerp, 1.5f, 1.5f},
                                                   {List::Spring, 0.5f, 1.051f},
                                                   {List::EaseInQuad, 2, 4},
                                                   {List::EaseInOutCubic, 1.5f, 1.5f},
                                                   {List::EaseOutBack, 0.58f, 1.1f},
                                                   {List::EaseOutBounce, 0.54545456f, 0.75f},
                                                   {List::EaseInOutElastic, 0.75f, 1.0078125f}};
  for (auto [ease, time, value] : kCases) {
    EXPECT_NEAR(EasingCurves::GetEaseValue(ease, time), value, 1e-3) << static_cast<int>(ease);
  }
}

TEST_F(ValuesTest, EasesAreFoundByTypeAndMode) {
  using enum Easings::Mode;
  using Type = Easings::Type;
  EXPECT_EQ(Easings::GetValue(Out, Type::Cubic, 0.3f),
            EasingCurves::GetEaseValue(List::EaseOutCubic, 0.3f));
  EXPECT_EQ(Easings::GetValue(Easings::All::EaseInOutElastic, 0.3f),
            EasingCurves::GetEaseValue(List::EaseInOutElastic, 0.3f));
  // A mode and a type that name no ease together give -1 instead of falling back to another ease.
  EXPECT_EQ(Easings::GetValue(Basic, Type::Cubic, 0.3f), -1);
  EXPECT_EQ(Easings::GetValue(In, Type::Linear, 0.3f), -1);
  EXPECT_EQ(Easings::GetValue(Everything, Type::Everything, 0.3f), -1);
}

class Dish : public Enumeration<Dish> {
 public:
  using Enumeration::Enumeration;
  static std::span<const Dish> Declared() {
    // Static, so the span stays valid after the return. The ids skip 1, which shows that they are
    // not positions in the list.
    static constexpr Dish kMembers[] = {{0, "Soup"}, {2, "Tea"}, {3, ""}};
    return kMembers;
  }
};
ENGINE_TYPE(Dish) {
  Dish::Describe(type);
}

TEST_F(ValuesTest, MembersAreKnownByTheirId) {
  // Only the id is stored; the name comes from the declared member with that id.
  auto stored = engine::json::FromFields<Dish>(R"({"id": 2})");
  EXPECT_EQ(stored->Name(), "Tea");
  // Equality looks at the id alone, so a different name makes no difference.
  EXPECT_EQ(*stored, Dish(2, "Other"));
  EXPECT_EQ(stored->ToString(), "toolkit::(anonymous namespace)::Dish, ID: 2, Name: Tea");
  EXPECT_EQ(Dish(3).Name(), "");
  // Names are matched with their case, and an unknown one gives null.
  EXPECT_EQ(Dish::GetMemberByName("tea"), nullptr);
  EXPECT_EQ(Dish::GetMemberByName("Soup")->ID(), 0);
}

TEST_F(ValuesTest, EachElementComesOnceARound) {
  ShuffledCollection<int> bag({1, 2, 3}, true);
  int last = 0;
  for (int round = 0; round < 50; ++round) {
    int sum = 0;
    for (int i = 0; i < 3; ++i) {
      int next = bag.GetNextElement();
      // Holds across rounds as well: the first element of a round may not repeat the last of the
      // one before. The 0 that last starts with is not in the bag, so the first draw passes.
      EXPECT_NE(next, last);
      // Adds one bit per element. Three draws from 2, 4 and 8 reach 14 only if each comes once.
      sum += 1 << next;
      last = next;
    }
    EXPECT_EQ(sum, 2 + 4 + 8);
  }
  ShuffledCollection<int> same({5, 5}, true);
  // With equal elements a repeat cannot be avoided, so the rule against repeats must give way and
  // not search for ever.
  for (int i = 0; i < 5; ++i) EXPECT_EQ(same.GetNextElement(), 5);
}

TEST_F(ValuesTest, TimesHaveUnits) {
  EXPECT_EQ(TimeObject(1.5, TimeObjectType::Minutes).TimeSpan().TotalSeconds(), 90);
  // Half a millisecond is rounded up to a whole one.
  EXPECT_EQ(TimeObject(0.0005, TimeObjectType::Seconds).TimeSpan().TotalMilliseconds(), 1);
  EXPECT_THROW(TimeObject(NAN).TimeSpan(), std::overflow_error);
  EXPECT_THROW(TimeObject(1e12, TimeObjectType::Days).TimeSpan(), std::overflow_error);
}

TEST_F(ValuesTest, DatesAreKeptByName) {
  engine::DateTime date(2026, 3, 5, 14, 7, 9);
  EXPECT_EQ(DatesManager::GetDate("LastShuffle"), engine::DateTime());
  DatesManager::UpdateDate("Other", date);
  DatesManager::UpdateDate("LastShuffle", date);
  DatesManager::UpdateDate("LastShuffle", date.AddDays(1));
  platform->preferences.SetText("Other", "damaged");
  // Forces the dates to be read again from the preferences, where the one for "Other" is now
  // unreadable and must come back as a default DateTime.
  StartAgain();
  EXPECT_EQ(DatesManager::GetDate("LastShuffle"), date.AddDays(1));
  EXPECT_EQ(DatesManager::GetDate("Other"), engine::DateTime());
  // Three updates used two names, so updating "LastShuffle" again must not take up a third key.
  EXPECT_FALSE(platform->preferences.Has("SavedDateKey_2"));

  platform->preferences.SetInt("Flag", 2);
  // A stored 2 reads as false although the default is true: the default is for missing keys, not
  // for odd values.
  EXPECT_FALSE(AdvancedPreferences::GetBool("Flag", true));
  EXPECT_TRUE(AdvancedPreferences::GetBool("Missing", true));
}

}  // namespace
}  // namespace toolkit
