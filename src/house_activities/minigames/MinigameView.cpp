/*
 * Leads a mini-game's pop-up from the description through countdown and stages to the score screen
 * or the exit. Initialize resets the panels, the loaded event brings the runner, and OK starts the
 * countdown, which waits for that runner. From then on the runner's events drive the view: each
 * stage's end starts Transition, which covers the scene, loads the next stage and uncovers it, or
 * closes the game after the last one. _minigame and _gameRunner tell how far things are, and
 * OnCloseClicked empties both so that a game is left only once.
 */
#include "house_activities/minigames/MinigameView.h"

#include "engine/core/GameRun.h"
#include "engine/motion/Tween.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/RectTransform.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/texts/LocalizedText.h"
#include "house_activities/minigames/MiniGameData.h"
#include "house_activities/minigames/MiniGameRunner.h"
#include "house_activities/minigames/MiniGameScoreView.h"
#include "house_activities/minigames/MiniGameTargetCounter.h"
#include "house_activities/minigames/MiniGameTimeSlider.h"
#include "inn/economy/GameSound.h"
#include "inn/messages/ViewMessages.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/screens/UIScreen.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace house_activities {
namespace {

// Scale at which the transition overlay counts as closed; it is shrunk to 0 to open the view.
constexpr float kCovering = 1.6f;
constexpr float kSwift = 0.15f;

// Grows the object from a tenth of its size to full size; the OutBack ease overshoots a little
// before it settles.
void PopIn(engine::SceneObject* object) {
  object->SetActive(true);
  object->SetLocalScale({0.1f, 0.1f, 0.1f});
  engine::Tween::Scale(object, 1, kSwift).SetEase(engine::Ease::OutBack);
}

}  // namespace

using engine::Seconds;
using engine::Tween;
using framework::PopupNavigationController;

ENGINE_TYPE(MinigameView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ScoreScreenTriggered, _txtDescription, _descriptionScreen, _minigameScreen,
                _countdownBounce, _countdown, _txtCountdown, _countdownColors, _interactionReceiver,
                _transition, _winIndicator, _failIndicator, _winColor, _failColor, _timeSlider,
                _txtHardCurrencyReward, _txtSoftCurrencyReward, _stageCounterContainer,
                _txtStageCounter, _targetCounter, _scoreView, _playWhistleSfx);
  ENGINE_METHODS(OnOKClicked, OnCloseClicked);
}

void OpenPanel(toolkit::UIScreen* panel) {
  panel->Owner()->SetActive(true);
  panel->Open();
}

void LeaveMiniGame(MiniGameData& game, const engine::Component& part) {
  game.OnClosed();
  PopupNavigationController::SetAllowBackButton(true);
  if (auto* popUp = part.GetInParents<framework::NavigationItem>()) popUp->Dismiss();
}

void MinigameView::OnCreate() {
  toolkit::EventBus::Instance().SubscribeListener(this, &MinigameView::OnGameLoaded);
}

void MinigameView::Initialize(MiniGameData* game) {
  // Stays off for the whole game; LeaveMiniGame turns it on again.
  PopupNavigationController::SetAllowBackButton(false);
  _minigame = game;
  _gameRunner = nullptr;
  _hasLoadFailed = _isStarted = false;
  _winIndicator->Owner()->SetActive(false);
  _failIndicator->Owner()->SetActive(false);
  _transition->Owner()->SetActive(true);
  _transition->Owner()->SetLocalScale({kCovering, kCovering, 1});
  OpenPanel(_minigameScreen);
  SetTapsAllowed(false);
  _stageCounterContainer->SetActive(false);
  ShowTotal(_txtSoftCurrencyReward, 0);
  ShowTotal(_txtHardCurrencyReward, 0);
  _countdown->SetActive(false);
  _txtDescription->SetKey(game->Description());
  OpenPanel(_descriptionScreen);
  _timeSlider->Owner()->SetActive(false);
  _targetCounter->Owner()->SetActive(false);
}

engine::Vec2 MinigameView::PictureSize() const {
  return _interactionReceiver->Rect()->Size();
}

void MinigameView::OnGameLoaded(toolkit::IEventPublisher*, const MiniGameLoaded& message) {
  _gameRunner = message.GameRunner;
  _gameRunner->StageFailed.Add(this, &MinigameView::OnStageFailed);
  _gameRunner->StageCompleted.Add(this, &MinigameView::OnStageCompleted);
  _gameRunner->PointsCountChanged.Add(this, &MinigameView::OnPointsChanged);
  _gameRunner->StageCountChanged.Add(this, &MinigameView::OnStageCountChanged);
  // Time goes straight from the runner to the slider, without passing through this view.
  _gameRunner->StageTimeUpdated.Add(_timeSlider.Get(), &MiniGameTimeSlider::OnTimeUpdated);
  _targetCounter->Initialize(_gameRunner);
}

void MinigameView::OnOKClicked() {
  // A second press would start a second countdown over the first.
  if (_isStarted || _hasLoadFailed) return;
  _isStarted = true;
  _descriptionScreen->Close(true);
  StartRoutine(Countdown());
}

engine::Routine MinigameView::Countdown() {
  // The player may press OK before the scene has loaded; the countdown then waits here with the
  // overlay still closed.
  if (!_gameRunner) co_await engine::Until([this] { return _gameRunner.Get() != nullptr; });
  _countdown->SetActive(true);
  _countdown->SetLocalScale({1, 1, 1});
  for (int left = 3; left > 0; --left) {
    _countdownBounce->TweenAll();
    // For 3, 2 and 1 left the index is 0, 1 and 2, so at least three colours and one label have to
    // be set up.
    _txtCountdown.front()->color = _countdownColors[static_cast<size_t>(3 - left)];
    for (engine::Label* text : _txtCountdown) text->SetText(engine::ToText(left));
    inn::PlaySfx("maracas1_SFX");
    co_await Seconds(1);
  }
  if (_playWhistleSfx) inn::PlaySfx("Whistle_SFX");
  Tween::Scale(_countdown, 0.0001f, 0.1f).SetEase(engine::Ease::InBack);
  Tween::Scale(_transition->Owner(), 0, kSwift).SetEase(engine::Ease::InOutSine);
  // Lasts as long as the longer of the two tweens, 0.15 against 0.1 seconds, so neither object is
  // switched off while still shrinking.
  co_await Seconds(kSwift);
  _transition->Owner()->SetActive(false);
  _countdown->SetActive(false);
  SetTapsAllowed(true);
  _gameRunner->StartStage();
  _timeSlider->SetCurrency(_gameRunner->StageCurrency());
  PopIn(_timeSlider->Owner());
  PopIn(_targetCounter->Owner());
  PopIn(_stageCounterContainer);
  _targetCounter->Refresh();
  _targetCounter->OnGameStarted();
}

void MinigameView::ShowTotal(engine::Label* text, double total) {
  text->SetText("= " + toolkit::Extensions::DisplayNumber(total));
}

void MinigameView::SetTapsAllowed(bool allowed) {
  // A graphic that is no raycast target gets no pointer events, so taps on the scene stop at the
  // source.
  _interactionReceiver->raycastTarget = allowed;
}

void MinigameView::OnPointsChanged(inn::CurrencyType currency, double total) {
  if (currency == inn::CurrencyType::SoftCurrency) ShowTotal(_txtSoftCurrencyReward, total);
  if (currency == inn::CurrencyType::HardCurrency) ShowTotal(_txtHardCurrencyReward, total);
}

void MinigameView::OnStageCountChanged(int stage, int count) {
  _txtStageCounter->SetText(engine::ToText(stage) + "/" + engine::ToText(count));
}

void MinigameView::OnStageCompleted() {
  // Blocked at once, since Transition waits before it covers the finished stage.
  SetTapsAllowed(false);
  _transition->color = _winColor;
  StartRoutine(Transition(_winIndicator, "Win_SFX"));
}

void MinigameView::OnStageFailed() {
  SetTapsAllowed(false);
  _transition->color = _failColor;
  StartRoutine(Transition(_failIndicator, "Fail_SFX"));
}

// Shared by won and lost stages; only banner, sound and the colour set beforehand differ. The
// waits add up to 0.3 + 0.25 + 0.15 + 0.25 = 0.95 seconds before it asks for a next stage.
engine::Routine MinigameView::Transition(toolkit::TweenUtilities* banner, const char* sound) {
  co_await Seconds(0.3);
  banner->Owner()->SetActive(true);
  banner->TweenAll();
  inn::PlaySfx(sound);
  co_await Seconds(0.25);
  engine::SceneObject* overlay = _transition->Owner();
  // The countdown or the previous transition left the overlay inactive at scale 0.
  overlay->SetActive(true);
  Tween::Scale(overlay, kCovering, kSwift);
  co_await Seconds(kSwift);
  banner->TweenAllReverse();
  co_await Seconds(0.25);
  if (!_gameRunner->HasNextStage()) {
    // Clears _gameRunner, so nothing after this call may use it; hence the immediate return.
    OnCloseClicked();
    co_return;
  }
  // The overlay is closed by now, so the change of stage and the slider's reset happen out of
  // sight.
  co_await _gameRunner->LoadNextStage();
  _timeSlider->Reset();
  _timeSlider->SetCurrency(_gameRunner->StageCurrency());
  Tween::Scale(overlay, 0, kSwift).SetEase(engine::Ease::InOutSine);
  co_await Seconds(kSwift);
  overlay->SetActive(false);
  banner->Owner()->SetActive(false);
  _gameRunner->StartStage();
  SetTapsAllowed(true);
}

void MinigameView::OnCloseClicked() {
  // No game left means that it was already given up here, so the click is for the score screen.
  if (!_minigame) return _scoreView->OnCloseClicked();
  // While loading is still under way, with neither a runner nor a failure, closing is ignored.
  if (!_gameRunner && !_hasLoadFailed) return;
  // Otherwise a countdown or transition in progress would go on and use the runner that is cleared
  // below.
  StopAllRoutines();
  SetTapsAllowed(false);
  // Emptying the members first keeps OnDestroy from leaving the same game a second time.
  engine::Ref<MiniGameData> game = std::exchange(_minigame, nullptr);
  engine::Ref<MiniGameRunner> runner = std::exchange(_gameRunner, nullptr);
  if (runner) {
    runner->Stop();
    _targetCounter->OnGameFinished();
    _transition->Owner()->SetActive(true);
    Tween::Scale(_transition->Owner(), kCovering, kSwift);
    // With something to pay out, the score view takes over and the pop-up stays; LeaveMiniGame is
    // not called on this path.
    if (!runner->GetFinalReward().Payouts().empty()) {
      ScoreScreenTriggered.Invoke();
      _minigameScreen->Close(true);
      _descriptionScreen->Close(true);
      _scoreView->Open(runner);
      return;
    }
  }
  LeaveMiniGame(*game, *this);
  // Whoever leaves before pressing OK is not told that nothing was won.
  if (!_isStarted) return;
  toolkit::EventBus::Instance().PublishEvent(
      nullptr, inn::CentralMessageRequested{
                   .Message = framework::Localization::Get("MINIGAME_NOTHING_WON")});
}

void MinigameView::OnDestroy() {
  // Covers a pop-up destroyed with its game still open; when the whole run is ending, there is
  // nothing to go back to.
  if (_minigame && !engine::GameRun::Current().IsEnding()) LeaveMiniGame(*_minigame, *this);
}

}  // namespace house_activities
