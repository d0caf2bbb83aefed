#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "house_activities/minigames/MiniGameData.h"
#include "house_activities/minigames/MiniGameMessages.h"

namespace engine {
class Camera;
}

namespace house_activities {

// Starts the mini-games, calls the player to those that are ready, and opens one at a time.
class MinigameController : public engine::Component {
 public:
  static bool IsMiniGameOpen();

  void OpenMiniGame(MiniGameData* game);

  // Shows the game's scene in a picture of its own.
  engine::Camera* Camera() const { return _camera; }
  const std::vector<engine::Ref<MiniGameData>>& MiniGames() const { return _minigames; }

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(MinigameController);
  engine::Routine AnnounceOnce();
  void Close();
  void OnOpenTriggered(toolkit::IEventPublisher*, const OpenMiniGameTriggered& message);
  void OnClosed(toolkit::IEventPublisher*, const MiniGameClosed&) { Close(); }

  engine::Ref<engine::Camera> _camera;
  float _minTimeToShowAlert = 15;
  float _maxTimeToShowAlert = 30;
  std::vector<engine::Ref<MiniGameData>> _minigames;
  std::string _formerTrack;  // goes on when the mini-game closes
};

}  // namespace house_activities
