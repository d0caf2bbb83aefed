#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/core/Math.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct hb_buffer_t;
struct hb_font_t;

namespace engine {

/// One font file, opened when first asked. Lengths are in ems.
class FontFace {
 public:
  struct Glyph {
    uint32_t glyph = 0;
    uint32_t character = 0;
    Vec2 offset;
    float advance = 0;
  };

  /// Coverage, one byte a pixel, top row first; `left` and `top` from the pen point.
  struct Bitmap {
    int width = 0, height = 0;
    int left = 0, top = 0;
    std::vector<uint8_t> pixels;
  };

  FontFace(FT_LibraryRec_* library, std::filesystem::path file, uint32_t id)
      : _library(library), _file(std::move(file)), _id(id) {}
  ~FontFace();
  FontFace(const FontFace&) = delete;
  FontFace& operator=(const FontFace&) = delete;

  uint32_t Id() const { return _id; }
  /// 0 when the face lacks the character.
  uint32_t GlyphFor(char32_t character);
  float Advance(uint32_t glyph);
  /// Appends the glyphs of text[first, end), whose characters are counted from the text's start.
  void Shape(const std::u32string& text, uint32_t first, uint32_t end, const std::string& language,
             std::vector<Glyph>& out);
  /// The ink's width and height.
  Vec2 InkSize(uint32_t glyph);
  void Draw(uint32_t glyph, float pixelsPerEm, Bitmap& out);

 private:
  void Open();

  FT_LibraryRec_* _library;
  std::filesystem::path _file;
  uint32_t _id;
  FT_FaceRec_* _face = nullptr;
  hb_font_t* _font = nullptr;
  hb_buffer_t* _buffer = nullptr;
  float _em = 1;
};

}  // namespace engine
