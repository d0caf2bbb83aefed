/*
 * Keeps a new asset's name distinct by finding the highest number that the given names carry after
 * it and appending the next one.
 */
#include "toolkit/core/AssetCreationArgs.h"

#include <algorithm>
#include <optional>

#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"

namespace toolkit {

// The number in the first "NAME (number)" within the text.
static std::optional<int> NumberAfter(std::string_view text, std::string_view name) {
  // A failed match doesn't end the search: in "Crate Crate (2)" the first "Crate" has no number
  // behind it, the second gives 2.
  for (size_t at = text.find(name); at != std::string_view::npos; at = text.find(name, at + 1)) {
    std::string_view rest = text.substr(at + name.size());
    if (rest.size() < 2 ||
        std::string_view(" \t\n\r\v\f").find(rest[0]) == std::string_view::npos || rest[1] != '(') {
      continue;
    }
    rest.remove_prefix(2);
    size_t digits = rest.find_first_not_of("0123456789");
    if (digits == 0 || digits == std::string_view::npos || rest[digits] != ')') continue;
    // The largest int is refused because ValidateName adds 1 to the result.
    if (auto number = engine::ParseInt(rest.substr(0, digits)); number && *number < INT32_MAX) {
      return number;
    }
  }
  return std::nullopt;
}

void AssetCreationArgs::ValidateName(const std::vector<std::string>& names) {
  if (engine::Trim(Name).empty()) {
    Name = "Unnamed";
    return;
  }
  std::optional<int> highest;
  for (const std::string& other : names) {
    std::optional<int> number = NumberAfter(other, Name);
    // A bare "Crate" counts as number 0, so the new one becomes "Crate (1)".
    if (!number && other == Name) number = 0;
    // An empty optional ranks below any number, so names that don't match change nothing.
    highest = std::max(highest, number);
  }
  if (highest) Name = engine::Format("{0} ({1})", Name, *highest + 1);
}

}  // namespace toolkit
