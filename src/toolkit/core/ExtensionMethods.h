#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace toolkit {

// "FishingRod" becomes "Fishing Rod".
std::string SplitByCapital(std::string_view text);
// "myVariable2Name" becomes "My Variable 2 Name"; runs of capitals stay together.
std::string ToTitleCase(std::string_view text);
// Changes the first letter only.
std::string ToCamelCase(std::string_view text);
// As `ToTitleCase` in small letters, with a further blank before every digit.
std::string ToTitleLowerCase(std::string_view text);
// "hello big world" becomes "HelloBigWorld"; of several blanks in a row all but the first stay.
std::string ToPascalCase(std::string_view text);

// To the world's origin, upright; the local scale becomes 1.
void GlobalReset(engine::SceneObject& object);
// To the parent's.
void LocalReset(engine::SceneObject& object);

namespace detail {
engine::Tracked* Clone(const engine::Tracked* record);
}
// A record of the same class, whatever that is, with the same authored fields; what they refer to
// is shared. None for none, and for a class that isn't described. For whole objects: `Instantiate`,
// for assets: `Assets::Copy`.
template <std::derived_from<engine::Tracked> T>
  requires(!std::derived_from<T, engine::Object>)
std::unique_ptr<T> CloneObject(const T* record) {
  return std::unique_ptr<T>(dynamic_cast<T*>(detail::Clone(record)));
}

}  // namespace toolkit
