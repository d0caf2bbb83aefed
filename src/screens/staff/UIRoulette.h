#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Curve.h"
#include "engine/ui/RectTransform.h"

namespace screens {

// A drum of slots, listed from above down, that turns behind a frame. It always stops on the middle
// slot: whoever spins it decides what that shows.
class UIRoulette final : public engine::Component {
 public:
  const std::vector<engine::Ref<engine::RectTransform>>& Items() const { return _items; }
  void Spin(std::function<void(engine::SceneObject* slot)> callback);

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(UIRoulette);
  engine::Routine Turn(std::function<void(engine::SceneObject*)> callback);
  void Place(float travelled);

  std::vector<engine::Ref<engine::RectTransform>> _items;
  int _spins = 4;
  float _spinDuration = 3;
  engine::Curve _spinCurve;  // the share of the way by the share of the time
  float _separation = 0;
  std::vector<engine::Vec2> _places;  // at rest
};

}  // namespace screens
