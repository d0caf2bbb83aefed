/*
 * Switches between two shown objects and keeps toggles that share a group exclusive. Clicks, code
 * and OnEnable all end in Set, which shows the state even when it is unchanged, but goes on to the
 * group and onChanged only after a change.
 */
#include "engine/ui/Toggle.h"

#include "engine/core/GameRun.h"

namespace engine {

ENGINE_TYPE(Toggle) {
  type.Base<Selectable>();
  ENGINE_FIELDS(onChanged, _isOn, _shownOn, _shownOff, _group);
  ENGINE_METHODS(SetOn);
}
ENGINE_TYPE(ToggleGroup) {
  type.Base<Component>();
  ENGINE_FIELDS(allowOff);
}

void Toggle::SetOn(bool on) {
  Set(on, true);
}
void Toggle::SetOnWithoutNotice(bool on) {
  Set(on, false);
}

void Toggle::OnEnable() {
  Selectable::OnEnable();
  Set(_isOn, false);
}

void Toggle::OnPointerClick(PointerEvent&) {
  if (!IsInteractable() || (_isOn && _group && !_group->allowOff)) return;
  SetOn(!_isOn);
}

void Toggle::Set(bool on, bool notice) {
  bool changed = on != _isOn;
  _isOn = on;
  if (_shownOn) _shownOn->SetActive(on);
  if (_shownOff) _shownOff->SetActive(!on);
  if (!changed) return;
  // Handlers of the others run before this one's and may destroy it, so `self` is checked before
  // onChanged.
  Ref<Toggle> self = this;
  if (on && _group) {
    for (Toggle* other : FindAll<Toggle>()) {
      if (other != this && other->_group == _group && other->_isOn) other->Set(false, notice);
    }
  }
  if (notice && self) onChanged.Invoke(on);
}

Toggle* ToggleGroup::Active() const {
  for (Toggle* toggle : FindAll<Toggle>()) {
    if (toggle->Group() == this && toggle->IsOn()) return toggle;
  }
  return nullptr;
}

}  // namespace engine
