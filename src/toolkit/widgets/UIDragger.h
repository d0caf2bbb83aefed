#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvent.h"

namespace toolkit {

// A strip of pages under the finger: released, it slides to the next page or back.
class UIDragger : public engine::Component,
                  public engine::IBeginDrag,
                  public engine::IDrag,
                  public engine::IEndDrag {
 public:
  // To the next page, and to the one before, as by a short swipe.
  void FakeSwipeLeft() { FakeSwipe(-25); }
  void FakeSwipeRight() { FakeSwipe(25); }
  void ResetContent();

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override { IsDraging = false; }
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 private:
  ENGINE_DESCRIBED(UIDragger);
  void FakeSwipe(float delta);
  void SlideTo(float x);
  void MoveTo(float x);

  engine::Ref<engine::SceneObject> DragTarget;  // the strip
  float MinX = -1, MaxX = -1;                   // of the strip, unless looped
  float DeltaLimit = 1000;                      // width of a page
  float DragResistance = 1;                     // units of the strip for a pixel of the finger
  bool Looped = true;

  bool IsDraging = false;
  engine::Vec2 StartDragPositon;
  engine::Vec3 StartDragObjectPosition;
  // Where the slide to a page begins and ends.
  engine::Vec3 EndDragObjectPosition, EndTargetVector;
  double StartTime = 0;
};

}  // namespace toolkit
