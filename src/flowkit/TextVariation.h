#pragma once

#include <string>
#include <string_view>

namespace flowkit {

// "Good [morning|day|evening]!" becomes one of them by chance. Brackets without a bar stay.
std::string SelectVariations(std::string_view text);

}  // namespace flowkit
