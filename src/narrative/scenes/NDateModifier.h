#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/platform/DateTime.h"
#include "narrative/scenes/NDateConditions.h"

// Rules about the dates and hours at which something is there.
namespace narrative {

enum class NDateLapseFlags {
  Date = 1,
  Month = 2,
  MonthDay = 4,
  WeekDay = 8,
  Hour = 16,
  Event = 32
};
using DateLapses = FlagSet<NDateLapseFlags>;

enum class WeekDay { Monday = 1, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday };

// `Multiple` lists single values, `Range` the first and the last. A range may go round: 22 to 2
// o'clock.
enum class NModifierLapseMode { Multiple, Range };

class NModifierLapse {
 public:
  const std::vector<int>& Lapse() const { return lapse; }
  void SetLapse(std::vector<int> values) { lapse = std::move(values); }
  NModifierLapseMode LapseMode() const { return mode; }
  void SetLapseMode(NModifierLapseMode newMode) { mode = newMode; }

  static bool CheckIfIsInRange(int from, int to, int total, int tested);

 protected:
  ENGINE_DESCRIBED(NModifierLapse);
  // `value` counts as ranges do, `entry` as single values do.
  bool Holds(int value, int total, int entry) const;
  // In ascending order; single values count from `first`.
  std::vector<int> Values(int first) const;
  // Throws for a range without its two ends.
  void Check();

  NModifierLapseMode mode = NModifierLapseMode::Multiple;
  std::vector<int> lapse;
};

// Single months count from January 0, ranges from January 1.
class NMonthLapse final : public NModifierLapse {
 public:
  bool TimeInRange(engine::DateTime date) const {
    return Holds(date.Month(), 12, date.Month() - 1);
  }
  std::vector<int> GetFullLapse() const { return Values(1); }
  // 0 when there is none.
  int GetFirstUpcomingMonth() const;
  int GetLastUpcomingMonth() const;
};

class NMonthDayLapse final : public NModifierLapse {
 public:
  bool TimeInRange(engine::DateTime date) const { return Holds(date.Day(), 31, date.Day()); }
  std::vector<int> GetFullLapse() const { return Values(0); }
  // Within the month.
  int GetFirstUpcomingDay(int year, int month) const;
  int GetLastUpcomingDay(int year, int month) const;
};

// Every year from one day to another, whatever years the two dates are in.
class NDateLapse final {
 public:
  const std::string& FromDate() const { return fromDate; }
  const std::string& ToDate() const { return toDate; }
  void SetLapse(std::string from, std::string to);
  bool TimeInRange(engine::DateTime date) const;
  // Both texts are dates.
  bool IsValid() const { return _from && _to; }

  std::vector<int> GetFullMonthLapse() const;
  std::vector<int> GetFullDayLapse(int month, int daysInMonth) const;
  engine::DateTime GetFirstUpcomingDate() const { return _from.value_or(engine::DateTime()); }
  engine::DateTime GetLastUpcomingDate() const { return _to.value_or(engine::DateTime()); }

 private:
  ENGINE_DESCRIBED(NDateLapse);
  void Read();

  std::string fromDate, toDate;
  std::optional<engine::DateTime> _from, _to;
};

// Single days count from Monday 0. Ranges name `WeekDay`s; 7 to 2 is Sunday to Tuesday.
class NWeekDayLapse final : public NModifierLapse {
 public:
  bool TimeInRange(engine::DateTime date) const {
    int fromSunday = static_cast<int>(date.DayOfWeek());
    return Holds(fromSunday, 7, (fromSunday + 6) % 7);
  }
  std::vector<WeekDay> GetFullLapse() const;
  int GetLastUpcomingWeekDay() const;
};

class NHourLapse final : public NModifierLapse {
 public:
  bool TimeInRange(engine::DateTime date) const { return Holds(date.Hour(), 24, date.Hour()); }
  std::vector<int> GetFullLapse() const { return Values(0); }
  int GetFirstUpcomingHour() const;
  int GetLastUpcomingHour() const;
};

// Away for some days, there for some days, and so on for ever.
class NDaysEventLapse final {
 public:
  NDaysEventLapse() = default;
  NDaysEventLapse(int wait, int show) : waitDays(wait), showDays(show) {}
  int WaitDays() const { return waitDays; }
  int ShowDays() const { return showDays; }
  bool TimeInRange(engine::DateTime date) const;

 private:
  ENGINE_DESCRIBED(NDaysEventLapse);
  void Check();
  int waitDays = 1;
  int showDays = 1;
};

// Holds while everything that is switched on holds.
struct NDateModifierGroup {
  DateLapses lapseFlags;
  NMonthLapse internalMonth;
  NMonthDayLapse internalMonthDay;
  NDateLapse internalDate;
  NWeekDayLapse internalWeekDay;
  NHourLapse internalHour;
  NDaysEventLapse internalDaysEvent;

  bool TimeInRange(engine::DateTime date) const;

  // The first full hour after `date` whose month, day and day of the week hold. The hour is always
  // a later one than that of `date`, also on later days.
  std::optional<engine::DateTime> FindMostNearestDateTo(engine::DateTime date) const;
  // Of this year, unless the end is past.
  engine::DateTime FindLastUpcomingDate() const;
  engine::DateTime FindStartDate() const;

  // Beginning with the current one.
  std::vector<int> GetFullMonthLapse(int currentMonth) const;
  std::vector<int> GetFullHourLapse(int currentHour) const;
  std::vector<int> GetFullDayLapse(int month, int year) const;
  int FindFirstUpcomingDay(int currentDay, int year, int month) const;
  int FindLastUpcomingDay(int currentDay, int year, int month) const;
  std::vector<WeekDay> GetWeekdays() const;

 private:
  ENGINE_DESCRIBED(NDateModifierGroup);
  void Check();
};

// Holds while one of its groups does; always without any.
class NDateModifier {
 public:
  const std::vector<NDateModifierGroup>& Groups() const { return groups; }
  void SetGroups(std::vector<NDateModifierGroup> newGroups) { groups = std::move(newGroups); }
  bool HasGroups() const { return !groups.empty(); }

  bool TimeInRange(engine::DateTime date) const;

  // The next date that holds; `date` itself when there is none.
  engine::DateTime TimeRemaining(engine::DateTime date) const;
  engine::DateTime FindNearestEndDate() const;
  engine::DateTime FindLatestEndDate() const;
  engine::DateTime GetStartDate() const;
  // None without groups.
  std::optional<std::vector<WeekDay>> GetWeekdays() const;

 private:
  ENGINE_DESCRIBED(NDateModifier);
  std::vector<NDateModifierGroup> groups;
};

// A rule that many share, in assets/data/DateModifierPresets.
class NDateModifierPreset final : public engine::DataAsset {
 public:
  const NDateModifier& DateModifier() const { return dateModifier; }
  NDateModifier& DateModifier() { return dateModifier; }
  bool TimeInRange(engine::DateTime date) const { return dateModifier.TimeInRange(date); }
  engine::DateTime TimeRemaining(engine::DateTime date) const {
    return dateModifier.TimeRemaining(date);
  }

 private:
  ENGINE_DESCRIBED(NDateModifierPreset);
  NDateModifier dateModifier;
};

enum class NDateModifierReferenceMode { Instance, Preset };

// A rule of its own, or a shared one.
class NDateModifierReference {
 public:
  bool TimeInRange(engine::DateTime date) const { return Rule().TimeInRange(date); }
  engine::DateTime TimeRemaining(engine::DateTime date) const { return Rule().TimeRemaining(date); }
  // Shared rules never end.
  engine::DateTime FindNearestEndDate() const;
  engine::DateTime FindLatestEndDate() const;
  engine::DateTime FindStartDate() const;

  void SetModifierInstance(NDateModifier modifier) { modifierInstance = std::move(modifier); }
  // Of the rule that it refers to: a shared one changes for all.
  void SetModifierGroups(std::vector<NDateModifierGroup> groups);

  bool CompareCondition(const std::string& name, const engine::Argument& value) const {
    return conditions.CompareValue(name, value);
  }
  std::optional<std::vector<ObjectCondition>> GetConditions() const {
    return conditions.GetConditions();
  }

 private:
  ENGINE_DESCRIBED(NDateModifierReference);
  bool IsShared() const { return mode == NDateModifierReferenceMode::Preset && modifierPreset; }
  const NDateModifier& Rule() const {
    return IsShared() ? modifierPreset->DateModifier() : modifierInstance;
  }

  NDateModifierReferenceMode mode = NDateModifierReferenceMode::Instance;
  NDateModifier modifierInstance;
  engine::Ref<NDateModifierPreset> modifierPreset;
  NDateConditions conditions;
};

}  // namespace narrative
