/*
 * Lays out text and draws it as quads from the glyph texture, redoing only what has changed.
 * TakeText hands new text or style to the TextLayout and drops what was cached; Layout then
 * arranges it for the rectangle's size and loads its pictures. Measuring through Wish or
 * CharacterCount needs only the first step. Draw brings the layout up to date, works out the
 * letter effects and paints shadow, outlines, letters and pictures, in this order.
 */
#include "engine/ui/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/Shapes.h"
#include "engine/platform/Log.h"
#include "engine/text/FontLibrary.h"
#include "engine/ui/GlyphTexture.h"

namespace engine {

namespace {

struct TextSettings {
  std::string language = "en";
};

// Marks letters that no tag coloured.
constexpr Color kOwnColor{-1, -1, -1, 1};

// In units of the stored distance. From a half on, boxes around the letters would fill.
constexpr float kWidestOutline = 0.45f;

// Reads words parted by single spaces. An axis that no word names stays centred, so "top" means
// top center, and "center" itself sets nothing. On an unknown word `place` may be half filled.
bool ParsePlace(std::string_view text, TextPlace& place) {
  while (!text.empty()) {
    size_t end = text.find(' ');
    std::string_view word = text.substr(0, end);
    text = end == std::string_view::npos ? "" : text.substr(end + 1);
    if (word == "left") {
      place.horizontal = TextAlign::kLeft;
    } else if (word == "right") {
      place.horizontal = TextAlign::kRight;
    } else if (word == "top") {
      place.vertical = TextVerticalAlign::kTop;
    } else if (word == "bottom") {
      place.vertical = TextVerticalAlign::kBottom;
    } else if (word != "center") {
      return false;
    }
  }
  return true;
}

}  // namespace

ENGINE_ENUM(TextAlign, kLeft, kCenter, kRight);
ENGINE_ENUM(TextVerticalAlign, kTop, kMiddle, kBottom);
ENGINE_ENUM(TextOverflow, kOverflow, kEllipsis, kTruncate);

ENGINE_TYPE(TextPlace) {
  ENGINE_FIELDS(horizontal, vertical);
  type.FromText([](void* record, std::string_view text) {
    TextPlace place;
    bool known = ParsePlace(text, place);
    // Written only when every word is known, so a bad text leaves the record as it was.
    if (known) *static_cast<TextPlace*>(record) = place;
    return known;
  });
}

ENGINE_TYPE(Label) {
  type.Base<Graphic>();
  ENGINE_FIELDS(_text, size, bold, italic, richText, align, wrap, overflow, lineSpacing,
                characterSpacing, autoSize, minSize, outlineWidth, outlineColor, shadowOffset,
                shadowSoftness, shadowColor, language, visibleCharacters);
  ENGINE_METHODS(SetText);
}

TextPlace TextPlace::FromCode(int code) {
  TextPlace place;
  for (TextAlign align : {TextAlign::kLeft, TextAlign::kCenter, TextAlign::kRight}) {
    // The code is a set of bits: 257 holds those of left and top. An axis without a bit keeps its
    // centred default.
    if (code & static_cast<int>(align)) place.horizontal = align;
  }
  for (TextVerticalAlign align :
       {TextVerticalAlign::kTop, TextVerticalAlign::kMiddle, TextVerticalAlign::kBottom}) {
    if (code & static_cast<int>(align)) place.vertical = align;
  }
  return place;
}

void Label::SetLanguage(const std::string& code) {
  // Labels need no notice, as TakeText looks the language up each time.
  State<TextSettings>().language = code;
}
const std::string& Label::Language() {
  return State<TextSettings>().language;
}

// Runs before every use of the layout. Public fields can change without notice, so the whole style
// is built anew and compared with the last one.
void Label::TakeText() {
  TextStyle style;
  style.font = &Platform::Current().Fonts().ForLanguage(language.empty() ? Language() : language);
  style.size = size;
  // A marker instead of the real colour: DrawGlyphs puts that in, so a change of `color` needs no
  // new layout.
  style.color = kOwnColor;
  style.bold = bold;
  style.italic = italic;
  style.richText = richText;
  style.align = align.horizontal;
  style.verticalAlign = align.vertical;
  style.wrap = wrap;
  style.overflow = overflow;
  style.lineSpacing = lineSpacing;
  style.characterSpacing = characterSpacing;
  style.autoSize = autoSize;
  // Keeps the range valid when the text is small: size 12 with minSize 16 gives 12 for both.
  style.minSize = std::min(minSize, size);
  style.maxSize = size;
  if (style == _takenStyle && _text == _takenText) return;
  _takenStyle = style;
  _takenText = _text;
  _layout.SetText(_text, style);
  // Sizes below 0 match no real rectangle, so the arrangement and both cached wishes are made
  // again when next asked for.
  _arranged = {-1, -1};
  _wishWidth = -1;
  _wishHeight = {-1, -1};
}

TextLayout& Label::Layout() {
  TakeText();
  Vec2 box = Rect() ? Rect()->Size() : Vec2{};
  if (box == _arranged) return _layout;
  _arranged = box;
  _layout.Arrange(box);
  _pictures.clear();
  for (const TextPicture& picture : _layout.Pictures()) {
    // A picture that fails to load keeps its empty entry, because Draw pairs this list with the
    // layout's pictures by index.
    _pictures.push_back(Assets::Load<Sprite>(picture.name));
    if (!_pictures.back()) Log::Warning("{}: no picture \"{}\"", Name(), picture.name);
  }
  return _layout;
}

int Label::CharacterCount() {
  TakeText();
  return static_cast<int>(_layout.CharacterCount());
}

std::string Label::LinkAt(Vec2 screen, const Camera* camera) {
  std::optional<Vec2> local = Rect()->ScreenToLocal(screen, camera);
  if (!local) return {};
  engine::Rect box = Rect()->Rect();
  // Layout() brings the arrangement up to date first, so the index fits the links read below.
  int link = Layout().HitLink(*local - Vec2{box.x, box.y});
  return link < 0 ? std::string() : _layout.Links()[static_cast<size_t>(link)].name;
}

// Axis 0 asks for the width, the other for the height. With wrapping the height depends on the
// current width, so the width has to be settled first.
LayoutWish Label::Wish(int axis) {
  TakeText();
  if (axis == 0) {
    // Rounding must not break the line that just fits.
    if (_wishWidth < 0) _wishWidth = std::ceil(_layout.PreferredSize().x + 0.5f);
    return {.preferred = _wishWidth};
  }
  float width = Rect()->Width();
  // The height is cached together with the width it was measured for; another width measures
  // again.
  if (_wishHeight.x != width) {
    _wishHeight = {width, _layout.PreferredSize(wrap ? width : TextLayout::kUnlimited).y};
  }
  return {.preferred = _wishHeight.y};
}

// One pass over the visible glyphs. It expects Draw to have refreshed the layout and filled
// `_looks`. Without `ownColors` all letters take the colour in `style`, as shadow and outline
// need.
void Label::DrawGlyphs(CanvasPainter& painter, const Mat4& place, Vec2 offset, const Paint& style,
                       bool ownColors) {
  Texture* texture = &GlyphTexture::Get();
  const auto& glyphs = _layout.Glyphs();
  // The limit counts characters, while the loop runs over glyphs, so the layout converts it.
  size_t count = visibleCharacters < 0
                     ? glyphs.size()
                     : _layout.GlyphCount(static_cast<uint32_t>(visibleCharacters));
  for (size_t i = 0; i < count; ++i) {
    const TextGlyph& g = glyphs[i];
    Paint paint = style;
    if (g.range > 0) {
      // Turns interface units into those of the stored distance: at range 10 an outline of 3
      // becomes 0.3, and one of 6 is held at 0.45.
      paint.outlineWidth = std::min(style.outlineWidth / g.range, kWidestOutline);
      paint.blur = style.blur / g.range;
    }
    // A tag's colour replaces the label's but still fades with it: alpha 1 in a label of alpha 0.5
    // gives 0.5.
    Color own = g.color == kOwnColor ? color : g.color.WithAlpha(g.color.a * color.a);
    own = own * tint;
    // Only the upper two corners take the slant, which leans the letter on a fixed base.
    std::array<Vec2, 4> corners{Vec2{g.rect.x, g.rect.y}, Vec2{g.rect.Right(), g.rect.y},
                                Vec2{g.rect.Right() + g.slant, g.rect.Top()},
                                Vec2{g.rect.x + g.slant, g.rect.Top()}};
    // `_looks` is empty when no effects run, so plain text skips this.
    if (g.character < _looks.size()) {
      const LetterLook& look = _looks[g.character];
      Vec2 middle = g.rect.Center();
      float sin = std::sin(look.turn * kDegToRad), cos = std::cos(look.turn * kDegToRad);
      for (Vec2& c : corners) {
        // Scales and turns about the letter's middle, then moves it. The offset is in parts of the
        // font size: 0.1 at size 40 is 4 units.
        Vec2 d = (c - middle) * look.scale;
        c = middle + Vec2{d.x * cos - d.y * sin, d.x * sin + d.y * cos} + look.offset * size;
      }
      // An effect's colour keeps the alpha reached so far, so a faded label stays faded.
      if (look.color) own = look.color->WithAlpha(own.a);
      own.a *= look.alpha;
    }
    if (ownColors) paint.color = painter.Tint(own);
    std::array<Vec3, 4> world;
    for (size_t c = 0; c < 4; ++c) world[c] = place.Point(corners[c] + offset);
    painter.list.AddQuad(texture, world, g.uv, paint);
  }
}

void Label::Draw(CanvasPainter& painter) {
  // Invisible text is left out before any layout work is done.
  if (_text.empty() || color.a * tint.a * painter.alpha <= 0) return;
  Layout().Refresh();
  _looks.clear();
  // Each frame starts from fresh looks, so effects do not pile up over time. Ranges that overlap
  // work on the same look in turn.
  if (!_layout.Effects().empty()) _looks.resize(_layout.CharacterCount());
  for (const TextRange& range : _layout.Effects()) {
    for (uint32_t i = 0; i < range.count; ++i) {
      // The effect gets the letter's index within its range, while `_looks` goes by its index in
      // the whole text.
      ApplyLetterEffect(range.name, static_cast<int>(i), Time::UnscaledNow(),
                        _looks[range.first + i]);
    }
  }

  engine::Rect box = Rect()->Rect();
  Vec2 corner{box.x, box.y};
  Mat4 place = painter.Place(*Owner());
  float opacity = color.a * tint.a;
  Paint paint{.shade = Shade::Distance};
  if (shadowColor.a > 0) {
    Paint shadow = paint;
    shadow.color = painter.Tint(shadowColor.WithAlpha(shadowColor.a * opacity));
    shadow.outlineColor = shadow.color;
    // The shadow is as wide as the outlined letter, with fill and outline in one colour.
    shadow.outlineWidth = outlineWidth;
    shadow.blur = shadowSoftness;
    DrawGlyphs(painter, place, corner + shadowOffset, shadow, false);
  }
  if (outlineWidth > 0) {
    // All outlines lie under all letters.
    Paint outline = paint;
    outline.color = painter.Tint(outlineColor.WithAlpha(outlineColor.a * opacity));
    outline.outlineColor = outline.color;
    outline.outlineWidth = outlineWidth;
    DrawGlyphs(painter, place, corner, outline, false);
  }
  DrawGlyphs(painter, place, corner, paint, true);

  for (size_t i = 0; i < _pictures.size(); ++i) {
    const TextPicture& picture = _layout.Pictures()[i];
    // With 5 visible characters a picture at character 4 shows and one at 5 does not.
    bool shown = visibleCharacters < 0 || static_cast<int>(picture.character) < visibleCharacters;
    if (!_pictures[i] || !shown) continue;
    engine::Rect rect = picture.rect;
    rect.x += corner.x;
    rect.y += corner.y;
    // White leaves the picture its own colours; it takes only the opacity from the label.
    DrawSpriteIn(painter.list, _pictures[i]->Frame(), rect, place,
                 {.color = painter.Tint(Color{1, 1, 1, opacity})});
  }
}

}  // namespace engine
