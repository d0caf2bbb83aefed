/*
 * Pins down how values turn into text and back: numbers, dates, placeholders, and the rounding and
 * UTF-8 helpers they sit beside. Most tests are tables of inputs with exact results. Parsers
 * return an empty optional for text they refuse, which the lists of bad inputs check one by one.
 * The current culture is shared state, so the test that changes it has to restore the default
 * before it ends.
 */
#include "engine/platform/TextForm.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/platform/Rounding.h"
#include "engine/platform/Utf8.h"

namespace engine {
namespace {

TEST(TextForm, WritesNumbersInTheGeneralForm) {
  // A double is written with up to 15 significant digits, which hides the error in
  // 0.30000000000000004. PlainNumber below keeps it, as it gives the digits needed to read the
  // same value back.
  EXPECT_EQ(ToText(0.1 + 0.2), "0.3");
  EXPECT_EQ(ToText(1e15), "1E+15");
  EXPECT_EQ(ToText(123456789012345.0), "123456789012345");
  EXPECT_EQ(ToText(0.0001), "0.0001");
  EXPECT_EQ(ToText(0.00001), "1E-05");
  EXPECT_EQ(ToText(-1.5e-300), "-1.5E-300");
  EXPECT_EQ(ToText(0.15f * 100), "15");
  EXPECT_EQ(ToText(1234567.0f), "1234567");
  // A float gets seven significant digits; with eight before the point it goes over to an
  // exponent.
  EXPECT_EQ(ToText(12345678.0f), "1.234568E+07");
  EXPECT_EQ(ToText(0.0), "0");
  EXPECT_EQ(ToText(true), "True");
  EXPECT_EQ(ToText(INT64_MIN), "-9223372036854775808");
  EXPECT_EQ(PlainNumber(7.0), "7");
  EXPECT_EQ(PlainNumber(0.7f), "0.7");
  EXPECT_EQ(PlainNumber(0.1 + 0.2), "0.30000000000000004");
}

TEST(TextForm, FormatsNumbersByPattern) {
  // Ties round away from zero on the decimal digits: 1.005 gives 1.01, although its binary value
  // lies slightly below. A negative value that rounds to zero loses its sign, and 999.999999
  // carries over into a new digit.
  struct {
    double value;
    const char *pattern, *text;
  } cases[] = {
      {2.5, "0.##B", "2.5B"},
      {10.125, "0.##k", "10.13k"},
      {1.005, "0.##", "1.01"},
      {999.999999, "0.##M", "1000M"},
      {0.126, "0.##", "0.13"},
      {0, "0.##", "0"},
      {-0.001, "0.##", "0"},
      {-5, "00", "-05"},
      {123, "00", "123"},
      {0.5, "0", "1"},
      {1234567.4, "###,###", "1,234,567"},
      {123, "###,###", "123"},
      {1000, "#,##0.00", "1,000.00"},
      {0.05, "#.##", ".05"},
      {1e20, "0", "100000000000000000000"},
      {3, "0' m'", "3 m"},
  };
  for (auto& c : cases) EXPECT_EQ(FormatNumber(c.value, c.pattern), c.text) << c.pattern;
}

TEST(TextForm, FillsPlaceholders) {
  EXPECT_EQ(Format("{0:00}{1}:{2:00}{3}", 1, "d", 5, std::string("h")), "01d:05h");
  EXPECT_EQ(Format("{} of {}, {{x}}", 1, 2.5f), "1 of 2.5, {x}");
  EXPECT_EQ(Format("{0:dd/MM/yyyy hh:mm tt}", DateTime(2024, 3, 7, 21, 5)), "07/03/2024 09:05 PM");
  // Placeholders without an argument, with an unknown name or without an end stay as they were
  // written.
  EXPECT_EQ(Format("{1} {name} {0", 1), "{1} {name} {0");
  EXPECT_EQ(Format("{0:0}", INT64_MIN), "-9223372036854775808");
}

TEST(TextForm, ReadsNumbersStrictly) {
  EXPECT_EQ(ParseInt(" -12 "), -12);
  EXPECT_EQ(ParseInt("+7"), 7);
  for (const char* bad : {"", "1.0", "1 2", "+-1", "2147483648", "0x10"})
    EXPECT_FALSE(ParseInt(bad)) << bad;
  EXPECT_EQ(ParseDouble("1,234.5"), 1234.5);
  EXPECT_EQ(ParseDouble("-.5E+1"), -5);
  // A number too small for a double becomes 0, whereas one too large, such as 1e999 below, is
  // refused.
  EXPECT_EQ(ParseDouble("1e-999"), 0);
  for (const char* bad : {"", "-", "1.2.3", "1e", "1e999", "abc", "0x1p3", "--1"})
    EXPECT_FALSE(ParseDouble(bad)) << bad;
  EXPECT_EQ(ParseBool(" tRUE "), true);
  EXPECT_FALSE(ParseBool("1"));
}

TEST(TextForm, DatesSurviveTheirText) {
  DateTime date = DateTime(2024, 3, 7, 9, 5, 30).AddTicks(1234567);
  EXPECT_EQ(ToText(date), "03/07/2024 09:05:30");
  // The default culture drops fractions of a second. Seven decimals show every tick, so the round
  // trips below can be exact, even at both ends of the range.
  Culture::SetCurrent({"yyyy-MM-dd", "HH:mm:ss.fffffff"});
  EXPECT_EQ(ToText(date), "2024-03-07 09:05:30.1234567");
  EXPECT_EQ(ParseDate(ToText(date)), date);
  EXPECT_EQ(ParseDate(ToText(DateTime::MinValue())), DateTime::MinValue());
  EXPECT_EQ(ParseDate(ToText(DateTime::MaxValue())), DateTime::MaxValue());
  Culture::SetCurrent({});
}

TEST(TextForm, ReadsUsualDates) {
  DateTime evening(2024, 3, 7, 21, 5, 0);
  // A time with an offset is converted to UTC: 23:05 at +02:00 is 21:05. With slashes the month
  // comes first.
  for (const char* text : {"03/07/2024 9:05 PM", "2024-3-7 21:5", "3/7/2024 09:05:00 pm",
                           "2024-03-07T21:05:00Z", "2024-03-07T23:05:00.000+02:00"})
    EXPECT_EQ(ParseDate(text), evening) << text;
  EXPECT_EQ(ParseDate("2024-3-7 9:5:30.250"), DateTime(2024, 3, 7, 9, 5, 30, 250));
  for (const char* bad : {"", "2024", "2023-02-29", "13/13/2024", "2024-03-07 25:00", "2024-03-07x",
                          "2024-03-07 9:05 PM x", "2024-03-07 13:00 PM"})
    EXPECT_FALSE(ParseDate(bad)) << bad;
}

TEST(TextForm, ReadsDatesByPattern) {
  struct {
    const char *pattern, *text;
  } cases[] = {
      {"yyyyMMdd", "20240307"},
      {"MM/dd/yyyy h:mm tt", "03/07/2024 12:05 AM"},
      {"yyyy-MM-ddTHH:mm:ss.fffffff", "2024-03-07T13:05:30.1000000"},
      {"ddd, dd MMM yyyy", "Thu, 07 Mar 2024"},
  };
  for (auto& c : cases) {
    std::optional<DateTime> date = ParseDateExact(c.text, c.pattern);
    ASSERT_TRUE(date) << c.text;
    EXPECT_EQ(FormatDate(*date, c.pattern), c.text);
  }
  // hh is a twelve-hour field and refuses 13, and dd and MM insist on two digits.
  EXPECT_FALSE(ParseDateExact("07/03/2024 13:00:00", "dd/MM/yyyy hh:mm:ss"));
  EXPECT_FALSE(ParseDateExact("7/3/2024", "dd/MM/yyyy"));
}

TEST(DateTime, KnowsTheCalendar) {
  // Checked at compile time, so these operations have to stay constexpr.
  static_assert(DateTime(2000, 2, 29).AddYears(1) == DateTime(2001, 2, 28));
  static_assert(DateTime(2026, 12, 24).DayOfWeek() == Weekday::Thursday);
  static_assert(DateTime(1970, 1, 1).UnixSeconds() == 0);
  static_assert(DateTime::MaxValue().AddDays(1) == DateTime::MaxValue());
  static_assert(DateTime(2023, 14, 1) == DateTime(2024, 2, 1));
  // Runs alongside the loop by adding month lengths only, so each first of a month compares the
  // constructor with AddDays over all 9999 years. The last addition passes the end of the range
  // and stops at MaxValue.
  DateTime day(1, 1, 1);
  for (int year = 1; year <= 9999; year++)
    for (int month = 1; month <= 12; month++)
      for (int i : {1, DateTime::DaysInMonth(year, month)}) {
        DateTime d(year, month, i);
        ASSERT_TRUE(d.Year() == year && d.Month() == month && d.Day() == i);
        if (i == 1) {
          ASSERT_EQ(d, day);
          day = day.AddDays(DateTime::DaysInMonth(year, month));
        }
      }
  EXPECT_EQ(DateTime(2024, 12, 31).DayOfYear(), 366);
  EXPECT_EQ(TimeSpan(1, 5, 59, 0).Hours(), 5);
  EXPECT_EQ(TimeSpan::FromSeconds(-90).Seconds(), -30);
}

TEST(Rounding, TiesAndLimits) {
  EXPECT_EQ(RoundHalfEven(2.5), 2);
  EXPECT_EQ(RoundHalfEven(3.5), 4);
  EXPECT_EQ(RoundHalfEven(-2.5), -2);
  EXPECT_EQ(RoundHalfEven(-0.6), -1);
  // 0.125 is exact in binary and so a true tie, which goes to the even 0.12.
  EXPECT_EQ(RoundHalfEven(0.125, 2), 0.12);
  EXPECT_EQ(TruncateToInt(-2.9), -2);
  // Values out of range stop at the nearest limit, since a plain cast would be undefined behaviour
  // in C++.
  EXPECT_EQ(TruncateToInt(1e300), INT32_MAX);
  EXPECT_EQ(TruncateToInt(-1e300), INT32_MIN);
  EXPECT_EQ(TruncateToInt64(9.3e18), INT64_MAX);
  EXPECT_EQ(TruncateToInt(NAN), 0);
}

TEST(Utf8, WorksOnLettersOfEveryLanguage) {
  EXPECT_EQ(ToLower("ÑANDÚ Ж"), "ñandú ж");
  EXPECT_EQ(CodePoints("a€😀"), U"a€😀");
  // A broken sequence yields one replacement character for each of its bytes here, and the bracket
  // after the first survives.
  EXPECT_EQ(CodePoints("\xC3(\xE2\x82"), U"\uFFFD(\uFFFD\uFFFD");
  EXPECT_EQ(Trim("\u00A0 a b\n"), "a b");
  EXPECT_EQ(Trim("  "), "");
  EXPECT_EQ(Split(",a,", ','), (std::vector<std::string>{"", "a", ""}));
  // Goes from left to right without looking at its own output: the first two letters become b and
  // the last is left over.
  EXPECT_EQ(ReplaceAll("aaa", "aa", "b"), "ba");
}

}  // namespace
}  // namespace engine
