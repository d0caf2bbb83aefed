#pragma once

namespace engine {

class DrawList;

// A component that draws over all cameras, in pixels from the screen's lower left corner.
class Overlay {
 public:
  virtual ~Overlay() = default;
  // Higher ones lie in front.
  virtual int OverlayOrder() const = 0;
  virtual void DrawOverlay(DrawList& list) = 0;
};

}  // namespace engine
