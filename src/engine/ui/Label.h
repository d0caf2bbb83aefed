#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LetterEffects.h"

namespace engine {

// Authored in words ("left", "top center", "center") or as a code (257: top left).
struct TextPlace {
  TextAlign horizontal = TextAlign::kCenter;
  TextVerticalAlign vertical = TextVerticalAlign::kMiddle;

  static TextPlace FromCode(int code);
};

// Text in its rectangle, with the tags told in RichText.h. Its font is that of the game's language.
class Label final : public Graphic, public ILayoutItem {
 public:
  float size = 40;
  bool bold = true;
  bool italic = false;
  bool richText = true;
  TextPlace align;
  bool wrap = true;
  TextOverflow overflow = TextOverflow::kOverflow;
  float lineSpacing = 1;
  float characterSpacing = 0;
  // Shrinks the text to its rectangle, down to `minSize`; `size` is the largest then.
  bool autoSize = false;
  float minSize = 16;
  // In interface units; at most a sixth of the size shows.
  float outlineWidth = 0;
  Color outlineColor{0, 0, 0, 1};
  Vec2 shadowOffset;
  float shadowSoftness = 0;
  Color shadowColor{0, 0, 0, 0};
  // Overrules the game's language for this label.
  std::string language;
  // How many characters show: the typewriter. Below 0: all.
  int visibleCharacters = -1;

  const std::string& Text() const { return _text; }
  void SetText(std::string text) { _text = std::move(text); }
  int CharacterCount();
  // The id of the link there, or none. Without a camera: in an overlay canvas.
  std::string LinkAt(Vec2 screen, const Camera* camera = nullptr);
  // The text as laid out now, relative to the rectangle's lower left corner.
  TextLayout& Layout();

  // The one place that decides the font of all labels: a language code.
  static void SetLanguage(const std::string& code);
  static const std::string& Language();

  void Draw(CanvasPainter& painter) override;
  LayoutWish Wish(int axis) override;

 private:
  ENGINE_DESCRIBED(Label);
  // Hands changed text and style to the layout.
  void TakeText();
  void DrawGlyphs(CanvasPainter& painter, const Mat4& place, Vec2 offset, const Paint& paint,
                  bool ownColors);

  std::string _text;
  TextLayout _layout;
  std::string _takenText;
  TextStyle _takenStyle;
  Vec2 _arranged{-1, -1};
  float _wishWidth = -1;     // cached; below 0: unknown
  Vec2 _wishHeight{-1, -1};  // for this width
  std::vector<Ref<Sprite>> _pictures;
  std::vector<LetterLook> _looks;  // by character, while effects run
};

}  // namespace engine
