/*
 * Decides whether a date falls in a window made of hour, weekday, date and year lapses, and how
 * long that answer holds. NTimeModifier::Evaluate asks each lapse, merges the results by type and
 * keeps the outcome in mutable fields, so calls within the kept period skip the work.
 * TicksToConclude reads those fields and so needs an Evaluate before it.
 */
#include "monetisation/store_objects/NTimeModifier.h"

#include <algorithm>
#include <array>

#include "engine/core/Type.h"
#include "framework/time/NTimeManager.h"

namespace monetisation {

using engine::DateTime;
using framework::NTimeManager;

ENGINE_ENUM(Modifier, none, hour, day, date, year);

ENGINE_TYPE(NewGenericTimeInfo) {
  ENGINE_FIELDS(fromLapse, toLapse, lapseType);
}
ENGINE_TYPE(NTimeModifier) {
  ENGINE_FIELDS(lapses);
  type.FromList();
}

namespace {

constexpr int kHours = 24;
constexpr int kWeekdays = 7;
constexpr int kDates = 365;
constexpr int kLeapDay = 60;

// All lapses of one type together.
struct timeDescription {
  enum class lapseState { excluded = -1, notExist, included };
  lapseState state = lapseState::notExist;
  int timeEndDistance = -1;
};

int DateOf(DateTime date) {
  // From 1 March on, other years are moved up by one to match leap years: 1 March is day 60 there
  // and becomes 61, while 28 February stays 59.
  int day = date.DayOfYear();
  return day >= kLeapDay && !DateTime::IsLeapYear(date.Year()) ? day + 1 : day;
}

DateTime EndOfHour(DateTime date) {
  return date.Date() + engine::TimeSpan(0, date.Hour(), 59, 59);
}
DateTime EndOfDay(DateTime date) {
  return date.Date() + engine::TimeSpan(0, 23, 59, 59);
}

}  // namespace

NewGenericTimeInfo::NewGenericTimeInfo(Modifier type) : lapseType(type) {
  if (type == Modifier::year) fromLapse = toLapse = NTimeManager::CurrentTime().Year();
}

bool NewGenericTimeInfo::circularRange(int first, int last, int elements, int numToTest,
                                       int& diference) {
  // A range over the end is unrolled past it, and a number before the start is moved one turn on.
  // For 22 to 2 of 24, `last` becomes 26; hour 1 becomes 25, which is inside with 1 left.
  if (last < first) last += elements;
  if (numToTest < first) numToTest += elements;
  bool inside = first <= numToTest && numToTest <= last;
  diference = inside ? last - numToTest : first - numToTest;
  return inside;
}

bool NewGenericTimeInfo::Evaluate(DateTime date, int& diference) const {
  switch (lapseType) {
    case Modifier::hour:
      return circularRange(fromLapse, toLapse, kHours, date.Hour(), diference);
    case Modifier::day:
      return circularRange(fromLapse, toLapse, kWeekdays, static_cast<int>(date.DayOfWeek()),
                           diference);
    case Modifier::date:
      return circularRange(fromLapse, toLapse, kDates, DateOf(date), diference);
    case Modifier::year:
      diference = toLapse - date.Year();
      return fromLapse <= date.Year() && date.Year() <= toLapse;
    case Modifier::none:
      break;
  }
  diference = 0;
  return false;
}

void NTimeModifier::ChangeLapse(int index, const NewGenericTimeInfo& lapse) {
  lapses.at(static_cast<size_t>(index)) = lapse;
}

void NTimeModifier::RemoveLapse(int index) {
  lapses.erase(lapses.begin() + index);
}

bool NTimeModifier::Change(int index, Modifier type, int from, int to) {
  if (index < 0 || static_cast<size_t>(index) >= lapses.size()) return false;
  ChangeLapse(index, {type, from, to});
  return true;
}

bool NTimeModifier::Evaluate(DateTime date) const {
  if (date <= (dateInRange ? finishDate : retryDate)) return dateInRange;

  using State = timeDescription::lapseState;
  std::array<timeDescription, 4> units;  // by `Modifier`
  for (const NewGenericTimeInfo& lapse : lapses) {
    // `none` is -1 and would make at() throw as an index.
    if (lapse.LapseType() == Modifier::none) continue;
    timeDescription& unit = units.at(static_cast<size_t>(lapse.LapseType()));
    int left = 0;
    if (lapse.Evaluate(date, left)) {
      // One lapse that holds outweighs those of its type that don't, in either order. At 21
      // o'clock, 9 to 11 excludes the hours and 20 to 22 then includes them.
      unit.state = State::included;
      unit.timeEndDistance = std::max(unit.timeEndDistance, left);
    } else if (unit.state != State::included) {
      unit.state = State::excluded;
    }
  }
  // A type without lapses stays notExist and blocks nothing, so an empty list is always in range.
  dateInRange = std::ranges::none_of(
      units, [](const timeDescription& unit) { return unit.state == State::excluded; });

  finishDate = retryDate = DateTime::MinValue();
  DateTime now = NTimeManager::CurrentTime();
  if (!dateInRange) {
    // The hour is added before cutting to the full hour, so 14:20 gives 15:00 and 23:20 gives
    // midnight of the next day.
    DateTime next = now.AddHours(1);
    retryDate = next.Date() + engine::TimeSpan(0, next.Hour(), 0, 0);
    return false;
  }
  auto [hours, days, dates, years] = units;
  // Hours decide first if there are any: from 9 to 17, at 14:20, 3 are left and the end is
  // 17:59:59. Otherwise the smaller count of dates or weekdays is used, and years come last.
  if (hours.timeEndDistance != -1) {
    finishDate = EndOfHour(now.AddHours(hours.timeEndDistance));
  } else if (dates.timeEndDistance != -1 &&
             (days.timeEndDistance == -1 || dates.timeEndDistance < days.timeEndDistance)) {
    finishDate = EndOfDay(now.AddDays(dates.timeEndDistance));
  } else if (days.timeEndDistance != -1) {
    finishDate = EndOfDay(now.AddDays(days.timeEndDistance));
  } else if (years.timeEndDistance != -1) {
    finishDate = EndOfDay(DateTime(now.Year() + years.timeEndDistance, 12, 31));
  }
  return true;
}

engine::TimeSpan NTimeModifier::TicksToConclude(DateTime date) const {
  // After a closed answer finishDate is the minimum date, so this gives zero.
  return finishDate > date ? finishDate - date : engine::TimeSpan();
}

}  // namespace monetisation
