/*
 * Switches a set of objects on while a mini-game can be played, and asks for the game to be opened
 * on a tap. The alert stays off until the main tutorial is finished; only then does it listen for
 * the game becoming available and check whether it is unlocked.
 */
#include "screens/activities/MiniGameAlert.h"

#include "house_activities/minigames/MiniGameData.h"
#include "screens/timers/CooldownView.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using toolkit::EventBus;

ENGINE_TYPE(MiniGameAlert) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_turnOnWhenAvailable, _miniGame, _cooldownView);
  ENGINE_METHODS(OnClicked);
}

void MiniGameAlert::OnStart() {
  // Lets `OnEnable` tell a wait that was cut short from one that has not begun.
  _initializationStarted = true;
  StartRoutine(Begin());
}

// Disabled while it waited, it begins anew.
void MiniGameAlert::OnEnable() {
  if (_initialized) {
    if (!_isShowing) Update();
  } else if (_initializationStarted) {
    StartRoutine(Begin());
  }
}

engine::Routine MiniGameAlert::Begin() {
  _cooldownView->Initialize(_miniGame);
  Show(false);
  while (!BWTutorialControllerBase::IsTutorialFinished("Main")) co_await engine::Seconds(1);
  EventBus::Instance().SubscribeListener(this, &MiniGameAlert::OnAvailable);
  Update();
  // Set last, so a disable during the wait still makes the next `OnEnable` start over.
  _initialized = true;
}

void MiniGameAlert::OnAvailable(toolkit::IEventPublisher*,
                                const house_activities::MiniGameAvailableTriggered& message) {
  // The message is sent for any mini-game, so others are ignored.
  if (message.MiniGame == _miniGame) Show(true);
}

void MiniGameAlert::Update() {
  Show(_miniGame->IsUnlocked() && BWTutorialControllerBase::IsTutorialFinished("Main"));
}

void MiniGameAlert::Show(bool visible) {
  _isShowing = visible;
  for (engine::SceneObject* object : _turnOnWhenAvailable) object->SetActive(visible);
}

void MiniGameAlert::OnClicked() {
  EventBus::Instance().PublishEvent(this,
                                    house_activities::OpenMiniGameTriggered{.MiniGame = _miniGame});
}

}  // namespace screens
