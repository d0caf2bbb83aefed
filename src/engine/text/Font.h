#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

class FontFace;
class FontLibrary;
class GlyphAtlas;

/// The faces for one language, in the order in which a character is looked for.
/// Fonts belong to their library, and are compared by identity.
class Font {
 public:
  /// "" for the languages without a list of their own.
  const std::string& Language() const { return _language; }
  /// Whether some face of the chain draws this character.
  bool HasGlyph(char32_t character) const;

  /// The first face of the chain that has the character, else the first of all.
  FontFace& FaceFor(char32_t character, bool bold) const;
  FontFace& MainFace(bool bold) const { return *(bold ? _bold : _regular).front(); }
  GlyphAtlas& Atlas() const { return *_atlas; }

 private:
  friend class FontLibrary;

  std::string _language;
  std::vector<FontFace*> _regular;
  std::vector<FontFace*> _bold;
  GlyphAtlas* _atlas = nullptr;
};

}  // namespace engine
