#pragma once

#include <vector>

#include "engine/core/Type.h"
#include "engine/platform/DateTime.h"

namespace monetisation {

// What a lapse counts in. Dates are days of a leap year, so that 60 is always 29 February.
enum class Modifier { none = -1, hour, day, date, year };

// From one hour, weekday (Sunday is 0), date or year to another, both included. All but years may
// run over the end: from 22 to 2 o'clock.
class NewGenericTimeInfo {
 public:
  NewGenericTimeInfo() = default;
  // From 0 to 1; of years, the current one.
  explicit NewGenericTimeInfo(Modifier type);
  NewGenericTimeInfo(Modifier type, int from, int to)
      : fromLapse(from), toLapse(to), lapseType(type) {}

  Modifier LapseType() const { return lapseType; }
  int FromLapse() const { return fromLapse; }
  int ToLapse() const { return toLapse; }

  // `diference` becomes the units left after the current one, or those until the lapse begins.
  bool Evaluate(engine::DateTime date, int& diference) const;
  static bool circularRange(int first, int last, int elements, int numToTest, int& diference);

 private:
  ENGINE_DESCRIBED(NewGenericTimeInfo);
  int fromLapse = 0;
  int toLapse = 1;
  Modifier lapseType = Modifier::hour;
};

// A window in time. Of the lapses of one type one must hold, and each type that has any must.
class NTimeModifier {
 public:
  void AddLapse(const NewGenericTimeInfo& lapse) { lapses.push_back(lapse); }
  void AddHours(int from, int to) { lapses.emplace_back(Modifier::hour, from, to); }
  void AddDays(int from, int to) { lapses.emplace_back(Modifier::day, from, to); }
  void AddDates(int from, int to) { lapses.emplace_back(Modifier::date, from, to); }
  void AddYears(int from, int to) { lapses.emplace_back(Modifier::year, from, to); }
  void ChangeLapse(int index, const NewGenericTimeInfo& lapse);
  void RemoveLapse(int index);
  // False for a lapse that there is not.
  bool ChangeHours(int index, int from, int to) { return Change(index, Modifier::hour, from, to); }
  bool ChangeDays(int index, int from, int to) { return Change(index, Modifier::day, from, to); }
  bool ChangeDates(int index, int from, int to) { return Change(index, Modifier::date, from, to); }
  bool ChangeYear(int index, int from, int to) { return Change(index, Modifier::year, from, to); }

  // The answer holds until the end of the smallest unit, or for the rest of the hour when closed.
  bool Evaluate(engine::DateTime date) const;
  // Until the last answer ends.
  engine::TimeSpan TicksToConclude(engine::DateTime date) const;

  std::vector<NewGenericTimeInfo> lapses;

 private:
  bool Change(int index, Modifier type, int from, int to);

  mutable engine::DateTime finishDate, retryDate;
  mutable bool dateInRange = false;
};

}  // namespace monetisation
