/*
 * Tests dates against recurring rules and works out dates at which those rules begin and end. A
 * reference passes questions to its own or a shared NDateModifier, which asks its groups: one
 * group that holds is enough, while within a group every lapse switched on must hold. Lapses serve
 * in two ways, testing a date directly through TimeInRange or listing the allowed months, days and
 * hours for the searches. The texts of an NDateLapse have to be parsed by Read before it can hold.
 */
#include "narrative/scenes/NDateModifier.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "framework/time/NTimeManager.h"

namespace narrative {

using engine::DateTime;
using engine::TimeSpan;
using framework::NTimeManager;

namespace {

// Both ends are included. The size is kept at 0 when last lies below first, as a negative one
// would turn into a huge size_t.
std::vector<int> Numbers(int first, int last) {
  std::vector<int> all(static_cast<size_t>(std::max(last - first + 1, 0)));
  std::iota(all.begin(), all.end(), first);
  return all;
}

int First(const std::vector<int>& sorted) {
  return sorted.empty() ? 0 : sorted.front();
}
int Last(const std::vector<int>& sorted) {
  return sorted.empty() ? 0 : sorted.back();
}

// Pulls a day into the month: 31 in April becomes 30, and the 0 that First and Last give for an
// empty list becomes 1.
int WithinMonth(int day, int year, int month) {
  return std::clamp(day, 1, DateTime::DaysInMonth(year, month));
}

// Cut to whole seconds, because ends lie exactly on second 59: at 23:59:59.4, an end at 23:59:59
// would otherwise count as past and move on a year.
DateTime Now() {
  DateTime now = NTimeManager::CurrentTime();
  return now - TimeSpan(now.Ticks() % TimeSpan::kTicksPerSecond);
}

}  // namespace

// --- Lapses -------------------------------------------------------------------------------------

bool NModifierLapse::CheckIfIsInRange(int from, int to, int total, int tested) {
  // A value below the start is moved one round on, and so is an end below it. For 22 to 2 with a
  // total of 24, 1 becomes 25 and the end 26, so 1 holds, while 12 becomes 36 and fails. For 9 to
  // 17, 8 becomes 32 and fails too.
  if (tested < from) tested += total;
  if (to < from) to += total;
  return from <= tested && tested <= to;
}

bool NModifierLapse::Holds(int value, int total, int entry) const {
  if (mode == NModifierLapseMode::Multiple) return std::ranges::count(lapse, entry) > 0;
  // The setters check nothing, so the size is tested here as well. Sunday arrives as 0 but is 7 in
  // a range: for 6 to 7 it lies below 6, becomes 7 and holds.
  return lapse.size() >= 2 && CheckIfIsInRange(lapse[0], lapse[1], total, value);
}

std::vector<int> NModifierLapse::Values(int first) const {
  if (mode == NModifierLapseMode::Range) {
    return lapse.size() < 2 ? std::vector<int>() : Numbers(lapse[0], lapse[1]);
  }
  std::vector<int> values = lapse;
  // Shifts single values to the numbering of dates: months {11, 0} with first 1 become {12, 1},
  // and sorting makes that {1, 12}. First and Last rely on the sorting.
  for (int& value : values) value += first;
  std::ranges::sort(values);
  return values;
}

void NModifierLapse::Check() {
  if (mode == NModifierLapseMode::Range && lapse.size() != 2) {
    throw engine::json::Error("a range of dates names its first and its last value");
  }
}

int NMonthLapse::GetFirstUpcomingMonth() const {
  return First(GetFullLapse());
}
int NMonthLapse::GetLastUpcomingMonth() const {
  return Last(GetFullLapse());
}
int NMonthDayLapse::GetFirstUpcomingDay(int year, int month) const {
  return WithinMonth(First(GetFullLapse()), year, month);
}
int NMonthDayLapse::GetLastUpcomingDay(int year, int month) const {
  return WithinMonth(Last(GetFullLapse()), year, month);
}
int NHourLapse::GetFirstUpcomingHour() const {
  return First(GetFullLapse());
}
int NHourLapse::GetLastUpcomingHour() const {
  return Last(GetFullLapse());
}

std::vector<WeekDay> NWeekDayLapse::GetFullLapse() const {
  std::vector<WeekDay> days;
  for (int day : Values(1)) days.push_back(static_cast<WeekDay>(day));
  return days;
}
int NWeekDayLapse::GetLastUpcomingWeekDay() const {
  return Last(Values(1));
}

void NDateLapse::SetLapse(std::string from, std::string to) {
  fromDate = std::move(from);
  toDate = std::move(to);
  Read();
}

void NDateLapse::Read() {
  _from = engine::ParseDate(fromDate);
  _to = engine::ParseDate(toDate);
}

bool NDateLapse::TimeInRange(DateTime date) const {
  return IsValid() && NModifierLapse::CheckIfIsInRange(_from->DayOfYear(), _to->DayOfYear(), 365,
                                                       date.DayOfYear());
}

std::vector<int> NDateLapse::GetFullMonthLapse() const {
  return IsValid() ? Numbers(_from->Month(), _to->Month()) : std::vector<int>();
}

std::vector<int> NDateLapse::GetFullDayLapse(int month, int daysInMonth) const {
  if (!IsValid()) return {};
  if (month == _from->Month()) return Numbers(_from->Day(), daysInMonth);
  return Numbers(1, month == _to->Month() ? _to->Day() : daysInMonth);
}

bool NDaysEventLapse::TimeInRange(DateTime date) const {
  // Days are counted from the start of DateTime's ticks, with the waiting days first in each
  // cycle. Waiting 2 and showing 1 makes a cycle of 3: remainders 0 and 1 are away, 2 is there.
  // The wider type keeps the sum from overflowing, and the test for 0 prevents a division by zero
  // for cycles built in code.
  int64_t cycle = int64_t{waitDays} + showDays;
  return cycle > 0 && date.Ticks() / TimeSpan::kTicksPerDay % cycle >= waitDays;
}

void NDaysEventLapse::Check() {
  if (waitDays < 0 || showDays < 0 || int64_t{waitDays} + showDays == 0) {
    throw engine::json::Error("a cycle of days lasts one day at least");
  }
}

// --- Groups -------------------------------------------------------------------------------------

bool NDateModifierGroup::TimeInRange(DateTime date) const {
  using enum NDateLapseFlags;
  // A lapse that is switched off can't fail, so a group with no flag set holds at any time.
  auto fails = [&](NDateLapseFlags flag, const auto& lapse) {
    return lapseFlags.Has(flag) && !lapse.TimeInRange(date);
  };
  return !fails(Month, internalMonth) && !fails(MonthDay, internalMonthDay) &&
         !fails(Date, internalDate) && !fails(WeekDay, internalWeekDay) &&
         !fails(Hour, internalHour) && !fails(Event, internalDaysEvent);
}

void NDateModifierGroup::Check() {
  if (lapseFlags.Has(NDateLapseFlags::Date) && !internalDate.IsValid()) {
    throw engine::json::Error("\"" + internalDate.FromDate() + "\" to \"" + internalDate.ToDate() +
                              "\" are no dates");
  }
}

std::vector<int> NDateModifierGroup::GetFullMonthLapse(int currentMonth) const {
  // Month goes before Date when both are on.
  std::vector<int> allowed = lapseFlags.Has(NDateLapseFlags::Month) ? internalMonth.GetFullLapse()
                             : lapseFlags.Has(NDateLapseFlags::Date)
                                 ? internalDate.GetFullMonthLapse()
                                 : Numbers(1, 12);
  std::vector<int> months;
  for (int i = 0; i < 12; ++i) {
    // Walks a year from the current month on: from 11, with 1 and 12 allowed, the result is 12, 1.
    // FindMostNearestDateTo relies on this order.
    int month = (currentMonth - 1 + i) % 12 + 1;
    if (std::ranges::count(allowed, month)) months.push_back(month);
  }
  return months;
}

std::vector<int> NDateModifierGroup::GetFullHourLapse(int currentHour) const {
  if (lapseFlags.Has(NDateLapseFlags::Hour)) return internalHour.GetFullLapse();
  std::vector<int> hours = Numbers(currentHour, currentHour + 23);
  for (int& hour : hours) hour %= 24;
  return hours;
}

std::vector<int> NDateModifierGroup::GetFullDayLapse(int month, int year) const {
  int last = DateTime::DaysInMonth(year, month);
  if (lapseFlags.Has(NDateLapseFlags::MonthDay)) {
    std::vector<int> days = internalMonthDay.GetFullLapse();
    std::erase_if(days, [&](int day) { return day > last; });
    return days;
  }
  if (lapseFlags.Has(NDateLapseFlags::Date)) return internalDate.GetFullDayLapse(month, last);
  return Numbers(1, last);
}

int NDateModifierGroup::FindFirstUpcomingDay(int currentDay, int year, int month) const {
  return lapseFlags.Has(NDateLapseFlags::MonthDay)
             ? internalMonthDay.GetFirstUpcomingDay(year, month)
             : currentDay;
}
int NDateModifierGroup::FindLastUpcomingDay(int currentDay, int year, int month) const {
  return lapseFlags.Has(NDateLapseFlags::MonthDay)
             ? internalMonthDay.GetLastUpcomingDay(year, month)
             : currentDay;
}

std::vector<WeekDay> NDateModifierGroup::GetWeekdays() const {
  // Empty also when WeekDay is off, so a caller that must tell "no restriction" from "no day" has
  // to test the flag, as FindMostNearestDateTo does.
  return lapseFlags.Has(NDateLapseFlags::WeekDay) ? internalWeekDay.GetFullLapse()
                                                  : std::vector<WeekDay>();
}

// Months come in order from the current one and days ascend, so the search ends at the first day
// that passes. The hour is settled beforehand and is the same whichever day is found.
std::optional<DateTime> NDateModifierGroup::FindMostNearestDateTo(DateTime date) const {
  std::vector<int> months = GetFullMonthLapse(date.Month());
  std::vector<int> hours = GetFullHourLapse(date.Hour());
  auto hour = std::ranges::find_if(hours, [&](int h) { return h > date.Hour(); });
  if (hour == hours.end()) return std::nullopt;
  std::vector<WeekDay> weekdays = GetWeekdays();
  for (int month : months) {
    // A month before that of the date belongs to the next year: in November, 1 is next January.
    int year = date.Year() + (month < date.Month());
    std::vector<int> days = GetFullDayLapse(month, year);
    if (months.size() == 1 && days.size() == 1 && days[0] < date.Day()) year = date.Year() + 1;
    for (int day : days) {
      DateTime midnight(year, month, day);
      if (midnight < date) continue;
      // Turns Sunday 0 to Saturday 6 into Monday 1 to Sunday 7: 0 gives 6 + 1 = 7, and 1 gives 0 +
      // 1 = 1.
      int weekday = (static_cast<int>(midnight.DayOfWeek()) + 6) % 7 + 1;
      if (lapseFlags.Has(NDateLapseFlags::WeekDay) &&
          !std::ranges::count(weekdays, static_cast<WeekDay>(weekday))) {
        continue;
      }
      return midnight + TimeSpan(0, *hour, 0, 0);
    }
  }
  return std::nullopt;
}

// Starts from the last second of today and replaces what the lapses name; WeekDay and Event play
// no part. With only Month on and March as its last, 10 November gives 10 March, 23:59:59, which
// is past, so a year is added.
DateTime NDateModifierGroup::FindLastUpcomingDate() const {
  DateTime now = Now();
  int year = now.Year();
  int month =
      lapseFlags.Has(NDateLapseFlags::Month) ? internalMonth.GetLastUpcomingMonth() : now.Month();
  int day = FindLastUpcomingDay(now.Day(), year, month);
  int hour = lapseFlags.Has(NDateLapseFlags::Hour) ? internalHour.GetLastUpcomingHour() : 23;
  // Comes after the other lapses, so Date overrides both Month and MonthDay.
  if (lapseFlags.Has(NDateLapseFlags::Date)) {
    month = internalDate.GetLastUpcomingDate().Month();
    day = internalDate.GetLastUpcomingDate().Day();
  }
  DateTime end(year, month, day, hour, 59, 59);
  return end < now ? end.AddYears(1) : end;
}

DateTime NDateModifierGroup::FindStartDate() const {
  DateTime now = Now();
  int year = now.Year();
  int month =
      lapseFlags.Has(NDateLapseFlags::Month) ? internalMonth.GetFirstUpcomingMonth() : now.Month();
  int day = FindFirstUpcomingDay(now.Day(), year, month);
  int hour = lapseFlags.Has(NDateLapseFlags::Hour) ? internalHour.GetFirstUpcomingHour() : 0;
  if (lapseFlags.Has(NDateLapseFlags::Date)) {
    month = internalDate.GetFirstUpcomingDate().Month();
    day = internalDate.GetFirstUpcomingDate().Day();
  }
  // Not moved on when it is past: with only Date on, a start of 20 March gives this year's 20
  // March, 0:00, in November too.
  return DateTime(year, month, day, hour);
}

// --- Rules --------------------------------------------------------------------------------------

bool NDateModifier::TimeInRange(DateTime date) const {
  return groups.empty() || std::ranges::any_of(groups, [&](const NDateModifierGroup& group) {
           return group.TimeInRange(date);
         });
}

DateTime NDateModifier::TimeRemaining(DateTime date) const {
  std::optional<DateTime> earliest;
  bool isFound = false;
  for (const NDateModifierGroup& group : groups) {
    std::optional<DateTime> nearest = group.FindMostNearestDateTo(date);
    isFound = nearest.has_value();
    DateTime found = nearest.value_or(DateTime::MinValue());
    engine::Log::Info(" NearestDate {}",
                      engine::FormatDate(found, engine::Culture::Current().shortDate));
    earliest = earliest ? std::min(*earliest, found) : found;
  }
  return isFound ? *earliest : date;
}

DateTime NDateModifier::FindNearestEndDate() const {
  if (groups.empty()) return NTimeManager::CurrentTime();
  DateTime nearest = DateTime::MaxValue();
  for (const auto& group : groups) nearest = std::min(nearest, group.FindLastUpcomingDate());
  return nearest;
}

DateTime NDateModifier::FindLatestEndDate() const {
  if (groups.empty()) return NTimeManager::CurrentTime();
  DateTime latest;
  for (const auto& group : groups) latest = std::max(latest, group.FindLastUpcomingDate());
  return latest;
}

DateTime NDateModifier::GetStartDate() const {
  // Without groups the rule holds at any time, so its start is the earliest date there is.
  if (groups.empty()) return DateTime::MinValue();
  DateTime start = DateTime::MaxValue();
  for (const auto& group : groups) start = std::min(start, group.FindStartDate());
  return start;
}

std::optional<std::vector<WeekDay>> NDateModifier::GetWeekdays() const {
  // None means no groups, while an empty list means groups without weekdays. Days keep the order
  // in which the groups name them, not that of the week.
  if (groups.empty()) return std::nullopt;
  std::vector<WeekDay> days;
  for (const auto& group : groups) {
    for (WeekDay day : group.GetWeekdays()) {
      if (!std::ranges::count(days, day)) days.push_back(day);
    }
  }
  return days;
}

// --- References ---------------------------------------------------------------------------------

DateTime NDateModifierReference::FindNearestEndDate() const {
  // The mode alone decides here, even if no preset is set, whereas Rule falls back to
  // modifierInstance in that case.
  return mode == NDateModifierReferenceMode::Preset ? DateTime::MaxValue()
                                                    : modifierInstance.FindNearestEndDate();
}
DateTime NDateModifierReference::FindLatestEndDate() const {
  return mode == NDateModifierReferenceMode::Preset ? DateTime::MinValue()
                                                    : modifierInstance.FindLatestEndDate();
}
DateTime NDateModifierReference::FindStartDate() const {
  return mode == NDateModifierReferenceMode::Preset ? DateTime::MinValue()
                                                    : modifierInstance.GetStartDate();
}

void NDateModifierReference::SetModifierGroups(std::vector<NDateModifierGroup> groups) {
  // Bound by reference, so the groups land in the rule itself. In Preset mode without a preset,
  // the reference's own rule is changed.
  NDateModifier& rule = IsShared() ? modifierPreset->DateModifier() : modifierInstance;
  rule.SetGroups(std::move(groups));
}

// A further flag also needs its clause in NDateModifierGroup::TimeInRange, which passes over flags
// it doesn't name.
ENGINE_ENUM(NDateLapseFlags, Date, Month, MonthDay, WeekDay, Hour, Event);
ENGINE_ENUM(NModifierLapseMode, Multiple, Range);
ENGINE_ENUM(NDateModifierReferenceMode, Instance, Preset);

ENGINE_TYPE(DateLapses) {
  DateLapses::Describe(type, "DateLapses");
}
ENGINE_TYPE(NModifierLapse) {
  ENGINE_FIELDS(mode, lapse);
  type.Loaded<&NModifierLapse::Check>();
}
ENGINE_TYPE(NMonthLapse) {
  type.Base<NModifierLapse>();
}
ENGINE_TYPE(NMonthDayLapse) {
  type.Base<NModifierLapse>();
}
ENGINE_TYPE(NDateLapse) {
  ENGINE_FIELDS(fromDate, toDate);
  // Fills _from and _to, which aren't registered as fields; without this step, loaded texts would
  // never count as valid.
  type.Loaded<&NDateLapse::Read>();
}
ENGINE_TYPE(NWeekDayLapse) {
  type.Base<NModifierLapse>();
}
ENGINE_TYPE(NHourLapse) {
  type.Base<NModifierLapse>();
}
ENGINE_TYPE(NDaysEventLapse) {
  ENGINE_FIELDS(waitDays, showDays);
  type.Loaded<&NDaysEventLapse::Check>();
}
ENGINE_TYPE(NDateModifierGroup) {
  ENGINE_FIELDS(lapseFlags, internalMonth, internalMonthDay, internalDate, internalWeekDay,
                internalHour, internalDaysEvent);
  type.Loaded<&NDateModifierGroup::Check>();
}
ENGINE_TYPE(NDateModifier) {
  ENGINE_FIELDS(groups);
  type.FromList();
}
ENGINE_TYPE(NDateModifierPreset) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(dateModifier);
}

ENGINE_TYPE(NDateModifierReference) {
  ENGINE_FIELDS(mode, modifierInstance, modifierPreset, conditions);
}

}  // namespace narrative
