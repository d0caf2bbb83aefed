/*
 * Relays one manager's skill status and use state through events that scene objects can bind to,
 * with an optional bar for the cooldown.
 */
#pragma once

#include "engine/core/BoundEvent.h"
#include "inn/catalog/CharacterData.h"

namespace engine {
class Slider;
}

namespace sim {

// Tells any object how a manager's skill stands.
class WorkerManagerSkillListener : public engine::Component {
 public:
  // Also raised when listening begins while the manager is cooling.
  engine::BoundEvent<> CoolingStarted;
  engine::BoundEvent<> SkillExecutionStarted;
  engine::BoundEvent<> ManagerEnabled;
  engine::BoundEvent<> ManagerDisabled;

  void OnEnable() override;
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(WorkerManagerSkillListener);
  void Listen();
  void OnSkillStatusChanged(inn::CharacterData* manager);
  void OnUseChanged(inn::UseData& use);

  engine::Ref<inn::CharacterData> _manager;
  engine::Ref<engine::Slider> _skillProgressBar;
  // Set at the end of OnStart; OnEnable subscribes only after that.
  bool _isInitialized = false;
};

}  // namespace sim
