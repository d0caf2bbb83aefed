#pragma once

#include <string>
#include <string_view>

namespace framework::DebugUtils {

// Wraps a log text in colour tags.
std::string Colorize(std::string_view text, std::string_view color, bool bold = false);

}  // namespace framework::DebugUtils
