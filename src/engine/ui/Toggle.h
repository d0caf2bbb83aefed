#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

class ToggleGroup;

// A switch. `_shownOn` and `_shownOff` name what is seen in each state.
class Toggle : public Selectable, public IPointerClick {
 public:
  BoundEvent<bool> onChanged;

  bool IsOn() const { return _isOn; }
  void SetOn(bool on);
  void SetOnWithoutNotice(bool on);
  ToggleGroup* Group() const { return _group; }
  void SetGroup(ToggleGroup* group) { _group = group; }

  void OnEnable() override;
  void OnPointerClick(PointerEvent&) override;

 private:
  ENGINE_DESCRIBED(Toggle);
  void Set(bool on, bool notice);

  bool _isOn = false;
  Ref<SceneObject> _shownOn, _shownOff;
  Ref<ToggleGroup> _group;
};

// Keeps at most one of its toggles on.
class ToggleGroup final : public Component {
 public:
  // Whether a tap may switch the last one off.
  bool allowOff = false;

  Toggle* Active() const;
};

}  // namespace engine
