/*
 * Keeps spans and moments as one 64-bit count of 100 ns ticks, so comparing and adding are plain
 * integer work, and month or hour are worked out on demand. A moment moves by a span: the sum
 * stops at the 64-bit limits, then the tick constructor of `DateTime` confines it to years 1 to
 * 9999. The calendar code relies on that, as its divisions need ticks that are never negative.
 * `DaysBefore` leads from calendar parts to ticks, `Split` back.
 */
#pragma once

#include <compare>
#include <cstdint>

namespace engine {

// `DayOfWeek` casts a number to this, so the order must stay, with Sunday as 0.
enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A span of time in ticks of 100 ns. Arithmetic stops at the limits instead of wrapping round.
class TimeSpan {
 public:
  static constexpr int64_t kTicksPerMillisecond = 10'000;
  static constexpr int64_t kTicksPerSecond = 10'000'000;
  static constexpr int64_t kTicksPerMinute = 60 * kTicksPerSecond;
  static constexpr int64_t kTicksPerHour = 60 * kTicksPerMinute;
  static constexpr int64_t kTicksPerDay = 24 * kTicksPerHour;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(int64_t ticks) : _ticks(ticks) {}
  constexpr TimeSpan(int64_t days, int64_t hours, int64_t minutes, int64_t seconds)
      : _ticks(days * kTicksPerDay + hours * kTicksPerHour + minutes * kTicksPerMinute +
               seconds * kTicksPerSecond) {}

  static constexpr TimeSpan MinValue() { return TimeSpan(INT64_MIN); }
  static constexpr TimeSpan MaxValue() { return TimeSpan(INT64_MAX); }

  // To the nearest tick; out of range gives the limit, not-a-number gives zero.
  static constexpr TimeSpan FromDays(double v) { return Scaled(v, kTicksPerDay); }
  static constexpr TimeSpan FromHours(double v) { return Scaled(v, kTicksPerHour); }
  static constexpr TimeSpan FromMinutes(double v) { return Scaled(v, kTicksPerMinute); }
  static constexpr TimeSpan FromSeconds(double v) { return Scaled(v, kTicksPerSecond); }
  static constexpr TimeSpan FromMilliseconds(double v) { return Scaled(v, kTicksPerMillisecond); }

  constexpr int64_t Ticks() const { return _ticks; }

  // The parts of the span, negative in a negative one: 1 day 5 hours has Hours() 5.
  constexpr int Days() const { return static_cast<int>(_ticks / kTicksPerDay); }
  // Division and remainder both round towards zero, so the parts share the span's sign: -29 hours
  // gives Days() -1 and Hours() -5.
  constexpr int Hours() const { return static_cast<int>(_ticks / kTicksPerHour % 24); }
  constexpr int Minutes() const { return static_cast<int>(_ticks / kTicksPerMinute % 60); }
  constexpr int Seconds() const { return static_cast<int>(_ticks / kTicksPerSecond % 60); }
  constexpr int Milliseconds() const {
    return static_cast<int>(_ticks / kTicksPerMillisecond % 1000);
  }

  // The whole span in one unit: 1 day 5 hours has TotalHours() 29.
  constexpr double TotalDays() const { return static_cast<double>(_ticks) / kTicksPerDay; }
  constexpr double TotalHours() const { return static_cast<double>(_ticks) / kTicksPerHour; }
  constexpr double TotalMinutes() const { return static_cast<double>(_ticks) / kTicksPerMinute; }
  constexpr double TotalSeconds() const { return static_cast<double>(_ticks) / kTicksPerSecond; }
  constexpr double TotalMilliseconds() const {
    return static_cast<double>(_ticks) / kTicksPerMillisecond;
  }

  constexpr auto operator<=>(const TimeSpan&) const = default;
  constexpr TimeSpan operator+(TimeSpan o) const { return TimeSpan(Sum(_ticks, o._ticks)); }
  constexpr TimeSpan operator-(TimeSpan o) const { return *this + -o; }
  constexpr TimeSpan operator-() const {
    return TimeSpan(_ticks == INT64_MIN ? INT64_MAX : -_ticks);
  }
  constexpr TimeSpan& operator+=(TimeSpan o) { return *this = *this + o; }
  constexpr TimeSpan& operator-=(TimeSpan o) { return *this = *this - o; }
  constexpr TimeSpan operator*(double factor) const {
    return Scaled(static_cast<double>(_ticks) * factor, 1);
  }

 private:
  // Tests against the limit before adding, since signed overflow is undefined in C++.
  static constexpr int64_t Sum(int64_t a, int64_t b) {
    if (b > 0 && a > INT64_MAX - b) return INT64_MAX;
    if (b < 0 && a < INT64_MIN - b) return INT64_MIN;
    return a + b;
  }
  static constexpr TimeSpan Scaled(double value, int64_t unit) {
    double ticks = value * static_cast<double>(unit);
    if (ticks != ticks) return TimeSpan();
    // As a double this constant is 2^63, one more than the highest tick, so whatever gets past can
    // be cast without overflow.
    if (ticks >= 9223372036854775807.0) return MaxValue();
    if (ticks <= -9223372036854775808.0) return MinValue();
    int64_t whole = static_cast<int64_t>(ticks);
    // The cast cut the fraction off; half a tick or more rounds away from zero. TimeSpan(5) * 0.5
    // is 2.5 ticks and gives 3, and -2.5 gives -3.
    double rest = ticks - static_cast<double>(whole);
    return TimeSpan(whole + (rest >= 0.5 ? 1 : rest <= -0.5 ? -1 : 0));
  }

  int64_t _ticks = 0;
};

// A moment in ticks of 100 ns since the start of year 1, up to the end of year 9999, with no time
// zone of its own. Arithmetic stops at the limits.
class DateTime {
 public:
  constexpr DateTime() = default;
  constexpr explicit DateTime(int64_t ticks)
      : _ticks(ticks < 0           ? 0
               : ticks > kMaxTicks ? kMaxTicks
                                   : ticks) {}
  // A part beyond its range carries over: month 13 is January of the next year.
  constexpr DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                     int millisecond = 0)
      : DateTime((DateTime(DaysBefore(year, month) * TimeSpan::kTicksPerDay) +
                  TimeSpan(int64_t{day} - 1, hour, minute, second) +
                  TimeSpan(millisecond * TimeSpan::kTicksPerMillisecond))
                     ._ticks) {}

  static constexpr DateTime MinValue() { return DateTime(); }
  static constexpr DateTime MaxValue() { return DateTime(kMaxTicks); }
  static constexpr DateTime FromUnixSeconds(int64_t seconds) {
    constexpr int64_t kLimit = kMaxTicks / TimeSpan::kTicksPerSecond;
    // Limited before multiplying, so that the product fits 64 bits; the constructor then cuts the
    // result to the years 1 to 9999.
    seconds = seconds < -kLimit ? -kLimit : seconds > kLimit ? kLimit : seconds;
    return DateTime(kUnixEpoch + seconds * TimeSpan::kTicksPerSecond);
  }

  static constexpr bool IsLeapYear(int year) {
    return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
  }
  // Adding 1 from August on makes the long months odd: July stays 7 and August becomes 9, both
  // with 31 days; September becomes 10 and has 30. Expects a month from 1 to 12.
  static constexpr int DaysInMonth(int year, int month) {
    return month == 2 ? 28 + IsLeapYear(year) : 30 + ((month + (month > 7)) & 1);
  }
  // The constructor carries 30 February over into March instead of refusing it, so input that must
  // be a real date is tested here.
  static constexpr bool IsValidDate(int year, int month, int day) {
    return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 &&
           day <= DaysInMonth(year, month);
  }

  constexpr int64_t Ticks() const { return _ticks; }
  constexpr int64_t UnixSeconds() const { return Floor(TimeSpan::kTicksPerSecond); }

  constexpr int Year() const { return Split().year; }
  constexpr int Month() const { return Split().month; }
  constexpr int Day() const { return Split().day; }
  constexpr int DayOfYear() const {
    return static_cast<int>(_ticks / TimeSpan::kTicksPerDay - DaysBefore(Year(), 1)) + 1;
  }
  // Day 0, 1 January of year 1, is a Monday, hence the 1 added.
  constexpr Weekday DayOfWeek() const {
    return static_cast<Weekday>((_ticks / TimeSpan::kTicksPerDay + 1) % 7);
  }
  constexpr int Hour() const { return TimeOfDay().Hours(); }
  constexpr int Minute() const { return TimeOfDay().Minutes(); }
  constexpr int Second() const { return TimeOfDay().Seconds(); }
  constexpr int Millisecond() const { return TimeOfDay().Milliseconds(); }
  constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::kTicksPerDay); }
  constexpr DateTime Date() const { return DateTime(_ticks - _ticks % TimeSpan::kTicksPerDay); }

  constexpr DateTime AddTicks(int64_t v) const { return *this + TimeSpan(v); }
  constexpr DateTime AddSeconds(double v) const { return *this + TimeSpan::FromSeconds(v); }
  constexpr DateTime AddHours(double v) const { return *this + TimeSpan::FromHours(v); }
  constexpr DateTime AddDays(double v) const { return *this + TimeSpan::FromDays(v); }
  // A day that the target month lacks becomes its last one: 31 January + 1 month is 28 February.
  constexpr DateTime AddMonths(int months) const {
    Parts p = Split();
    // Counts months from year 0, so January of year 1 is 12. 31 January 2023 + 1 month is 24277,
    // which splits into year 2023 and month 2, whose last day is 28.
    int64_t index = int64_t{p.year} * 12 + p.month - 1 + months;
    if (index < 12) return MinValue();
    if (index >= 10000 * 12) return MaxValue();
    int year = static_cast<int>(index / 12);
    int month = static_cast<int>(index % 12) + 1;
    int last = DaysInMonth(year, month);
    return DateTime(year, month, p.day < last ? p.day : last) + TimeOfDay();
  }
  // Limited first so that the product with 12 fits an int; 9999 years lead out of the range from
  // any start anyway.
  constexpr DateTime AddYears(int years) const {
    return AddMonths((years < -9999 ? -9999 : years > 9999 ? 9999 : years) * 12);
  }

  constexpr auto operator<=>(const DateTime&) const = default;
  constexpr DateTime operator+(TimeSpan s) const {
    return DateTime((TimeSpan(_ticks) + s).Ticks());
  }
  constexpr DateTime operator-(TimeSpan s) const { return *this + -s; }
  constexpr TimeSpan operator-(DateTime o) const { return TimeSpan(_ticks - o._ticks); }
  constexpr DateTime& operator+=(TimeSpan s) { return *this = *this + s; }
  constexpr DateTime& operator-=(TimeSpan s) { return *this = *this - s; }

 private:
  struct Parts {
    int year, month, day;
  };

  // Years 1 to 9999 have 9999 * 365 days plus 2499 - 99 + 24 leap days; the last tick is one
  // before their end.
  static constexpr int64_t kMaxTicks = 3'652'059 * TimeSpan::kTicksPerDay - 1;
  static constexpr int64_t kUnixEpoch = 719'162 * TimeSpan::kTicksPerDay;

  // Days from the start of year 1 to the first of the month.
  static constexpr int64_t DaysBefore(int year, int month) {
    int64_t months = int64_t{year} * 12 + month - 1;
    if (months < 12) return 0;
    if (months >= 10000 * 12) return 3'652'059;
    int y = static_cast<int>(months / 12), m = static_cast<int>(months % 12) + 1;
    int64_t before = y - 1;
    int64_t days = before * 365 + before / 4 - before / 100 + before / 400;
    for (int i = 1; i < m; i++) days += DaysInMonth(y, i);
    return days;
  }

  // Counts years from 1 March, so that the leap day comes last.
  constexpr Parts Split() const {
    // The 306 days from 1 March to 1 January move the start to 1 March of year 0. Tick 0 gives day
    // 306, `shifted` 10, and so month 1, day 1.
    int64_t days = _ticks / TimeSpan::kTicksPerDay + 306;
    int64_t era = days / 146'097, dayOfEra = days % 146'097;
    // Takes the leap days out before dividing by 365. The last day of 400 years, 146096, becomes
    // 146096 - 100 + 4 - 1 = 145999 and so year 399; without the last term it would be 400.
    int64_t yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36'524 - dayOfEra / 146'096) / 365;
    int dayOfYear =
        static_cast<int>(dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100));
    // Five months from March, or from August, have 153 days, so a division finds the month: 0 is
    // March, 11 is February.
    int shifted = (5 * dayOfYear + 2) / 153;
    int month = shifted < 10 ? shifted + 3 : shifted - 9;
    // January and February belong to the year that began the March before, so they need one more.
    return {static_cast<int>(yearOfEra + era * 400) + (month <= 2), month,
            dayOfYear - (153 * shifted + 2) / 5 + 1};
  }

  // Divides each side on its own: both are at least 0, so this rounds down even before 1970. Half
  // a second before it gives -1, where dividing the difference would give 0.
  constexpr int64_t Floor(int64_t unit) const { return _ticks / unit - kUnixEpoch / unit; }

  int64_t _ticks = 0;
};

}  // namespace engine
