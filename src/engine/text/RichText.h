#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// How a stretch of characters looks, up to where the next stretch begins.
struct TextSpan {
  uint32_t first = 0;
  bool bold = false;
  bool italic = false;
  bool underline = false;
  bool strike = false;
  /// Factor on the size of the whole text.
  float scale = 1;
  std::optional<Color> color;

  bool SameLook(const TextSpan& o) const {
    return bold == o.bold && italic == o.italic && underline == o.underline && strike == o.strike &&
           scale == o.scale && color == o.color;
  }
};

/// A named stretch of characters: an effect ("wave") with what stood behind its name, or a link.
struct TextRange {
  std::string name;
  std::string parameters;
  uint32_t first = 0;
  uint32_t count = 0;
};

/// A picture within the text, standing for one character.
struct TextSprite {
  std::string name;
  uint32_t character = 0;
  /// In ems.
  float width = 1;
  float height = 1;
};

/// Text without its tags. Tags that are not known or not well formed stay as written; closing
/// tags without an opening one vanish, and what is never closed lasts to the end.
struct RichText {
  static constexpr char32_t kSpriteCharacter = 0xFFFC;

  std::u32string characters;
  /// Where each character began in the source, and at last the source's length, in bytes.
  std::vector<uint32_t> offsets;
  /// At least one; ordered.
  std::vector<TextSpan> spans;
  std::vector<TextRange> effects;
  std::vector<TextRange> links;
  std::vector<TextSprite> sprites;

  /// Replaces the content. `size` is what sizes given in pixels relate to; without `tags`
  /// everything is plain text. Invalid UTF-8 turns into replacement characters.
  void Parse(std::string_view utf8, float size = 24, bool tags = true);
};

}  // namespace engine
