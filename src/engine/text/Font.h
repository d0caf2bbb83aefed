#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct UBreakIterator;

namespace engine {

class FontFace;
class FontLibrary;
class GlyphAtlas;

/// The faces for one language, in the order in which a character is looked for.
/// Fonts belong to their library, and are compared by identity.
class Font {
 public:
  Font();
  ~Font();

  /// "" for the languages without a list of their own.
  const std::string& Language() const { return _language; }
  /// Whether some face of the chain draws this character.
  bool HasGlyph(char32_t character) const;

  /// The first face of the chain that has the character, else the first of all.
  FontFace& FaceFor(char32_t character, bool bold) const;
  FontFace& MainFace(bool bold) const { return *(bold ? _bold : _regular).front(); }
  GlyphAtlas& Atlas() const { return *_atlas; }
  /// Sets `breaks[i]` when a line may begin at character i by the rules of the language.
  void FindLineBreaks(const std::u32string& text, std::vector<uint8_t>& breaks) const;

 private:
  friend class FontLibrary;

  std::string _language;
  std::vector<FontFace*> _regular;
  std::vector<FontFace*> _bold;
  GlyphAtlas* _atlas = nullptr;
  mutable std::unique_ptr<UBreakIterator, void (*)(UBreakIterator*)> _lineBreaks;
};

}  // namespace engine
