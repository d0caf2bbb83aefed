#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace narrative {

// Where an actor stands while speaking.
enum class ScreenAlign { Left, Center, Right, None };

// The points of the stage. They keep their part of the screen on every phone.
class NStageController : public engine::Component {
 public:
  // A point that the stage lacks is the stage's own place.
  engine::Vec3 GetStagePosition(ScreenAlign align) const { return Point(align)->Position(); }
  engine::Quat GetStagePositionRotation(ScreenAlign align) const {
    return Point(align)->Rotation();
  }
  // (1, 1, 1) for None.
  engine::Vec3 GetStagePositionScale(ScreenAlign align) const;
  // An actor takes the point's scale as it is.
  bool IsPointUsingAbsoluteScale(ScreenAlign align) const;

 private:
  ENGINE_DESCRIBED(NStageController);
  const engine::SceneObject* Point(ScreenAlign align) const;
  std::vector<engine::Ref<engine::SceneObject>> _positions;  // left, center, right
};

// Stands at a share of the screen's width, in percent from the left.
class SetXPositionAspectRatioDependant : public engine::Component {
 public:
  bool UseAbsoluteScale() const { return useAbsoluteScale; }
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(SetXPositionAspectRatioDependant);
  int screenRange = 0;
  bool useAbsoluteScale = false;
};

}  // namespace narrative
