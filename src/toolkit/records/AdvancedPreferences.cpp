/*
 * Keeps switches as integers in the preferences; a stored number other than 1, such as 2, reads as
 * false.
 */
#include "toolkit/records/AdvancedPreferences.h"

#include "engine/app/Platform.h"

namespace toolkit {

void AdvancedPreferences::SetBool(std::string_view key, bool value) {
  engine::Platform::Current().preferences.SetInt(key, value ? 1 : 0);
}

bool AdvancedPreferences::GetBool(std::string_view key, bool defaultValue) {
  return engine::Platform::Current().preferences.GetInt(key, defaultValue ? 1 : 0) == 1;
}

}  // namespace toolkit
