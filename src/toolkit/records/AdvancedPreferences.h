#pragma once

#include <string_view>

namespace toolkit {

// Switches in the preferences, stored as 1 and 0.
struct AdvancedPreferences {
  static void SetBool(std::string_view key, bool value);
  static bool GetBool(std::string_view key, bool defaultValue = false);
};

}  // namespace toolkit
