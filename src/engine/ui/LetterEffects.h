#pragma once

#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

// How an effect tag shows one letter.
struct LetterLook {
  Vec2 offset;     // in sizes of the text
  float turn = 0;  // degrees
  float scale = 1;
  float alpha = 1;
  std::optional<Color> color;  // in place of its own
};

// Adds what the tag does to a letter, which counts from the tag's first. See the table of effects.
void ApplyLetterEffect(std::string_view tag, int letter, double time, LetterLook& look);

}  // namespace engine
