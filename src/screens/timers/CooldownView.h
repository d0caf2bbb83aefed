#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "inn/timers/IRushable.h"

namespace engine {
class Label;
}

namespace screens {

// Shows whether a cooldown runs, and for how long.
class CooldownView final : public engine::Component {
 public:
  void Initialize(inn::IRushable* rushable);
  // Offers to rush it.
  void OnCooldownClicked();

  void OnEnable() override { Follow(); }

 private:
  ENGINE_DESCRIBED(CooldownView);
  void Follow();
  void OnStatusChanged(inn::Cooldown* cooldown);
  engine::Routine ShowTime(engine::Ref<inn::Cooldown> cooldown);

  engine::Ref<inn::IRushable> _rushable;
  engine::Ref<engine::Label> _txtTimer;
  std::vector<engine::Ref<engine::SceneObject>> _idleObjects, _coolingObjects;
  engine::RoutineHandle _timer;
};

}  // namespace screens
