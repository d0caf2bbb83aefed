/*
 * Declares the alert for one mini-game, which hears of its availability and asks for its opening
 * through the event bus.
 */
#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "house_activities/minigames/MiniGameMessages.h"

namespace screens {

class CooldownView;

// Marks a mini-game that can be played, and opens it.
class MiniGameAlert final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnClicked();

  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(MiniGameAlert);
  engine::Routine Begin();
  void OnAvailable(toolkit::IEventPublisher*,
                   const house_activities::MiniGameAvailableTriggered& message);
  void Update();
  void Show(bool visible);

  std::vector<engine::Ref<engine::SceneObject>> _turnOnWhenAvailable;
  engine::Ref<house_activities::MiniGameData> _miniGame;
  engine::Ref<CooldownView> _cooldownView;
  // `_initializationStarted` is set by `OnStart`, `_initialized` once the tutorial wait is over;
  // between the two, enabling restarts the wait.
  bool _isShowing = false, _initialized = false, _initializationStarted = false;
};

}  // namespace screens
