#pragma once

#include <string>
#include <string_view>

#include "framework/save/Guid.h"

namespace framework {

// Some of the player's progress lies in preferences beside the save. A whole backup carries them
// along as one more record. Name new ones in the .cpp.
class ProgressPreferences {
 public:
  // The record's id; no variable bears it.
  static constexpr Guid kRecord{0x5c1f0a8e3b7d4e62, 0x9a4be07715d2c386};

  static bool Holds(std::string_view key);
  // One of them, or the save itself: today's, that of the first versions, or a damaged one.
  static bool IsProgress(std::string_view key);
  // All of them, as JSON.
  static std::string Collect();
  // Puts them in place of the present ones; false, with nothing changed, for a text that is none.
  static bool Restore(std::string_view json);
};

}  // namespace framework
