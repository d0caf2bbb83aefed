#pragma once

#include <cstdint>
#include <span>

#include "engine/core/Math.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/SpriteFrame.h"

namespace engine {

/// The frame in its own size (pixels / pixelsPerUnit) around its pivot.
void DrawSprite(DrawList& list, const SpriteFrame& frame, const Mat4& transform,
                const Paint& paint = {}, bool flipX = false, bool flipY = false);

enum class SpriteFit : uint8_t {
  Stretched,
  Sliced,  // the borders keep their size
  Tiled,   // so does the middle, repeated
};
/// The frame laid into `rect`. `pixelSize` is the size of one picture pixel in the rectangle's
/// units. Without `fillCenter` a sliced or tiled frame draws only its borders.
void DrawSpriteIn(DrawList& list, const SpriteFrame& frame, Rect rect, const Mat4& transform,
                  const Paint& paint = {}, SpriteFit fit = SpriteFit::Stretched,
                  float pixelSize = 1, bool fillCenter = true);

enum class FillMethod : uint8_t { Horizontal, Vertical, Radial };
struct Fill {
  FillMethod method = FillMethod::Horizontal;
  float amount = 1;  // 0..1
  /// From the right or the top instead of the left or the bottom; radial: counter-clockwise.
  bool reversed = false;
  /// Radial only: where it begins, in quarter turns clockwise from the bottom.
  int origin = 0;
};
/// The part of a stretched frame that a progress bar shows.
void DrawSpriteFilled(DrawList& list, const SpriteFrame& frame, Rect rect, const Mat4& transform,
                      const Paint& paint, const Fill& fill);

void DrawRect(DrawList& list, Rect rect, const Mat4& transform, const Paint& paint);
void DrawRoundRect(DrawList& list, Rect rect, float radius, const Mat4& transform,
                   const Paint& paint);
void DrawDisc(DrawList& list, Vec2 center, float radius, const Mat4& transform, const Paint& paint);

struct LineStyle {
  float startWidth = 0.1f, endWidth = 0.1f;
  uint32_t startColor = 0xffffffff, endColor = 0xffffffff;
  bool closed = false;
};
/// Smooth-edged unless textured. A line through the points with mitred joins (bevelled where
/// sharp), flat in the xy plane. The texture, if any, runs once along it.
void DrawLine(DrawList& list, std::span<const Vec3> points, const Mat4& transform,
              const LineStyle& style, Texture* texture = nullptr);

}  // namespace engine
