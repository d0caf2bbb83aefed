/*
 * Checks the two JSON forms of a registered type, the reading of both, and how malformed or
 * oversized texts are refused. `ToFields` writes what is registered with `Field`; `ToGeneral` adds
 * `Runtime` and `Property` members but leaves out `_secret`. The defaults of `Note` serve as the
 * sample to write and as the values that stay when a key is missing.
 */
#include "engine/core/Json.h"

#include <gtest/gtest.h>

#include "engine/core/Math.h"
#include "engine/core/OutsideJson.h"
#include "engine/platform/DateTime.h"

namespace engine {
namespace {

enum class Kind { One = 1, Two };

struct Note {
  int _secret = 3;
  double weight = 240;
  // Holds a quote, a line break, U+2028 and an accented letter. The first three are written as
  // escapes, the last as it is.
  std::string text = "a\"\n\xE2\x80\xA8é";
  Kind kind = Kind::Two;
  // Beyond 2^53, so a detour through `double` would change the last digit.
  int64_t ticks = 639000000000000001;
  std::vector<Vec2> points{{1, 0.1f}};
  std::optional<std::string> sender;
  DateTime date{2026, 3, 7, 9, 5};
  int Twice() const { return _secret * 2; }
};

ENGINE_TYPE(Note) {
  type.Field("_secret", &Note::_secret);
  type.Field("weight", &Note::weight);
  type.Field("text", &Note::text);
  type.Field("kind", &Note::kind);
  type.Field("ticks", &Note::ticks);
  type.Field("points", &Note::points);
  type.Runtime("sender", &Note::sender);
  type.Runtime("date", &Note::date);
  // Computed from `_secret`, so it is written (3 * 2 = 6) but has no field to be read back into.
  type.Property<&Note::Twice>("Twice");
}

TEST(Json, WritesBothFormsInDeclaredOrder) {
  EXPECT_EQ(json::ToFields(Note()), R"({"_secret":3,"weight":240.0,"text":"a\"\n\u2028é","kind":2,)"
                                    R"("ticks":639000000000000001,"points":[{"x":1.0,"y":0.1}]})");
  EXPECT_EQ(json::ToGeneral(Note()),
            R"({"weight":240.0,"text":"a\"\n\u2028é","kind":2,"ticks":639000000000000001,)"
            R"("points":[{"x":1.0,"y":0.1}],"sender":null,"date":"2026-03-07T09:05:00.0000000",)"
            R"("Twice":6})");
}

TEST(Json, ReadsWhatItWroteAndKeepsWhatIsMissing) {
  Note note;
  note.ticks = -5;
  note.sender = "Mo";
  Note back = *json::FromGeneral<Note>(json::ToGeneral(note));
  EXPECT_EQ(back.ticks, -5);
  EXPECT_EQ(back.sender, "Mo");
  EXPECT_EQ(back.date, note.date);
  // The general form ignores the case of keys and skips unknown ones. The fields form is strict
  // about case, so there `WEIGHT` leaves the default of 240.
  EXPECT_EQ(json::FromGeneral<Note>(R"({"WEIGHT": 7, "unknown": {}})")->weight, 7);
  EXPECT_EQ(json::FromFields<Note>(R"({"WEIGHT": 7, "_secret": 9})")->weight, 240);
  // Empty text means no value, whereas text that breaks off is an error.
  EXPECT_EQ(json::FromFields<Note>(""), std::nullopt);
  EXPECT_THROW(json::FromFields<Note>("{\"weight\": "), json::Error);
  EXPECT_THROW(json::FromFields<Note>("{\"weight\": \"heavy\"}"), json::Error);
  // The number doesn't fit the 32 bits of the enum and must not be cut down to some other value.
  EXPECT_THROW(json::FromFields<Note>("{\"kind\": 99999999999}"), json::Error);
}

TEST(Json, RefusesHostileTextsInFewWords) {
  auto nested = [](size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
  std::string longText = '"' + std::string(100'000, 'x') + '"';
  // Covers deep nesting, long strings, trailing text and wrong types. The message has to stay
  // under 120 characters, so it can't quote the whole input.
  for (const std::string& text :
       {nested(1'000'000), "{\"points\":" + nested(1'000'000) + "}", longText, longText + "x",
        "{\"weight\":" + longText + "}", "{\"weight\":" + nested(50) + "}"}) {
    try {
      json::FromFields<Note>(text);
      ADD_FAILURE() << text.substr(0, 20);
    } catch (const json::Error& e) {
      EXPECT_LT(std::string(e.what()).size(), 120u);
    }
  }
  // A million levels would exhaust the stack of a recursive parser. This reader reports failure by
  // a discarded value instead of an exception.
  EXPECT_TRUE(json::ParseOutside(nested(1'000'000)).is_discarded());
  EXPECT_TRUE(json::ParseOutside("[" + longText).is_discarded());
  // Brackets in texts are no nesting.
  EXPECT_TRUE(json::ParseOutside("[\"\\\"" + std::string(1000, '[') + "\", 1]").is_array());
}

}  // namespace
}  // namespace engine
