/*
 * Turns authored dates, which may leave out year or month, into a real span around the current
 * time and tests moments against it. Each query goes through StartingDate or EndingDate, which
 * call CalculateDates; that works once and then keeps its result until InvalidateDates.
 */
#include "inn/records/DatedEvent.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/time/NTimeManager.h"

namespace inn {

using engine::DateTime;

ENGINE_TYPE_AS(DatedEvent::SerializableDate, DatedEventDate) {
  using Date = DatedEvent::SerializableDate;
  type.Field("day", &Date::Day);
  type.Field("month", &Date::Month);
  type.Field("year", &Date::Year);
  type.Field("hour", &Date::Hour);
  type.Field("minute", &Date::Minute);
  type.Field("useSpecificYear", &Date::UseSpecificYear);
  type.Field("useSpecificMonth", &Date::UseSpecificMonth);
}

ENGINE_TYPE(DatedEvent) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_startingDate, _endingDate);
}

namespace {

// Out-of-range parts are pulled to the nearest valid value. Month and year come first because the
// last day depends on them: day 31 in February 2023 becomes 28.
DateTime Resolve(const DatedEvent::SerializableDate& date, DateTime now) {
  int month = date.UseSpecificMonth ? std::clamp(date.Month, 1, 12) : now.Month();
  int year = date.UseSpecificYear ? std::clamp(date.Year, 1, 9999) : now.Year();
  int day = std::clamp(date.Day, 1, DateTime::DaysInMonth(year, month));
  return DateTime(year, month, day, std::clamp(date.Hour, 0, 23), std::clamp(date.Minute, 0, 59));
}

std::string ShortDate(DateTime date) {
  return engine::FormatDate(date, engine::Culture::Current().shortDate);
}

}  // namespace

void DatedEvent::CalculateDates() {
  if (_areDatesCalculated) return;
  DateTime now = framework::NTimeManager::CurrentTime();
  DateTime start = Resolve(_startingDate, now);
  DateTime end = Resolve(_endingDate, now);
  if (start > end) {  // across the turn of the year
    // For 20 December to 5 January, 3 January moves the start back a year, so the event is
    // running. On 25 December or 10 June the end moves forward instead.
    if (now <= end) {
      start = start.AddYears(-1);
    } else {
      end = end.AddYears(1);
    }
  }
  _calculatedStartingDate = start;
  _calculatedEndingDate = end;
  _areDatesCalculated = true;
}

DateTime DatedEvent::StartingDate() {
  CalculateDates();
  return _calculatedStartingDate;
}

DateTime DatedEvent::EndingDate() {
  CalculateDates();
  return _calculatedEndingDate;
}

// Both ends belong to the span.
bool DatedEvent::IsDateInRange(DateTime date) {
  return StartingDate() <= date && date <= EndingDate();
}

bool DatedEvent::IsEventActive() {
  DateTime now = framework::NTimeManager::CurrentTime();
  bool isActive = IsDateInRange(now);
  if (isActive) {
    engine::Log::Info("Event Available");
  } else {
    engine::Log::Info("Event Unavailable {} {} {}", ShortDate(now), ShortDate(StartingDate()),
                      ShortDate(EndingDate()));
  }
  return isActive;
}

// Negative once the end has passed, and before the start it includes the wait.
engine::TimeSpan DatedEvent::GetRemainingTime() {
  return EndingDate() - framework::NTimeManager::CurrentTime();
}

}  // namespace inn
