#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "house_activities/minigames/MiniGameMessages.h"
#include "inn/economy/CurrencyType.h"

namespace engine {
class Graphic;
class Label;
class Picture;
}  // namespace engine
namespace framework {
class LocalizedTextComponent;
}
namespace toolkit {
class TweenUtilities;
class UIScreen;
}  // namespace toolkit

namespace house_activities {

class MiniGameScoreView;
class MiniGameTargetCounter;
class MiniGameTimeSlider;

// A panel of the mini-game's pop-up.
void OpenPanel(toolkit::UIScreen* panel);
// Ends the game that is open, closes the pop-up that `part` lies in and gives the back key free
// again.
void LeaveMiniGame(MiniGameData& game, const engine::Component& part);

// A mini-game's pop-up: the description, the countdown, the stages and what comes between them.
class MinigameView : public engine::Component {
 public:
  engine::BoundEvent<> ScoreScreenTriggered;

  void Initialize(MiniGameData* game);
  // There is nothing to play; the player can only leave.
  void OnLoadFailed() { _hasLoadFailed = true; }
  // Of the mini-game's scene on the screen, in interface units.
  engine::Vec2 PictureSize() const;
  void OnOKClicked();
  void OnCloseClicked();

  void OnCreate() override;
  // The pop-up may go without a word to it.
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(MinigameView);
  engine::Routine Countdown();
  engine::Routine Transition(toolkit::TweenUtilities* banner, const char* sound);
  void ShowTotal(engine::Label* text, double total);
  void SetTapsAllowed(bool allowed);
  void OnGameLoaded(toolkit::IEventPublisher*, const MiniGameLoaded& message);
  void OnStageCompleted();
  void OnStageFailed();
  void OnPointsChanged(inn::CurrencyType currency, double total);
  void OnStageCountChanged(int stage, int count);

  engine::Ref<framework::LocalizedTextComponent> _txtDescription;
  engine::Ref<toolkit::UIScreen> _descriptionScreen, _minigameScreen;
  engine::Ref<toolkit::TweenUtilities> _countdownBounce;
  engine::Ref<engine::SceneObject> _countdown;
  std::vector<engine::Ref<engine::Label>> _txtCountdown;
  std::vector<engine::Color> _countdownColors;
  engine::Ref<engine::Graphic> _interactionReceiver;
  engine::Ref<engine::Picture> _transition;
  engine::Ref<toolkit::TweenUtilities> _winIndicator, _failIndicator;
  engine::Color _winColor, _failColor;
  engine::Ref<MiniGameTimeSlider> _timeSlider;
  engine::Ref<engine::Label> _txtHardCurrencyReward, _txtSoftCurrencyReward;
  engine::Ref<engine::SceneObject> _stageCounterContainer;
  engine::Ref<engine::Label> _txtStageCounter;
  engine::Ref<MiniGameTargetCounter> _targetCounter;
  engine::Ref<MiniGameScoreView> _scoreView;
  bool _playWhistleSfx = true;

  engine::Ref<MiniGameData> _minigame;
  engine::Ref<MiniGameRunner> _gameRunner;
  bool _hasLoadFailed = false;
  bool _isStarted = false;
};

}  // namespace house_activities
