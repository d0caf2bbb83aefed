#pragma once

#include "engine/core/Asset.h"
#include "engine/platform/DateTime.h"

namespace inn {

// A span of the calendar, each year's or that of one year.
class DatedEvent : public engine::DataAsset {
 public:
  struct SerializableDate {
    int Day = 0;
    int Month = 0;
    int Year = 0;
    int Hour = 0;
    int Minute = 0;
    bool UseSpecificYear = false;   // otherwise the current one
    bool UseSpecificMonth = false;  // otherwise the current one
  };

  // Worked out on first use and kept from then on, also when the span has passed.
  engine::DateTime StartingDate();
  engine::DateTime EndingDate();
  void InvalidateDates() { _areDatesCalculated = false; }

  bool IsDateInRange(engine::DateTime date);
  // By the game clock.
  bool IsEventActive();
  engine::TimeSpan GetEventDuration() { return EndingDate() - StartingDate(); }
  engine::TimeSpan GetRemainingTime();

 private:
  ENGINE_DESCRIBED(DatedEvent);
  void CalculateDates();

  SerializableDate _startingDate;
  SerializableDate _endingDate;
  engine::DateTime _calculatedStartingDate;
  engine::DateTime _calculatedEndingDate;
  bool _areDatesCalculated = false;
};

}  // namespace inn
