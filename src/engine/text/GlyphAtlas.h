#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class FontFace;

/// One 8-bit picture of signed distance fields that serves every size, outline and shadow.
/// A value of 0.5 lies on the edge of the glyph, higher values inside it.
///
/// When it is full, the glyphs that went undrawn for longest make room. Whoever draws a layout
/// calls TextLayout::Refresh first, which keeps its glyphs here or brings them back.
class GlyphAtlas {
 public:
  static constexpr int kSize = 2048;
  static constexpr int kCell = 64;
  /// Pixels of the atlas for one em.
  static constexpr int kEm = 46;
  /// How far, in atlas pixels, the field reaches on each side of an edge.
  static constexpr int kSpread = 8;

  struct Glyph {
    /// Where the quad lies from the pen point, in ems, y upwards.
    Rect bounds;
    Rect uv;
    /// Ems that the field's values 0 to 1 span.
    float range = 0;
    /// Handle for Touch.
    uint32_t slot = 0;
    uint32_t stamp = 0;
  };

  struct Area {
    int x = 0, y = 0, width = 0, height = 0;
  };

  GlyphAtlas();

  /// Draws the glyph when it is not there yet. One without any ink has empty bounds.
  Glyph Get(FontFace& face, uint32_t glyph);
  /// Uv of a texel that is fully inside: for underlines and the like.
  Rect SolidUv() const;

  /// Marks a glyph as drawn in this frame; false when its place was given away since.
  bool Touch(uint32_t slot, uint32_t stamp);

  /// What changed since the last call, top row first; this also begins the next frame. Upload it
  /// once a frame, after all texts were refreshed and before anything is drawn.
  std::vector<Area> TakeChanges();
  /// kSize x kSize bytes, top row first.
  const uint8_t* Pixels() const { return _pixels.data(); }

 private:
  struct Slot {
    uint64_t key = 0;
    uint32_t stamp = 0;
    uint32_t lastFrame = 0;
    Glyph glyph;
  };

  uint32_t TakeSlot();

  std::vector<uint8_t> _pixels;
  std::vector<Slot> _slots;
  std::unordered_map<uint64_t, uint32_t> _slotOf;
  std::vector<Area> _changes;
  uint32_t _used = 1;
  uint32_t _frame = 1;
};

}  // namespace engine
