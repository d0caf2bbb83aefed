#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/SceneObject.h"

namespace screens {

// The game's switch. Bind its button to `ToggleStatus`.
class BWToggle : public engine::Component {
 public:
  engine::BoundEvent<bool> StatusChanged;
  engine::BoundEvent<> TurnedOn, TurnedOff;

  bool IsOn() const { return _isOn; }
  // Notifies only of a change.
  void TurnOn(bool on, bool notify);
  void ToggleStatus() { TurnOn(!_isOn, true); }

 private:
  ENGINE_DESCRIBED(BWToggle);
  engine::Ref<engine::SceneObject> _onContainer, _offContainer;
  bool _isOn = false;
};

}  // namespace screens
