/*
 * Keeps a square picture of equal cells, each holding the distance field of one glyph, made when
 * the glyph is first asked for. Get renders the coverage, turns it into squared distances outside
 * and inside the edge, and stores their difference as bytes. Cell 0 is a solid block that is never
 * given away. Once the cells run out, the one unused for longest is taken over and its stamp goes
 * up, by which Touch recognises outdated handles. TakeChanges hands out the areas to upload and
 * advances the frame counter by which age is measured.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/text/FontFace.h"

namespace engine {
namespace {

constexpr int kColumns = GlyphAtlas::kSize / GlyphAtlas::kCell;
// 32 columns and rows make 1024 cells, of which 1023 are free for glyphs.
constexpr uint32_t kSlots = kColumns * kColumns;
/// One texel stays free on each side of a cell, so that neighbours never bleed into each other.
constexpr int kRoom = GlyphAtlas::kCell - 2;
// Stands for "no edge known". It exceeds any squared distance within a cell, yet stays finite, so
// the arithmetic works on.
constexpr float kFar = 1e10f;

/// Squared distance transform of one row or column.
void Transform(float* values, int count, int step) {
  // The values are copied because the result overwrites them. Counts above kRoom would overrun
  // these arrays; Get keeps its grids within it.
  std::array<float, kRoom> f;
  std::array<int, kRoom> parabolas;
  std::array<float, kRoom + 1> limits;
  for (int i = 0; i < count; ++i) f[i] = values[i * step];

  // Each known value is a parabola with its lowest point at its own position. Only those that are
  // the lowest somewhere are kept, and limits[k] is where parabola k begins to be the lowest.
  int last = -1;
  for (int q = 0; q < count; ++q) {
    if (f[q] >= kFar) continue;
    float cross = -kFar;
    while (last >= 0) {
      int p = parabolas[last];
      // Where the two parabolas cross: with value 0 at positions 0 and 4 this is 16 / 8 = 2,
      // halfway.
      cross = (f[q] - f[p] + static_cast<float>(q * q - p * p)) / static_cast<float>(2 * (q - p));
      // When the crossing lies no further right than the start of the last parabola, that one is
      // nowhere the lowest, and it is dropped.
      if (cross > limits[last]) break;
      --last;
      cross = -kFar;
    }
    parabolas[++last] = q;
    limits[last] = cross;
  }
  // Nothing known in this line, so it stays far; the pass along the other axis can still fill it.
  if (last < 0) return;
  // An end mark that stops the walk below at the last parabola.
  limits[last + 1] = kFar;
  for (int q = 0, k = 0; q < count; ++q) {
    while (limits[k + 1] < static_cast<float>(q)) ++k;
    auto d = static_cast<float>(q - parabolas[k]);
    values[q * step] = d * d + f[parabolas[k]];
  }
}

void Transform(std::vector<float>& grid, int width, int height) {
  // Squared distances add up by axis, so the rows can build on the columns' results: 3 down and 4
  // across give 9 + 16 = 25.
  for (int x = 0; x < width; ++x) Transform(grid.data() + x, height, width);
  for (int y = 0; y < height; ++y) Transform(grid.data() + y * width, width, 1);
}

}  // namespace

GlyphAtlas::GlyphAtlas() : _pixels(kSize * kSize), _slots(kSlots) {
  // Its neighbour must not see it at its edge either.
  for (int y = 1; y <= kRoom; ++y) {
    std::fill_n(_pixels.begin() + y * kSize + 1, kRoom, uint8_t{255});
  }
  // Nothing has been uploaded yet, so the first TakeChanges reports the whole picture.
  _changes.push_back({0, 0, kSize, kSize});
}

Rect GlyphAtlas::SolidUv() const {
  constexpr float kMiddle = kCell / 2.0f / kSize;
  // Without width or height, every corner of a quad samples the same spot in the middle of cell 0.
  return {kMiddle, kMiddle, 0, 0};
}

uint32_t GlyphAtlas::TakeSlot() {
  if (_used < kSlots) return _used++;
  auto oldest =
      std::min_element(_slots.begin() + 1, _slots.end(),
                       [](const Slot& a, const Slot& b) { return a.lastFrame < b.lastFrame; });
  // Otherwise Get would still find the old glyph here and return the new one's picture for it.
  _slotOf.erase(oldest->key);
  return static_cast<uint32_t>(oldest - _slots.begin());
}

bool GlyphAtlas::Touch(uint32_t slot, uint32_t stamp) {
  Slot& s = _slots[slot];
  // Slot 0 keeps stamp 0 for good, so handles to it never expire.
  if (s.stamp != stamp) return false;
  s.lastFrame = _frame;
  return true;
}

GlyphAtlas::Glyph GlyphAtlas::Get(FontFace& face, uint32_t glyph) {
  uint64_t key = uint64_t{face.Id()} << 32 | glyph;
  if (auto found = _slotOf.find(key); found != _slotOf.end()) {
    Slot& slot = _slots[found->second];
    slot.lastFrame = _frame;
    return slot.glyph;
  }

  // The field needs its spread on both sides, and one pixel is left for rounding: 62 - 16 - 1 =
  // 45.
  constexpr float kInk = kRoom - 2 * kSpread - 1;
  Vec2 ink = face.InkSize(glyph) * float{kEm};
  // Larger glyphs are drawn smaller: ink of 90 pixels halves the em from 46 to 23. The 1 prevents
  // a division by zero without ink.
  float em = kEm * std::min(1.0f, kInk / std::max({ink.x, ink.y, 1.0f}));
  FontFace::Bitmap bitmap;
  face.Draw(glyph, em, bitmap);
  if (bitmap.pixels.empty()) {
    // Remembered under slot 0, whose glyph has empty bounds, so that later calls return it without
    // drawing again.
    _slotOf[key] = 0;
    return {};
  }

  int width = std::min(bitmap.width + 2 * kSpread, kRoom);
  int height = std::min(bitmap.height + 2 * kSpread, kRoom);
  std::vector<float> outside(static_cast<size_t>(width) * height, kFar);
  std::vector<float> inside(outside.size(), 0);
  for (int y = 0; y < height - 2 * kSpread; ++y) {
    for (int x = 0; x < width - 2 * kSpread; ++x) {
      uint8_t coverage = bitmap.pixels[static_cast<size_t>(y) * bitmap.width + x];
      if (coverage == 0) continue;
      size_t at = static_cast<size_t>(y + kSpread) * width + x + kSpread;
      // Partial coverage places the edge within the pixel: 204 of 255 gives -0.3, so 0.09 goes
      // into the inside grid and 0 into the outside one.
      float d = 0.5f - static_cast<float>(coverage) / 255.0f;
      outside[at] = d > 0 ? d * d : 0;
      inside[at] = coverage == 255 ? kFar : d < 0 ? d * d : 0;
    }
  }
  Transform(outside, width, height);
  Transform(inside, width, height);

  // Taken only after drawing, so that an exception from Draw costs no other glyph its cell.
  uint32_t index = TakeSlot();
  int left = static_cast<int>(index % kColumns) * kCell,
      top = static_cast<int>(index / kColumns) * kCell;
  for (int y = 0; y < kCell; ++y) {
    // The whole cell is cleared, since the former glyph may have been larger.
    std::fill_n(_pixels.begin() + (top + y) * kSize + left, kCell, uint8_t{0});
  }
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      size_t at = static_cast<size_t>(y) * width + x;
      float distance = std::sqrt(inside[at]) - std::sqrt(outside[at]);
      // The edge gives 0.5, 8 pixels inside give 1 and 8 outside give 0; 4 inside give 0.75.
      float value = Clamp01(0.5f + distance / (2 * kSpread));
      _pixels[(top + 1 + y) * kSize + left + 1 + x] = static_cast<uint8_t>(value * 255 + 0.5f);
    }
  }
  _changes.push_back({left, top, kCell, kCell});

  Slot& slot = _slots[index];
  slot.key = key;
  slot.lastFrame = _frame;
  // Invalidates the handles given out for the cell's former glyph.
  ++slot.stamp;
  auto w = static_cast<float>(width), h = static_cast<float>(height);
  float x = static_cast<float>(bitmap.left) - kSpread;
  // The bitmap's top is measured up from the baseline and y points up, so this is the lower edge:
  // top 30 with a field 46 high gives 30 + 8 - 46 = -8.
  float y = static_cast<float>(bitmap.top) + kSpread - h;
  slot.glyph.bounds = {x / em, y / em, w / em, h / em};
  slot.glyph.uv = {static_cast<float>(left + 1) / kSize, static_cast<float>(top + 1) / kSize,
                   w / kSize, h / kSize};
  slot.glyph.range = 2 * kSpread / em;
  slot.glyph.slot = index;
  slot.glyph.stamp = slot.stamp;
  _slotOf[key] = index;
  return slot.glyph;
}

std::vector<GlyphAtlas::Area> GlyphAtlas::TakeChanges() {
  ++_frame;
  return std::exchange(_changes, {});
}

}  // namespace engine
