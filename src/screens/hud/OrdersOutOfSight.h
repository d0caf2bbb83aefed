#pragma once

#include "engine/core/Component.h"

namespace screens {

// On screens that don't show all rooms: points to guests who wait for room service above or below,
// and moves the camera there. Its buttons call `Look`.
class OrdersOutOfSight final : public engine::Component {
 public:
  void Look();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(OrdersOutOfSight);
  engine::Routine Watch();
  void Find();

  engine::Ref<engine::SceneObject> _above, _below;
  engine::Ref<engine::SceneObject> _order;  // the one pointed to
};

}  // namespace screens
