/*
 * Chooses the face for a character and finds where lines may begin. The first face with a glyph
 * wins. For line breaks the text becomes UTF-16 for ICU, whose boundaries are then mapped back to
 * characters. The ICU iterator is opened once, so the language must be set before the first
 * search, and as it is shared by const calls, those on one font must not overlap.
 */
#include "engine/text/Font.h"

#include <unicode/ubrk.h>
#include <unicode/utf16.h>

#include <stdexcept>

#include "engine/text/FontFace.h"
#include "engine/text/RichText.h"

namespace engine {
namespace {

bool IsHangul(char32_t c) {
  // The composed syllables only, not single jamo.
  return c >= 0xAC00 && c <= 0xD7A3;
}

}  // namespace

Font::Font() : _lineBreaks(nullptr, ubrk_close) {}
Font::~Font() = default;

bool Font::HasGlyph(char32_t character) const {
  // `FaceFor` falls back to the first face, so the glyph must be asked for again.
  return FaceFor(character, false).GlyphFor(character) != 0;
}

FontFace& Font::FaceFor(char32_t character, bool bold) const {
  const auto& faces = bold ? _bold : _regular;
  for (FontFace* face : faces) {
    if (face->GlyphFor(character) != 0) return *face;
  }
  // The list must not be empty.
  return *faces.front();
}

void Font::FindLineBreaks(const std::u32string& text, std::vector<uint8_t>& breaks) const {
  std::u16string units;
  std::vector<uint32_t> characterAt;
  for (uint32_t i = 0; i < text.size(); ++i) {
    // A picture holds on to the number beside it, as a letter would.
    char32_t c = text[i] == RichText::kSpriteCharacter ? U'A' : text[i];
    if (c > 0xFFFF) {
      // Both halves of a pair point to one character: 'a', U+1F600, 'b' give 0, 1, 1, 2.
      units.push_back(static_cast<char16_t>(U16_LEAD(c)));
      characterAt.push_back(i);
      c = U16_TRAIL(c);
    }
    units.push_back(static_cast<char16_t>(c));
    characterAt.push_back(i);
  }

  UErrorCode error = U_ZERO_ERROR;
  if (!_lineBreaks) {
    // Japanese has no blanks: without "phrase" a line could end within any word.
    std::string rules = _language + "@lb=strict;lw=phrase";
    _lineBreaks.reset(ubrk_open(UBRK_LINE, rules.c_str(), nullptr, 0, &error));
  }
  // ICU doesn't copy the text, so `units` must stay unchanged until the iterator lets go of it
  // below.
  ubrk_setText(_lineBreaks.get(), units.data(), static_cast<int32_t>(units.size()), &error);
  if (U_FAILURE(error)) throw std::runtime_error(std::string("Line breaks: ") + u_errorName(error));
  breaks.assign(text.size(), 0);
  for (int32_t at = ubrk_first(_lineBreaks.get()); at != UBRK_DONE;
       at = ubrk_next(_lineBreaks.get())) {
    // The last boundary is the end of the text, where no character begins.
    if (static_cast<size_t>(at) < units.size()) breaks[characterAt[at]] = 1;
  }
  ubrk_setText(_lineBreaks.get(), nullptr, 0, &error);
  // Korean breaks between words, not within them.
  for (size_t i = 1; i < text.size(); ++i) {
    if (IsHangul(text[i - 1]) && IsHangul(text[i])) breaks[i] = 0;
  }
}

}  // namespace engine
