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

  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(CooldownView);
  void Listen(bool on);
  void OnStatusChanged(inn::Cooldown* cooldown);
  engine::Routine ShowTime();

  engine::Ref<inn::IRushable> _rushable;
  engine::Ref<engine::Label> _txtTimer;
  std::vector<engine::Ref<engine::SceneObject>> _idleObjects, _coolingObjects;
  engine::RoutineHandle _timer;
  engine::Ref<inn::Cooldown> _heard;
};

}  // namespace screens
