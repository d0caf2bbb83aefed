#pragma once

#include "engine/core/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Polyline.h"

namespace toolkit {

// For testers: cross-hairs through a touch, with its place.
class TouchPoint : public engine::Component {
 public:
  // Half the canvas's size, and a place from its lower left corner, in its units.
  void SetPoint(float screenW, float screenH, engine::Vec2 touchPoint, bool OnlyPointers);
  void SetCrossColor(engine::Color color);
  // Fades it out.
  void Desapair();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(TouchPoint);
  engine::Routine FadeOut();

  engine::Ref<engine::Polyline> Line;
  engine::Ref<engine::SceneObject> Pointer;
  engine::Ref<engine::Label> Text;
  engine::Ref<engine::CanvasGroup> CanvasG;
  engine::RoutineHandle Fade;
  bool visible = false;
};

}  // namespace toolkit
