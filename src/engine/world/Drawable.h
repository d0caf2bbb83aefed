#pragma once

#include <cstdint>

#include "engine/core/Math.h"

namespace engine {

class Camera;
class DrawList;

// Whether only the parts inside or outside of the sprite masks are seen.
enum class MaskInteraction : uint8_t { None, VisibleInsideMask, VisibleOutsideMask };

// Anything with a place in the world's drawing order: sprites, lines, particles, and canvases that
// stand in the world. Drawn from the back: by sorting layer, then order, then distance. Implement
// it on a component; it is drawn while the component runs.
class Drawable {
 public:
  virtual ~Drawable() = default;

  // Id of a named sorting layer, see SortingLayers.h.
  virtual int SortingLayer() const = 0;
  virtual int SortingOrder() const = 0;
  // Where its distance from the camera is measured.
  virtual Vec3 SortPoint() const = 0;
  // Compared with the cameras' culling masks.
  virtual int CullingLayer() const = 0;
  virtual void Draw(DrawList& list, const Camera& camera) = 0;

  virtual MaskInteraction Masking() const { return MaskInteraction::None; }
  // False only when nothing of it can be in the picture.
  virtual bool MayBeSeenBy(const Camera& camera) const { return true; }
};

}  // namespace engine
