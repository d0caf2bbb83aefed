#pragma once

#include "engine/core/Math.h"

namespace engine {

class Font;

/// The values of both alignments add up to the alignment codes of authored data (257: top left).
enum class TextAlign { kLeft = 1, kCenter = 2, kRight = 4 };
enum class TextVerticalAlign { kTop = 256, kMiddle = 512, kBottom = 1024 };

enum class TextOverflow {
  kOverflow,  ///< Text may leave the box.
  kEllipsis,  ///< What does not fit gives way to an ellipsis.
  kTruncate,  ///< What does not fit is left out.
};

struct TextStyle {
  const Font* font = nullptr;
  float size = 24;
  Color color;
  bool bold = false;
  bool italic = false;
  /// Whether tags are read or shown as written.
  bool richText = true;

  TextAlign align = TextAlign::kLeft;
  TextVerticalAlign verticalAlign = TextVerticalAlign::kTop;
  bool wrap = true;
  TextOverflow overflow = TextOverflow::kOverflow;
  /// Factor on the font's own line height.
  float lineSpacing = 1;
  /// Extra room between characters, in ems.
  float characterSpacing = 0;

  /// Takes the largest size between minSize and maxSize that fits the box, in place of `size`.
  bool autoSize = false;
  float minSize = 10;
  float maxSize = 72;

  /// Outline and shadow do not change the layout: whoever draws the glyphs applies them.
  float outlineWidth = 0;
  Color outlineColor{0, 0, 0, 1};
  Vec2 shadowOffset;
  float shadowSoftness = 0;
  Color shadowColor{0, 0, 0, 0};

  bool operator==(const TextStyle&) const = default;
};

}  // namespace engine
