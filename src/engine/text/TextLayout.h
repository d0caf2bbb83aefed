#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/text/RichText.h"
#include "engine/text/TextStyle.h"

namespace engine {

class FontFace;

/// One quad, relative to the lower left corner of the box.
struct TextGlyph {
  Rect rect;
  /// Its `y` is the top row, as `rect`'s is the bottom.
  Rect uv;
  Color color;
  /// How far the upper edge is shifted against the lower one.
  float slant = 0;
  /// Distance that the field's values 0 to 1 span.
  float range = 0;
  uint32_t character = 0;
  uint32_t line = 0;
};

struct TextLine {
  uint32_t first = 0;
  /// Without what an ellipsis or the box's edge took away.
  uint32_t count = 0;
  float x = 0;
  /// Without the blanks at its end.
  float width = 0;
  float baseline = 0;
  float ascent = 0;
  float descent = 0;
  bool ellipsis = false;
};

struct TextPicture {
  std::string name;
  Rect rect;
  Color color;
  uint32_t character = 0;
};

/// Lays out one text. Characters are counted without tags, a line break being one of them.
///
/// Keep the object: only what changed is done anew, and a change of the text alone needs no
/// memory. Its fonts must outlive it.
class TextLayout {
 public:
  static constexpr float kUnlimited = std::numeric_limits<float>::infinity();

  void SetText(std::string_view utf8, const TextStyle& style);
  /// The size that the text asks for when it may be this wide; independent of Arrange. An
  /// auto-sized text asks at its largest size.
  Vec2 PreferredSize(float width = kUnlimited);
  void Arrange(Vec2 box);

  /// Call before drawing, in every frame in which the text is shown: it keeps the glyphs in the
  /// atlas. True when their uv changed.
  bool Refresh();

  /// In the order of their characters.
  const std::vector<TextGlyph>& Glyphs() const { return _glyphs; }
  const std::vector<TextPicture>& Pictures() const { return _pictures; }
  const std::vector<TextLine>& Lines() const { return _lines; }
  const std::vector<TextRange>& Effects() const { return _text.effects; }
  const std::vector<TextRange>& Links() const { return _text.links; }
  /// The size used, after fitting.
  float FontSize() const { return _size; }
  /// Whether something was left out or lies outside the box.
  bool Overflows() const { return _overflows; }

  uint32_t CharacterCount() const { return static_cast<uint32_t>(_text.characters.size()); }
  /// How many of Glyphs() show the first `characters` characters: the typewriter.
  size_t GlyphCount(uint32_t characters) const;
  /// Where a character begins in the source text, in bytes.
  size_t SourceOffset(uint32_t character) const;

  /// Index into Links() of the link at this point, or -1.
  int HitLink(Vec2 point) const;
  /// The gap between characters nearest to the point, 0 to CharacterCount().
  uint32_t CaretAt(Vec2 point) const;
  /// A rectangle without width where the caret stands before this character.
  Rect CaretRect(uint32_t character) const;

 private:
  /// Lengths in ems of the whole text's size.
  struct Character {
    float advance = 0;
    float scale = 1;
    uint32_t firstGlyph = 0;
    uint32_t span = 0;
    /// Within the box, once arranged.
    float x = 0;
  };
  struct Shaped {
    FontFace* face = nullptr;
    uint32_t glyph = 0;
    uint32_t character = 0;
    Vec2 offset;
    float advance = 0;
  };
  /// What a quad came from, to find it in the atlas again.
  struct Origin {
    FontFace* face = nullptr;
    uint32_t glyph = 0;
    uint32_t slot = 0;
    uint32_t stamp = 0;
  };

  void Shape();
  void ShapeRun(FontFace& face, uint32_t first, uint32_t end);
  float Advance(uint32_t character) const;
  /// False when a word had to be split.
  bool BreakLines(float size, float width, std::vector<TextLine>& lines);
  void EndLine(float size, uint32_t first, uint32_t end, std::vector<TextLine>& lines) const;
  Vec2 SizeOf(const std::vector<TextLine>& lines) const;
  float FitSize(Vec2 box);
  void CutToBox(Vec2 box);
  void CutLine(TextLine& line, float width);
  void PlaceLines(Vec2 box);
  void PlaceCharacters(uint32_t line);
  void AddGlyph(FontFace& face, uint32_t glyph, Vec2 pen, const TextSpan& span, uint32_t character,
                uint32_t line);
  void AddStroke(Rect rect, const TextSpan& span, uint32_t character, uint32_t line);
  const TextLine* LineAt(float y) const;

  std::string _source;
  TextStyle _style;
  RichText _text;
  std::vector<Character> _characters;
  std::vector<Shaped> _shaped;
  std::vector<uint8_t> _breaks;
  std::vector<TextLine> _lines;
  std::vector<TextLine> _measured;
  std::vector<TextGlyph> _glyphs;
  std::vector<Origin> _origins;
  std::vector<TextPicture> _pictures;
  float _size = 0;
  bool _overflows = false;
};

}  // namespace engine
