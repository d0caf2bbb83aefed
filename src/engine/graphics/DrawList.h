#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Material;
class RenderTarget;
class Texture;

/// Red in the lowest byte.
constexpr uint32_t PackColor(Color c) {
  auto byte = [](float v) { return uint32_t((v > 0 ? (v < 1 ? v : 1.0f) : 0.0f) * 255 + 0.5f); };
  return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

enum class Blend : uint8_t { Alpha, Additive, Multiply };

enum class Shade : uint8_t {
  Picture,   // texture times colour
  Flat,      // the colour, with the texture's alpha
  Gray,      // the texture without its colours, times colour
  Distance,  // the texture's alpha is a signed distance, its edge at a half (glyphs)
};

/// How vertices are coloured. All of it mixes freely in one draw call, except Multiply.
struct Paint {
  uint32_t color = 0xffffffff;
  Shade shade = Shade::Picture;
  Blend blend = Blend::Alpha;
  /// For Distance only, in units of the stored distance (0..1, a half being all that lies outside
  /// the glyph): an outline around the edge, and a blur for shadows and glows.
  uint32_t outlineColor = 0;
  float outlineWidth = 0;
  float blur = 0;
};

/// Where the following commands go.
struct View {
  Mat4 viewProjection;
  Rect viewport;                   // pixels from the lower left; empty: all of the target
  RenderTarget* target = nullptr;  // none: the window
  std::optional<Color> clear;      // fills the viewport first
};

enum class MaskTest : uint8_t { Inside, Outside, Ignore };

struct Vertex {
  static constexpr uint8_t kAdditive = 4, kUntextured = 8;

  Vec3 position;
  Vec2 uv;
  uint32_t color;
  uint32_t outlineColor;
  uint8_t style;    // Shade, kAdditive, kUntextured, and from bit 4 the batch's texture
  uint8_t outline;  // 0..255
  uint8_t blur;     // 0..255
};

/// What one draw call needs.
struct Batch {
  static constexpr int kMaxTextures = 8;

  uint32_t firstIndex = 0, indexCount = 0;
  std::array<Texture*, kMaxTextures> textures{};
  uint8_t textureCount = 0;
  bool usesDistance = false;
  bool clearsMask = false;  // empties the stencil bit `maskWrite` first

  struct State {
    uint16_t view = 0;
    bool multiply = false;
    bool clipped = false;
    Rect clip;
    bool writesMask = false;
    uint8_t maskRef = 0, maskBits = 0;  // pixels pass where (stencil & maskBits) == maskRef
    uint8_t maskWrite = 0;              // the stencil bit to set
    float alphaCutoff = 0;
    const Material* material = nullptr;  // a full-screen wipe
    bool operator==(const State&) const = default;
  } state;
};

/// Collects a frame's triangles in drawing order and merges neighbours into few draw calls. Pure
/// bookkeeping: a `Renderer` draws it. Textures, targets and materials must live until then.
/// Keep one list and `Clear` it each frame, so that its memory is reused.
class DrawList {
 public:
  void Clear();
  /// Must come before anything is drawn; ends all clips and masks.
  void BeginView(const View& view);

  /// Draws nothing outside `pixels` (from the target's lower left) and the clips around it.
  void PushClip(Rect pixels);
  void PopClip();

  /// What is drawn between the two is not seen but becomes a mask, where its alpha reaches the
  /// cutoff. After `EndMask` only what lies inside it (and inside the masks around it) is drawn,
  /// until `PopMask`. Up to 8 deep; a deeper mask masks nothing. Clips and masks nest properly.
  void BeginMask(float alphaCutoff = 0.5f);
  void EndMask();
  void PopMask();
  /// How the following commands heed the innermost mask.
  void SetMaskTest(MaskTest test);

  /// Corners: lower left, lower right, upper right, upper left. `uv` has its origin at the
  /// texture's top left, and so is the upper left corner's.
  void AddQuad(Texture* texture, const std::array<Vec3, 4>& corners, Rect uv, const Paint& paint);
  /// Triangles over points, with a uv each (or none, without a texture) and optionally a colour
  /// each in place of the paint's. Distance without a texture smooths edges: there uv.x is 0 in
  /// the middle of the shape and 1 or -1 at its edges.
  void AddMesh(Texture* texture, std::span<const Vec3> points, std::span<const Vec2> uvs,
               std::span<const uint32_t> indices, const Paint& paint,
               std::span<const uint32_t> colors = {});
  /// Covers the whole view with a wipe material.
  void AddWipe(const Material& material);

  std::span<const Vertex> Vertices() const { return _vertices; }
  std::span<const uint32_t> Indices() const { return _indices; }
  std::span<const Batch> Batches() const { return _batches; }
  std::span<const View> Views() const { return _views; }

 private:
  /// The vertex all others are copied from, in a batch that fits.
  Vertex Prepare(Texture* texture, const Paint& paint);
  int SlotOf(Texture& texture);
  Batch& Open();
  void TestMasks(int inside, int outside);

  std::vector<Vertex> _vertices;
  std::vector<uint32_t> _indices;
  std::vector<Batch> _batches;
  std::vector<View> _views;
  std::vector<Rect> _clips;
  Batch::State _state;
  int _maskDepth = 0;
  bool _stateChanged = true;
};

}  // namespace engine
