/*
 * Gathers vertices and indices, and starts a new batch only where the state or the number of
 * textures demands it. The setters change `_state` and raise `_stateChanged`; the next quad or
 * mesh passes through Prepare, which compares the state with the last batch's. BeginView has to
 * come first, because Open asserts that there is a view. Masks are counted by depth, and each of
 * the first eight levels has its own stencil bit.
 */
#include "engine/graphics/DrawList.h"

#include <algorithm>
#include <cassert>

#include "engine/graphics/Texture.h"

namespace engine {
namespace {

constexpr int kMaxMasks = 8;  // stencil bits
// In a vertex's style: the texture's colours are still to be multiplied by its alpha.
constexpr uint8_t kStraightAlpha = 128;

// One bit for each level: 3 gives 7, and 8 or more gives 255.
constexpr uint8_t LowBits(int count) {
  return uint8_t((1u << std::min(count, kMaxMasks)) - 1);
}

Rect Intersect(Rect a, Rect b) {
  float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  // Rectangles that do not meet give a size of 0, not a negative one.
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x),
          std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}

uint8_t ToByte(float v) {
  return uint8_t(Clamp01(v) * 255 + 0.5f);
}

}  // namespace

void DrawList::Clear() {
  _vertices.clear();
  _indices.clear();
  _batches.clear();
  _views.clear();
  _clips.clear();
  _state = {};
  _maskDepth = 0;
  _stateChanged = true;
}

void DrawList::BeginView(const View& view) {
  _clips.clear();
  _maskDepth = 0;
  // All other fields fall back to their defaults. The view's number is part of the state, so
  // batches of two views never merge.
  _state = {.view = uint16_t(_views.size())};
  _stateChanged = true;
  _views.push_back(view);
}

void DrawList::PushClip(Rect pixels) {
  // Each entry is already cut by those below it, so PopClip only has to look at the new last one.
  _clips.push_back(_clips.empty() ? pixels : Intersect(pixels, _clips.back()));
  _state.clipped = true;
  _state.clip = _clips.back();
  _stateChanged = true;
}

void DrawList::PopClip() {
  assert(!_clips.empty());
  _clips.pop_back();
  _state.clipped = !_clips.empty();
  // Without clips the rectangle is reset as well, or the state would differ from that of earlier
  // unclipped batches and could not merge with them.
  _state.clip = _clips.empty() ? Rect{} : _clips.back();
  _stateChanged = true;
}

// The mask itself is tested against the masks around it. At depth 1 it is drawn where bit 1 is set
// and writes bit 2; from depth 8 on it writes no bit.
void DrawList::BeginMask(float alphaCutoff) {
  TestMasks(_maskDepth, 0);
  _state.writesMask = true;
  _state.maskWrite = _maskDepth < kMaxMasks ? uint8_t(1u << _maskDepth) : 0;
  _state.alphaCutoff = alphaCutoff;
  // Opened at once and not by the next drawing: a mask right after another at the same depth can
  // have an equal state, and would join its batch without clearing the bit.
  Open().clearsMask = _state.maskWrite != 0;
}

void DrawList::EndMask() {
  assert(_state.writesMask);
  _state.writesMask = false;
  _state.maskWrite = 0;
  _state.alphaCutoff = 0;
  // Counts on past eight, so that each PopMask still matches its mask.
  ++_maskDepth;
  TestMasks(_maskDepth, 0);
}

void DrawList::PopMask() {
  assert(_maskDepth > 0);
  // The stencil bit stays set but is no longer tested; the next mask at this depth clears it.
  --_maskDepth;
  TestMasks(_maskDepth, 0);
}

void DrawList::SetMaskTest(MaskTest test) {
  if (_maskDepth == 0 || _maskDepth > kMaxMasks) return;
  // At depth 2, Inside wants bits 1 and 2 set (ref 3, bits 3), Outside wants 1 set and 2 empty
  // (ref 1, bits 3), and Ignore looks at the outer mask alone (ref 1, bits 1).
  TestMasks(test == MaskTest::Inside ? _maskDepth : _maskDepth - 1, test == MaskTest::Outside);
}

void DrawList::TestMasks(int inside, int outside) {
  _state.maskRef = LowBits(inside);
  _state.maskBits = LowBits(inside + outside);
  _stateChanged = true;
}

Batch& DrawList::Open() {
  assert(!_views.empty());
  Batch& batch = _batches.emplace_back();
  batch.firstIndex = uint32_t(_indices.size());
  batch.state = _state;
  _stateChanged = false;
  return batch;
}

Vertex DrawList::Prepare(Texture* texture, const Paint& paint) {
  bool multiply = paint.blend == Blend::Multiply;
  if (multiply != _state.multiply) {
    _state.multiply = multiply;
    _stateChanged = true;
  }
  if (_stateChanged) {
    // Changes that cancel out, such as a clip pushed and popped with nothing drawn, leave the
    // state equal, and the last batch goes on.
    if (_batches.empty() || _batches.back().state != _state) Open();
    _stateChanged = false;
  }

  Vertex vertex{.color = paint.color,
                .outlineColor = paint.outlineColor,
                .style = uint8_t(paint.shade),
                .outline = ToByte(paint.outlineWidth),
                .blur = ToByte(paint.blur)};
  if (paint.blend == Blend::Additive) vertex.style |= Vertex::kAdditive;
  if (texture) {
    // Slots 0 to 7 fill bits 4 to 6, so slot 5 adds 80 and bit 7 stays free for kStraightAlpha.
    vertex.style |= uint8_t(SlotOf(*texture) << 4);
    if (texture->Format() == TextureFormat::Etc2) vertex.style |= kStraightAlpha;
  } else {
    vertex.style |= Vertex::kUntextured;
  }
  // Must follow SlotOf, which may have opened another batch.
  if (paint.shade == Shade::Distance) _batches.back().usesDistance = true;
  return vertex;
}

int DrawList::SlotOf(Texture& texture) {
  Batch* batch = &_batches.back();
  for (int i = 0; i < batch->textureCount; ++i) {
    if (batch->textures[size_t(i)] == &texture) return i;
  }
  // A ninth texture starts a batch with the same state and empty slots.
  if (batch->textureCount == Batch::kMaxTextures) batch = &Open();
  batch->textures[batch->textureCount] = &texture;
  return batch->textureCount++;
}

void DrawList::AddQuad(Texture* texture, const std::array<Vec3, 4>& corners, Rect uv,
                       const Paint& paint) {
  // Comes before the indices are added, because a new batch takes their present count as its
  // start.
  Vertex vertex = Prepare(texture, paint);
  // The corners begin at the bottom while uv counts from the top, so the first two take uv.Top().
  const Vec2 uvs[4] = {{uv.x, uv.Top()}, {uv.Right(), uv.Top()}, {uv.Right(), uv.y}, {uv.x, uv.y}};
  uint32_t first = uint32_t(_vertices.size());
  for (int i = 0; i < 4; ++i) {
    vertex.position = corners[i];
    vertex.uv = uvs[i];
    _vertices.push_back(vertex);
  }
  _indices.insert(_indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  _batches.back().indexCount += 6;
}

void DrawList::AddMesh(Texture* texture, std::span<const Vec3> points, std::span<const Vec2> uvs,
                       std::span<const uint32_t> indices, const Paint& paint,
                       std::span<const uint32_t> colors) {
  assert(uvs.empty() || uvs.size() == points.size());
  assert(colors.empty() || colors.size() == points.size());
  Vertex vertex = Prepare(texture, paint);
  uint32_t first = uint32_t(_vertices.size());
  for (size_t i = 0; i < points.size(); ++i) {
    vertex.position = points[i];
    if (!uvs.empty()) vertex.uv = uvs[i];
    if (!colors.empty()) vertex.color = colors[i];
    _vertices.push_back(vertex);
  }
  // The caller counts from its own first point: with 100 vertices in the list, index 2 becomes
  // 102.
  for (uint32_t index : indices) _indices.push_back(first + index);
  _batches.back().indexCount += uint32_t(indices.size());
}

void DrawList::AddWipe(const Material& material) {
  _state.material = &material;
  // Raised before and after the quad, so that the material reaches this quad and is gone for what
  // follows.
  _stateChanged = true;
  AddQuad(nullptr, {Vec3{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}, {0, 0, 1, 1}, {});
  _state.material = nullptr;
  _stateChanged = true;
}

}  // namespace engine
