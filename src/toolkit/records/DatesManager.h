#pragma once

#include <string>
#include <string_view>

#include "engine/platform/DateTime.h"

namespace toolkit {

// How this folder's classes store dates as text, whatever culture is set.
inline constexpr std::string_view kStoredDateForm = "yyyy-MM-dd HH:mm:ss.fffffff";

// Dates by name, in the preferences. A name shares its place with every other preference.
struct DatesManager {
  // The minimum date when there is none of that name.
  static engine::DateTime GetDate(const std::string& key);
  static void UpdateDate(const std::string& key, engine::DateTime date);
};

}  // namespace toolkit
