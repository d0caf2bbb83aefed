#pragma once

#include <cstdint>

#include "engine/core/Math.h"

namespace engine {

class Camera;
class DrawList;

// Anything with a place in the world's drawing order: sprites, lines, particles, and canvases that
// stand in the world. Drawn from the back: by sorting layer, then order, then distance.
class Drawable {
 public:
  virtual ~Drawable() = default;

  // Index of a named sorting layer, see SortingLayers.h.
  virtual int SortingLayer() const = 0;
  virtual int SortingOrder() const = 0;
  // Where its distance from the camera is measured.
  virtual Vec3 SortPoint() const = 0;
  // Compared with the cameras' culling masks.
  virtual int CullingLayer() const = 0;
  virtual void Draw(DrawList& list, const Camera& camera) = 0;
};

}  // namespace engine
