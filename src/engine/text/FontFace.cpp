/*
 * Maps characters to glyph numbers, measures and shapes them with HarfBuzz, and renders single
 * glyphs to coverage bitmaps with FreeType. The two libraries open the same file separately, each
 * on first need, so a face that is measured but not drawn gets no FreeType face. Both number
 * glyphs by their index in the font file, which is why a number from GlyphFor or Shape can be
 * passed to Draw. HarfBuzz measures in font units, and each result is divided by the units per em.
 * All Shape calls reuse one buffer, so a face can shape only one text at a time.
 */
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include <cmath>
#include <cstring>
#include <stdexcept>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace engine {

// HarfBuzz's destroy functions accept null, so a face that was never opened needs no check for
// them. FT_Done_Face works through the library it came from, so faces have to be gone before that
// library is closed.
FontFace::~FontFace() {
  hb_buffer_destroy(_buffer);
  hb_font_destroy(_font);
  if (_face) FT_Done_Face(_face);
}

void FontFace::Open() {
  // The font is set only after the file was read, so a failed opening throws again at the next
  // call.
  if (_font) return;
  hb_blob_t* blob = hb_blob_create_from_file_or_fail(_file.c_str());
  if (!blob) throw std::runtime_error("Can't read the font file " + _file.string());
  hb_face_t* face = hb_face_create(blob, 0);
  // The face holds its own reference to the blob, as the font does to the face further down; the
  // local ones can go at once.
  hb_blob_destroy(blob);
  _em = static_cast<float>(hb_face_get_upem(face));
  _font = hb_font_create(face);
  hb_face_destroy(face);
  _buffer = hb_buffer_create();
}

uint32_t FontFace::GlyphFor(char32_t character) {
  Open();
  hb_codepoint_t glyph = 0;
  hb_font_get_nominal_glyph(_font, character, &glyph);
  return glyph;
}

float FontFace::Advance(uint32_t glyph) {
  Open();
  // A new HarfBuzz font is scaled to its units per em: with 1000 units, an advance of 500 gives
  // 0.5 em.
  return static_cast<float>(hb_font_get_glyph_h_advance(_font, glyph)) / _em;
}

Vec2 FontFace::InkSize(uint32_t glyph) {
  Open();
  hb_glyph_extents_t extents{};
  hb_font_get_glyph_extents(_font, glyph, &extents);
  // HarfBuzz measures the height downwards from the top of the ink with y pointing up, so it is
  // normally negative.
  return Vec2{std::abs(static_cast<float>(extents.width)),
              std::abs(static_cast<float>(extents.height))} /
         _em;
}

void FontFace::Shape(const std::u32string& text, uint32_t first, uint32_t end,
                     const std::string& language, std::vector<Glyph>& out) {
  // Ligatures would leave the typewriter and the caret without a place between their letters.
  static const hb_feature_t kFeatures[] = {
      {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
      {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
  };
  Open();
  hb_buffer_clear_contents(_buffer);
  // The whole text goes in, with the run given as a range, so that HarfBuzz sees the neighbours as
  // context and numbers clusters from the start of the text.
  hb_buffer_add_codepoints(_buffer, reinterpret_cast<const hb_codepoint_t*>(text.data()),
                           static_cast<int>(text.size()), first, static_cast<int>(end - first));
  hb_buffer_set_direction(_buffer, HB_DIRECTION_LTR);
  hb_buffer_set_language(_buffer,
                         hb_language_from_string(language.empty() ? "en" : language.c_str(), -1));
  // Direction and language are set already, so this fills in only the script.
  hb_buffer_guess_segment_properties(_buffer);
  hb_shape(_font, _buffer, kFeatures, std::size(kFeatures));

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(_buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(_buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    Vec2 offset{static_cast<float>(places[i].x_offset), static_cast<float>(places[i].y_offset)};
    // Characters that merge into one glyph share a cluster, so the glyph is filed under the first
    // of them and the others get none.
    out.push_back({infos[i].codepoint, infos[i].cluster, offset / _em,
                   static_cast<float>(places[i].x_advance) / _em});
  }
}

void FontFace::Draw(uint32_t glyph, float pixelsPerEm, Bitmap& out) {
  out = {};
  if (!_face && FT_New_Face(_library, _file.c_str(), 0, &_face) != 0) {
    _face = nullptr;
    throw std::runtime_error("Can't read the font file " + _file.string());
  }
  // FreeType counts in 64ths of a point, and at 72 dpi a point is a pixel: 46 pixels become 2944.
  // A width of 0 means the same as the height.
  FT_Set_Char_Size(_face, 0, std::lround(pixelsPerEm * 64), 72, 72);
  if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
      FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_NORMAL) != 0) {
    // The bitmap was emptied at the top, so a glyph that can't be rendered looks to the caller
    // like one without ink.
    return;
  }
  const FT_Bitmap& bitmap = _face->glyph->bitmap;
  out.width = static_cast<int>(bitmap.width);
  out.height = static_cast<int>(bitmap.rows);
  out.left = _face->glyph->bitmap_left;
  out.top = _face->glyph->bitmap_top;
  out.pixels.resize(static_cast<size_t>(out.width) * out.height);
  for (int y = 0; y < out.height; ++y) {
    // Rows are copied one by one because FreeType's pitch may differ from the width.
    std::memcpy(out.pixels.data() + static_cast<size_t>(y) * out.width,
                bitmap.buffer + static_cast<ptrdiff_t>(y) * bitmap.pitch, out.width);
  }
}

}  // namespace engine
