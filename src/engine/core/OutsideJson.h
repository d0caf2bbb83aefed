#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

namespace engine::json {

// Reads a text that was made elsewhere. Discarded, and so of no type, when it is no JSON or nested
// deeper than the stack can bear.
nlohmann::ordered_json ParseOutside(std::string_view text);

}  // namespace engine::json
