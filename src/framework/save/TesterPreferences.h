#pragma once

#include <string_view>

// The preferences that tell what a tester's device may do.
namespace framework::TesterPreferences {

constexpr const char* Uses = "CEMS";
constexpr const char* Mark = "QA_MENU";
constexpr const char* Registered = "dUIToServer";

inline bool Owns(std::string_view key) {
  return key == Mark || key == Uses || key == Registered || key.starts_with("SnapShot");
}

}  // namespace framework::TesterPreferences
