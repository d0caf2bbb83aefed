#pragma once

#include <string>
#include <string_view>

#include "engine/platform/DateTime.h"

namespace framework {

// Named dates that the preferences keep: when something happened last, or is due next.
class DateEvents {
 public:
  // The minimum date for an unknown name.
  static engine::DateTime GetDate(std::string_view name);
  static void UpdateDatePair(std::string_view name, engine::DateTime date);
  // Nothing changes for a text that is no date.
  static void AddDatePair(std::string_view name, std::string_view date);
  static void LoadDateData();
  static void SaveDates();
};

}  // namespace framework
