#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The standard alphabet, padded, on one line.
std::string ToBase64(std::string_view bytes);
// None when the text, white space aside, is not exactly that.
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace engine
