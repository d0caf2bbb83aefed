/*
 * Picks up to four numbers out of a text, whatever stands between them, and writes four joined by
 * dots.
 */
#include "framework/start/TovraVersion.h"

#include "engine/platform/TextForm.h"

namespace framework {

bool TovraVersion::SetVersion(std::string_view text) {
  constexpr const char* kDigits = "0123456789";
  // Collected aside, so a failure midway changes nothing. "v1.2-b7" gives 1, 2, 7, 0.
  std::array<int, 4> numbers{};
  for (int& number : numbers) {
    text.remove_prefix(std::min(text.find_first_of(kDigits), text.size()));
    if (text.empty()) break;
    size_t length = std::min(text.find_first_not_of(kDigits), text.size());
    auto parsed = engine::ParseInt(text.substr(0, length));
    if (!parsed) return false;
    number = *parsed;
    text.remove_prefix(length);
  }
  codeVersion = numbers;
  return true;
}

std::string TovraVersion::ToText() const {
  return engine::Format("{}.{}.{}.{}", Major(), Minor(), Build(), Revision());
}

}  // namespace framework
