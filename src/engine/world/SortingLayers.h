#pragma once

#include <compare>
#include <string>
#include <string_view>

namespace engine {

// A named step in the drawing order, authored by its name. Ids order the layers from the back;
// "Default" is 0, what lies behind it negative.
struct SortingLayerId {
  int id = 0;
  auto operator<=>(const SortingLayerId&) const = default;
};

struct SortingLayers {
  // False, and `layer` unchanged, when there is none of that name.
  static bool Find(std::string_view name, SortingLayerId& layer);
  // The layer's id; "Default", with a warning, for an unknown name.
  static int Id(std::string_view name);
  // "Default" for an unknown id.
  static const std::string& Name(int id);
};

}  // namespace engine
