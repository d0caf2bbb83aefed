#pragma once

#include <map>
#include <string>

#include "engine/platform/DateTime.h"

namespace narrative {

// Both ends included; open at both by itself.
class NDateRange {
 public:
  NDateRange() = default;
  NDateRange(engine::DateTime start, engine::DateTime end) : startDate(start), endDate(end) {}

  engine::DateTime StartDate() const { return startDate; }
  engine::DateTime EndDate() const { return endDate; }
  bool Contains(engine::DateTime date) const { return startDate <= date && date <= endDate; }

  // "start: 2026-03-07 09:05:00.0000000, end: ...", the same on every device.
  std::string ToString() const;
  // Also reads what earlier versions wrote in the device's own form. Anything else is the open
  // range.
  static NDateRange FromString(const std::string& text);

 private:
  engine::DateTime startDate;
  engine::DateTime endDate = engine::DateTime::MaxValue();
};

struct AppearDate {
  NDateRange dateRange;
  bool recentlyChanged = false;
};

// When activities may appear, where the game has set it while it ran; by their ids. In the save.
struct NActivitiesAppearDates {
  static const std::map<int, AppearDate>& AppearDates();

  static bool IsDateSet(int activity);
  // The open range when none is set.
  static NDateRange GetDate(int activity);
  // Counts as recently changed. May give the activity priority in its scene.
  static void AddDate(int activity, const NDateRange& range, bool write);
  static void RemoveSetDate(int activity, bool write);
  static bool GetRecentlyChangedState(int activity);
  static void SetRecentlyChangedState(int activity, bool state, bool write);
  static void UpdateSavedData();
};

}  // namespace narrative
