#pragma once

#include <optional>

#include "engine/core/SceneObject.h"
#include "engine/graphics/DrawList.h"

namespace engine {

class Camera;

// What one object of a canvas inherits from those above it while it is drawn.
struct CanvasPainter {
  DrawList& list;
  const Camera* camera = nullptr;  // none in an overlay canvas
  float alpha = 1;
  std::optional<Rect> clip;   // in pixels; graphics outside may be left out
  bool skipsGraphic = false;  // of the object itself
  bool shifted = false;
  Mat4 shift;  // in world space, for looks that move nothing

  Mat4 Place(const SceneObject& object) const {
    return shifted ? shift * object.WorldMatrix() : object.WorldMatrix();
  }
  void Shift(const Mat4& more) {
    shift = shifted ? shift * more : more;
    shifted = true;
  }
  uint32_t Tint(Color color) const {
    color.a *= alpha;
    return PackColor(color);
  }
  // The pixels around a rectangle of the object.
  Rect PixelsOf(const SceneObject& object, Rect rect) const;
};

// Changes how its object and everything below it are drawn and touched. For components.
class CanvasModifier {
 public:
  virtual ~CanvasModifier() = default;
  virtual void BeginDraw(CanvasPainter& painter) {}
  virtual void BeginChildren(CanvasPainter& painter) {}
  virtual void EndDraw(CanvasPainter& painter) {}
  // Whether a touch at this screen point can reach the object and its children.
  virtual bool LetsTouch(Vec2 screen, const Camera* camera) const { return true; }
};

}  // namespace engine
