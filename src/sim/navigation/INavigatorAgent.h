#pragma once

#include <functional>
#include <memory>

#include "engine/core/SceneObject.h"
#include "engine/motion/Tween.h"

namespace sim {

class Area;
class HamsterAnimator;

// The hamster that a navigator moves.
class INavigatorAgent {
 public:
  // A jump from one area to another, while it lasts.
  struct JumpParameters {
    engine::Tween Sequence;
    engine::Ref<Area> TargetArea, CurrentArea;
    std::function<void(const JumpParameters&)> Callback;  // on every step of the way
  };
  using Jump = std::shared_ptr<JumpParameters>;

  virtual ~INavigatorAgent() = default;
  virtual bool IsJumping() const = 0;
  // Both are none until the hamster's look is there.
  virtual HamsterAnimator* Animator() const = 0;
  virtual engine::SceneObject* VisualContainer() const = 0;
  // 1 right, -1 left.
  virtual int CurrentDirection() const = 0;
  virtual void SetSorting(int layer, int order) = 0;
  virtual void SetDirection(int direction) = 0;
  // The drawn hamster jumps from where it is to where the object is. `jump` may be none.
  virtual void JumpVisualToPivot(Jump jump) = 0;
};

}  // namespace sim
