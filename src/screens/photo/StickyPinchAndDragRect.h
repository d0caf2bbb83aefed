#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {
class Camera;
class RectTransform;
struct Touch;
}  // namespace engine

namespace screens {

// A square that the player drags with one finger and resizes with two, within its parent.
class StickyPinchAndDragRect : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(StickyPinchAndDragRect);
  void Pinch(const engine::Touch& first, const engine::Touch& second);
  void Drag(const engine::Touch& touch);
  void BeginDrag(engine::Vec2 screen);
  void Clamp();
  engine::Vec2 ToParent(engine::Vec2 screen) const;

  engine::Ref<engine::RectTransform> rectTransform;
  engine::Vec2 minSize{100, 100};
  engine::Vec2 maxSize{800, 800};  // from the start on, the parent's height
  engine::Ref<engine::Camera> mainCamera;
  float initialDistance = 0;
  engine::Vec2 initialSize;
  engine::Vec2 lastDragPosition;
  bool isPinching = false;
  int dragFingerId = -1;
  engine::Ref<engine::RectTransform> parentRect;
};

}  // namespace screens
