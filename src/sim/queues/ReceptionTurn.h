#pragma once

#include "sim/queues/QueueTurn.h"

namespace inn {
class CharacterData;
}

// A guest's turn at the reception desk.
namespace sim {

class ReceptionTurnStartedAction : public QueueTurnStartedAction {
 public:
  void OnTurnStarted(NavigationControllerBase* navigator) override;
};

// Waits for a free room, and for the receptionist or the player's tap on the balloon.
class ReceptionTurnValidator : public QueueTurnValidator {
 public:
  bool ValidateTurnCompleted(NavigationControllerBase* navigator) override;
  void ResetValidator() override;
  void OnBalloonClicked();

 private:
  ENGINE_DESCRIBED(ReceptionTurnValidator);
  bool IsReceptionistWorking() const;
  void ShowBalloon(bool shown);

  engine::Ref<inn::CharacterData> _receptionist;
  engine::Ref<engine::SceneObject> _balloon;
  bool _accepted = false;
};

// Gives the guest a room, or sends it on when there is none.
class ReceptionTurnCompletedAction : public QueueTurnCompletedAction {
 public:
  void OnTurnCompleted(NavigationControllerBase* navigator) override;
};

}  // namespace sim
