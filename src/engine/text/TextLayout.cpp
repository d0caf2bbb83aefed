/*
 * Shapes text into glyphs and arranges them in a box. SetText parses and shapes, with advances in
 * ems that don't depend on the size; Arrange then picks the size, breaks lines, cuts what doesn't
 * fit and places the rest, and can run again for another box without new shaping. Lines are ranges
 * of characters, and each character knows its advance and first glyph. Y points upwards from the
 * bottom of the box. _glyphs and _origins run in parallel, so that Refresh can renew atlas
 * positions without arranging again. The link and caret queries read what Arrange left behind.
 */
#include "engine/text/TextLayout.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <cmath>

#include "engine/text/Font.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

// Every face gets the same line, in ems: a label keeps its place when its language changes.
constexpr float kAscent = 0.98f;
// Ascent and descent make a line of 1.25 ems: 30 pixels at size 24.
constexpr float kDescent = 0.27f;

// Sideways shift for each unit of height; the y values below are the lower edges of strokes and
// pictures, in ems from the baseline.
constexpr float kSlant = 0.2f;
constexpr float kStrokeHeight = 0.07f;
constexpr float kUnderlineY = -0.16f;
constexpr float kStrikeY = 0.26f;
constexpr float kPictureY = -0.14f;
/// Steps in which sizes are tried.
constexpr float kSizeStep = 0.5f;
/// Rounding must not wrap a text whose box has exactly its preferred size.
constexpr float kSlack = 0.01f;

// Blanks may hang over the edge of the box: they cause no wrap and don't count at the end of a
// line. 0x3000 is the ideographic space.
bool IsBlank(char32_t c) {
  return c == ' ' || c == '\n' || c == 0x3000;
}

/// Marks, blanks and invisible characters stay in the face of what they follow.
bool FollowsFace(char32_t c) {
  // Answers ASCII without asking ICU.
  if (c < 0x80) return c == ' ';
  return (U_GET_GC_MASK(static_cast<UChar32>(c)) & (U_GC_M_MASK | U_GC_CF_MASK | U_GC_Z_MASK)) != 0;
}

}  // namespace

void TextLayout::SetText(std::string_view utf8, const TextStyle& style) {
  // Compares only what parsing and shaping depend on. Other changes of style, such as color or
  // alignment, are taken over as well but need just a new Arrange.
  bool same = utf8 == _source && style.font == _style.font && style.bold == _style.bold &&
              style.richText == _style.richText && style.size == _style.size;
  _style = style;
  if (same) return;
  _source = utf8;
  _text.Parse(utf8, style.size, style.richText);
  Shape();
}

void TextLayout::Shape() {
  _shaped.clear();
  _breaks.clear();
  _characters.resize(_text.characters.size());
  if (!_style.font) {
    // Parsing nothing leaves one span and one offset, so the queries still find valid lists.
    _text.Parse({});
    _characters.clear();
    return;
  }

  // Neighbouring characters with the same face form a run that is shaped in one go, so that
  // kerning and marks work across them. Line breaks and sprites have no face and end the run.
  FontFace* face = nullptr;
  uint32_t runStart = 0;
  size_t sprite = 0;
  for (uint32_t i = 0, span = 0; i < _characters.size(); ++i) {
    while (span + 1 < _text.spans.size() && _text.spans[span + 1].first <= i) ++span;
    char32_t c = _text.characters[i];
    float scale = _text.spans[span].scale;
    _characters[i] = {.scale = scale, .span = span};

    FontFace* next = nullptr;
    // The same character may also be typed in the text; without a matching sprite it is treated
    // like any other. Sprites are in text order, so one index follows along.
    if (c == RichText::kSpriteCharacter && sprite < _text.sprites.size() &&
        _text.sprites[sprite].character == i) {
      _characters[i].advance = _text.sprites[sprite++].width * scale;
    } else if (c != '\n') {
      bool bold = _style.bold || _text.spans[span].bold;
      // Without this, a blank behind bold text would stay in the bold face.
      bool newLook = i > 0 && bold != (_style.bold || _text.spans[_characters[i - 1].span].bold);
      next = !FollowsFace(c)    ? &_style.font->FaceFor(c, bold)
             : face && !newLook ? face
                                : &_style.font->MainFace(bold);
    }
    if (next != face) {
      if (face) ShapeRun(*face, runStart, i);
      face = next;
      runStart = i;
    }
  }
  if (face) ShapeRun(*face, runStart, static_cast<uint32_t>(_characters.size()));

  // Also for characters without glyphs, whose place is between those of their neighbours.
  uint32_t glyph = 0;
  for (uint32_t i = 0; i < _characters.size(); ++i) {
    while (glyph < _shaped.size() && _shaped[glyph].character < i) ++glyph;
    // Relies on glyphs being ordered by character. A mark merged with its letter has no glyph of
    // its own; it gets the index of the next one, whose character differs, so nothing is drawn for
    // it.
    _characters[i].firstGlyph = glyph;
  }
}

void TextLayout::ShapeRun(FontFace& face, uint32_t first, uint32_t end) {
  // Scratch space kept between calls to save allocations; its content has no meaning outside this
  // one.
  static thread_local std::vector<FontFace::Glyph> glyphs;
  glyphs.clear();
  face.Shape(_text.characters, first, end, _style.font->Language(), glyphs);
  for (const FontFace::Glyph& g : glyphs) {
    Shaped shaped{&face, g.glyph, g.character, g.offset, g.advance};
    if (shaped.glyph == 0) {
      // No face has it: a question mark says more to the player than an empty box.
      if (FollowsFace(_text.characters[g.character])) continue;
      shaped.face = &_style.font->FaceFor('?', false);
      shaped.glyph = shaped.face->GlyphFor('?');
      shaped.advance = shaped.face->Advance(shaped.glyph);
    }
    Character& character = _characters[g.character];
    // Several glyphs can belong to one character, so their advances are added up, in ems of the
    // whole text's size.
    character.advance += shaped.advance * character.scale;
    _shaped.push_back(shaped);
  }
}

// In ems; callers multiply by the size. Characters without an advance, such as merged marks, get
// no extra spacing, which would otherwise tear a gap behind their letter.
float TextLayout::Advance(uint32_t character) const {
  const Character& c = _characters[character];
  return c.advance > 0 ? c.advance + _style.characterSpacing * c.scale : 0;
}

// Fills each line with as much as fits. Returns false if a stretch without any allowed break had
// to be split. There is at least one line afterwards, even for an empty text.
bool TextLayout::BreakLines(float size, float width, std::vector<TextLine>& lines) {
  lines.clear();
  auto count = static_cast<uint32_t>(_characters.size());
  // Turned into ems, like the advances: a box of 240 at size 24 takes about 10.
  float limit = _style.wrap ? (width + kSlack) / std::max(size, 1e-3f) : kUnlimited;
  bool whole = true;
  uint32_t first = 0, lastBreak = 0;
  float x = 0;
  for (uint32_t i = 0; i < count; ++i) {
    if (!_breaks.empty() && _breaks[i]) lastBreak = i;
    char32_t c = _text.characters[i];
    if (c == '\n') {
      // The line break belongs to the line that it ends.
      EndLine(size, first, i + 1, lines);
      first = i + 1;
      x = 0;
      continue;
    }
    float advance = Advance(i);
    // The first character of a line is accepted however wide it is, so every line gets at least
    // one and the loop moves on.
    if (x + advance > limit && advance > 0 && !IsBlank(c) && i > first) {
      // Breaks are looked for only once a line is too long, and kept until the text is shaped
      // anew. The loop then catches up on the characters of this line already passed.
      if (_breaks.empty()) {
        _style.font->FindLineBreaks(_text.characters, _breaks);
        for (uint32_t k = first + 1; k <= i; ++k) {
          if (_breaks[k]) lastBreak = k;
        }
      }
      // No allowed break since the line began, so it is split right before this character.
      if (lastBreak <= first) {
        lastBreak = i;
        whole = false;
      }
      EndLine(size, first, lastBreak, lines);
      first = lastBreak;
      x = 0;
      // What stands between the break and this character moves to the new line and is measured
      // again there.
      for (uint32_t k = first; k < i; ++k) x += Advance(k);
    }
    x += advance;
  }
  // Also adds the empty line behind a final line break, where a caret can stand.
  EndLine(size, first, count, lines);
  return whole;
}

void TextLayout::EndLine(float size, uint32_t first, uint32_t end,
                         std::vector<TextLine>& lines) const {
  float scale = 0, x = 0, width = 0;
  for (uint32_t i = first; i < end; ++i) {
    // The largest character sets the height of the line.
    scale = std::max(scale, _characters[i].scale);
    x += Advance(i);
    // Blanks in the middle count as soon as something visible follows; those at the end don't.
    if (!IsBlank(_text.characters[i])) width = x;
  }
  // Only the last line of a text can be empty, so the last span applies.
  if (first == end) scale = _text.spans.back().scale;
  lines.push_back({.first = first,
                   .count = end - first,
                   .width = width * size,
                   .ascent = kAscent * scale * size,
                   .descent = kDescent * scale * size});
}

Vec2 TextLayout::SizeOf(const std::vector<TextLine>& lines) const {
  Vec2 size;
  for (size_t i = 0; i < lines.size(); ++i) {
    size.x = std::max(size.x, lines[i].width);
    // Line spacing stretches the distance between baselines, not the outer edges. Two lines at
    // size 20 with spacing 1 take 19.6 + 25 + 5.4 = 50.
    size.y +=
        i == 0 ? lines[i].ascent : (lines[i - 1].descent + lines[i].ascent) * _style.lineSpacing;
  }
  return {size.x, size.y + lines.back().descent};
}

Vec2 TextLayout::PreferredSize(float width) {
  if (_characters.empty()) return {};
  // With automatic size this is what the text would like at its largest, before any shrinking.
  BreakLines(_style.autoSize ? _style.maxSize : _style.size, width, _measured);
  return SizeOf(_measured);
}

// Finds the largest size that fits, by halving a range of half-pixel steps. The smallest size is
// returned untested when nothing larger fits, so the text may still overflow.
float TextLayout::FitSize(Vec2 box) {
  auto fits = [&](float size) {
    bool whole = BreakLines(size, box.x, _measured);
    Vec2 needed = SizeOf(_measured);
    // A size at which a word has to be split counts as too large, even if the lines fit.
    return whole && needed.x <= box.x + kSlack && needed.y <= box.y + kSlack;
  };
  if (_style.maxSize <= _style.minSize || fits(_style.maxSize)) return _style.maxSize;
  // Step `low` is taken to fit and step `high` not to. From 10 to 20 there are 20 steps: 15 is
  // tried first and, if it fits, 17.5 next.
  int low = 0, high = static_cast<int>(std::ceil((_style.maxSize - _style.minSize) / kSizeStep));
  while (high - low > 1) {
    int middle = (low + high) / 2;
    (fits(_style.minSize + static_cast<float>(middle) * kSizeStep) ? low : high) = middle;
  }
  return _style.minSize + static_cast<float>(low) * kSizeStep;
}

void TextLayout::Arrange(Vec2 box) {
  _glyphs.clear();
  _origins.clear();
  _pictures.clear();
  _lines.clear();
  _overflows = false;
  _size = _style.size;
  if (!_style.font) return;
  if (_style.autoSize) _size = FitSize(box);
  BreakLines(_size, box.x, _lines);
  Vec2 needed = SizeOf(_lines);
  _overflows = needed.x > box.x + kSlack || needed.y > box.y + kSlack;
  // Cutting precedes placing, since vertical alignment depends on the lines that remain.
  if (_overflows && _style.overflow != TextOverflow::kOverflow) CutToBox(box);
  PlaceLines(box);
  for (uint32_t i = 0; i < _lines.size(); ++i) PlaceCharacters(i);
}

void TextLayout::CutToBox(Vec2 box) {
  float height = _lines[0].ascent + _lines[0].descent;
  // The first line stays even when it is taller than the box.
  size_t kept = 1;
  for (; kept < _lines.size(); ++kept) {
    const TextLine &above = _lines[kept - 1], &line = _lines[kept];
    // The height so far ends with the descent of the line above, which the scaled distance already
    // contains, so it is taken off once.
    height += (above.descent + line.ascent) * _style.lineSpacing - above.descent + line.descent;
    if (height > box.y + kSlack) break;
  }
  bool linesLost = kept < _lines.size();
  _lines.resize(kept);
  for (TextLine& line : _lines) {
    bool last = linesLost && &line == &_lines.back();
    // With an ellipsis, the last line kept is cut even if it fits, to show that lines are missing
    // below it.
    if (line.width > box.x + kSlack || (last && _style.overflow == TextOverflow::kEllipsis)) {
      CutLine(line, box.x);
    }
  }
}

void TextLayout::CutLine(TextLine& line, float width) {
  float ellipsis = 0;
  if (_style.overflow == TextOverflow::kEllipsis) {
    line.ellipsis = true;
    FontFace& face = _style.font->FaceFor(U'…', _style.bold);
    ellipsis = face.Advance(face.GlyphFor(U'…')) * _size;
  }
  float x = 0;
  uint32_t count = 0;
  line.width = 0;
  for (uint32_t i = 0; i < line.count; ++i) {
    x += Advance(line.first + i) * _size;
    // Keeps room for the ellipsis from the start; its width is 0 when there is none.
    if (x + ellipsis > width + kSlack) break;
    // Blanks take up room but don't move the cut, so the ellipsis follows the last visible
    // character: "one…" and not "one …".
    if (IsBlank(_text.characters[line.first + i])) continue;
    count = i + 1;
    line.width = x;
  }
  // May be 0 in a narrow box, where only the ellipsis remains.
  line.count = count;
  line.width += ellipsis;
}

void TextLayout::PlaceLines(Vec2 box) {
  // Negative when the text is too tall: centred text then sticks out equally at both ends, and
  // bottom-aligned text at the top.
  float spare = box.y - SizeOf(_lines).y;
  float y = box.y;
  if (_style.verticalAlign == TextVerticalAlign::kMiddle) y -= spare / 2;
  if (_style.verticalAlign == TextVerticalAlign::kBottom) y -= spare;
  for (size_t i = 0; i < _lines.size(); ++i) {
    TextLine& line = _lines[i];
    // Takes the same steps as SizeOf, so that the last descent ends where the measured height
    // does.
    y -= i == 0 ? line.ascent : (_lines[i - 1].descent + line.ascent) * _style.lineSpacing;
    line.baseline = y;
    float room = box.x - line.width;
    line.x = _style.align == TextAlign::kLeft    ? 0
             : _style.align == TextAlign::kRight ? room
                                                 : room / 2;
  }
}

// Runs line by line from the top, which keeps _glyphs ordered by character, as the binary search
// in GlyphCount needs.
void TextLayout::PlaceCharacters(uint32_t index) {
  const TextLine& line = _lines[index];
  float x = line.x;
  for (uint32_t i = line.first; i < line.first + line.count; ++i) {
    Character& character = _characters[i];
    const TextSpan& span = _text.spans[character.span];
    character.x = x;
    float size = _size * character.scale;
    // The pen moves through the glyphs of one character, while x moves by the whole character with
    // its spacing.
    float pen = x;
    for (uint32_t g = character.firstGlyph; g < _shaped.size() && _shaped[g].character == i; ++g) {
      const Shaped& shaped = _shaped[g];
      AddGlyph(*shaped.face, shaped.glyph, Vec2{pen, line.baseline} + shaped.offset * size, span, i,
               index);
      pen += shaped.advance * size;
    }
    float advance = Advance(i) * _size;
    if (_text.characters[i] == RichText::kSpriteCharacter) {
      auto sprite = std::ranges::lower_bound(_text.sprites, i, {}, &TextSprite::character);
      if (sprite != _text.sprites.end() && sprite->character == i) {
        Rect rect{x, line.baseline + kPictureY * size, sprite->width * size, sprite->height * size};
        // Takes only the opacity from the text, so pictures keep their own colors.
        _pictures.push_back({sprite->name, rect, {1, 1, 1, _style.color.a}, i});
      }
    }
    // Strokes are drawn for each character over its full advance, spacing and blanks included, so
    // the pieces join into one line.
    if (span.underline) {
      AddStroke({x, line.baseline + kUnderlineY * size, advance, kStrokeHeight * size}, span, i,
                index);
    }
    if (span.strike) {
      AddStroke({x, line.baseline + kStrikeY * size, advance, kStrokeHeight * size}, span, i,
                index);
    }
    x += advance;
  }
  if (line.ellipsis) {
    // The ellipsis stands for the first character cut off and takes its look.
    uint32_t character = line.first + line.count;
    FontFace& face = _style.font->FaceFor(U'…', _style.bold);
    const TextSpan& span = _text.spans[_characters[character].span];
    AddGlyph(face, face.GlyphFor(U'…'), {x, line.baseline}, span, character, index);
  }
}

void TextLayout::AddGlyph(FontFace& face, uint32_t glyph, Vec2 pen, const TextSpan& span,
                          uint32_t character, uint32_t line) {
  GlyphAtlas::Glyph found = _style.font->Atlas().Get(face, glyph);
  // Glyphs without ink, such as blanks, need no quad.
  if (found.bounds.width == 0) return;
  float size = _size * _characters[character].scale;
  Rect rect{pen.x + found.bounds.x * size, pen.y + found.bounds.y * size, found.bounds.width * size,
            found.bounds.height * size};
  // The opacities are multiplied, so that fading the whole text also fades its colored parts.
  Color color = span.color ? span.color->WithAlpha(span.color->a * _style.color.a) : _style.color;
  float slant = 0;
  if (_style.italic || span.italic) {
    slant = kSlant * rect.height;
    // The slant turns around the baseline: a lower edge 5 below it moves 1 to the left.
    rect.x += kSlant * (rect.y - pen.y);
  }
  _glyphs.push_back({rect, found.uv, color, slant, found.range * size, character, line});
  _origins.push_back({&face, glyph, found.slot, found.stamp});
}

void TextLayout::AddStroke(Rect rect, const TextSpan& span, uint32_t character, uint32_t line) {
  Color color = span.color ? span.color->WithAlpha(span.color->a * _style.color.a) : _style.color;
  _glyphs.push_back({rect, _style.font->Atlas().SolidUv(), color, 0, _size, character, line});
  // Keeps both lists the same length; a stroke has no glyph to bring back.
  _origins.push_back({});
}

// Has to run before each drawing, as other texts may have taken the cells of these glyphs. True
// means that uvs changed and copies of the quads are out of date.
bool TextLayout::Refresh() {
  if (_glyphs.empty()) return false;
  GlyphAtlas& atlas = _style.font->Atlas();
  bool changed = false;
  for (size_t i = 0; i < _origins.size(); ++i) {
    Origin& origin = _origins[i];
    // Glyphs touched here count as used in this frame, so they are the last to give way when a
    // missing one is drawn again.
    if (atlas.Touch(origin.slot, origin.stamp)) continue;
    GlyphAtlas::Glyph found = atlas.Get(*origin.face, origin.glyph);
    origin.slot = found.slot;
    origin.stamp = found.stamp;
    // The size and place of the quad depend on the glyph alone, so just its place in the atlas is
    // renewed.
    _glyphs[i].uv = found.uv;
    changed = true;
  }
  return changed;
}

// How many quads the first `characters` characters take up, so that a text can be shown up to
// there. Strokes count too.
size_t TextLayout::GlyphCount(uint32_t characters) const {
  auto end = std::ranges::lower_bound(_glyphs, characters, {}, &TextGlyph::character);
  return static_cast<size_t>(end - _glyphs.begin());
}

// An index beyond the end gives the length of the source.
size_t TextLayout::SourceOffset(uint32_t character) const {
  return _text.offsets.empty()
             ? 0
             : _text.offsets[std::min<size_t>(character, _text.offsets.size() - 1)];
}

const TextLine* TextLayout::LineAt(float y) const {
  if (_lines.empty()) return nullptr;
  for (const TextLine& line : _lines) {
    // Goes from the top down, so a point above the text gets the first line, and one below it the
    // last.
    if (y >= line.baseline - line.descent) return &line;
  }
  return &_lines.back();
}

int TextLayout::HitLink(Vec2 point) const {
  const TextLine* line = LineAt(point.y);
  // LineAt also answers for points outside the text, so the height is checked again here.
  if (!line || point.y < line->baseline - line->descent ||
      point.y > line->baseline + line->ascent) {
    return -1;
  }
  for (uint32_t i = line->first; i < line->first + line->count; ++i) {
    float x = _characters[i].x;
    if (point.x < x || point.x >= x + Advance(i) * _size) continue;
    for (size_t link = 0; link < _text.links.size(); ++link) {
      // In unsigned arithmetic a character before the link wraps to a huge number, so one
      // comparison checks both ends: with a link at 5, character 4 gives 4294967295.
      if (i - _text.links[link].first < _text.links[link].count) return static_cast<int>(link);
    }
  }
  return -1;
}

uint32_t TextLayout::CaretAt(Vec2 point) const {
  const TextLine* line = LineAt(point.y);
  if (!line) return 0;
  uint32_t end = line->first + line->count;
  // The caret must stay before the line break, since behind it the next line begins.
  bool newLine = end > line->first && _text.characters[end - 1] == '\n';
  bool wrapped = !newLine && line != &_lines.back() && !line->ellipsis;
  for (uint32_t i = line->first; i < end; ++i) {
    float advance = Advance(i) * _size;
    // The left half of a character means before it, the right half after it. Characters without an
    // advance are skipped, so a click doesn't part a letter from its mark.
    if (advance > 0 && point.x < _characters[i].x + advance / 2) return i;
  }
  // The gap after a line's last blank belongs to the next line.
  return end - (newLine || (wrapped && end > line->first) ? 1 : 0);
}

Rect TextLayout::CaretRect(uint32_t character) const {
  if (_lines.empty()) return {};
  // Finds the last line that begins at or before the character, so a position at a wrap belongs to
  // the start of the lower line.
  auto after = std::ranges::upper_bound(_lines, character, {}, &TextLine::first);
  const TextLine& line = after == _lines.begin() ? *after : *std::prev(after);
  float x = line.x;
  if (character < line.first + line.count) {
    x = _characters[character].x;
  } else if (line.count > 0) {
    // Behind the last character, at the end of the text or in a part that was cut off, the caret
    // stands at that character's right edge.
    uint32_t last = line.first + line.count - 1;
    x = _characters[last].x + Advance(last) * _size;
  }
  return {x, line.baseline - line.descent, 0, line.ascent + line.descent};
}

}  // namespace engine
