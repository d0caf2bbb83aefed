#pragma once

#include <string>
#include <string_view>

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

}  // namespace toolkit
