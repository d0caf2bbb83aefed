#pragma once

#include <string>

#include "engine/core/Component.h"

namespace engine {
class SpriteRenderer;
}

namespace sim {

// A door's look: shut, or open for a while.
class DoorController : public engine::Component {
 public:
  void OnEnable() override { Close(); }

  // An open door stays open for the longer of the two times (in scaled seconds).
  void Open(float duration);
  void Close();
  bool IsOpen() const;

  void SetFrameSorting(const std::string& layer, int order);
  void SetDoorClosedSorting(const std::string& layer, int order);
  void SetDoorOpenSorting(const std::string& layer, int order);

 private:
  ENGINE_DESCRIBED(DoorController);
  engine::Routine AutoClose();

  engine::Ref<engine::SceneObject> _closedContainer, _openContainer;
  engine::Ref<engine::SpriteRenderer> _frame, _doorClosed, _doorOpen;
  float _remaining = 0;
  engine::RoutineHandle _autoCloseCoroutine;
};

}  // namespace sim
