/*
 * Carries out one step of a lesson: it shows and highlights things, speaks an intro, lets the
 * derived class act, speaks an outro and raises Finished. Trigger sets the scene and acts at once
 * if the precondition holds; otherwise the step waits until Act is called. ActNow plays the intro
 * or goes straight to ExecuteAction, and Done leads through Finish to the outro or to Finished.
 * FlowchartCompleted decides by a counter which of the two speeches has just ended. Abandon leaves
 * from any point without raising Finished.
 */
#include "screens/tutorial/BWTutorialStep.h"

#include "engine/platform/Log.h"
#include "flowkit/Flowchart.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "screens/hud/InnView.h"
#include "screens/tutorial/BWTutorialBlock.h"
#include "toolkit/audio/LayeredMusicPlayer.h"

namespace screens {

using toolkit::HighlightSystem;

void SelectTutorialMusic(const std::string& track, const std::string& variant) {
  if (auto* music = toolkit::LayeredMusicPlayer::Instance()) {
    music->SelectTrack(track, variant);
  } else {
    engine::Log::Error("Music not available");
  }
}

void SetAllActive(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool active) {
  for (engine::SceneObject* object : objects) {
    if (object) object->SetActive(active);
  }
}

void BWTutorialStep::Initialize(BWTutorialBlock* block) {
  _tutorialBlock = block;
  _currentFlowchart = 0;
  // A flowchart set in the scene is kept; otherwise a child of this name is used. With neither,
  // that speech is skipped.
  if (!_introFlowchart) _introFlowchart = Owner()->Find("Intro");
  if (!_outroFlowchart) _outroFlowchart = Owner()->Find("Outro");
}

void BWTutorialStep::Trigger() {
  // Counted from zero again, since the lesson may come back to a step that has already run. The
  // intro is then spoken once more.
  _currentFlowchart = 0;
  _isActing = true;
  if (_playMusic) SelectTutorialMusic(_trackToPlay, _variantToPlay);
  SetAllActive(_objectsToShowOnTrigger, true);
  SetAllActive(_objectsToHideOnTrigger, false);
  // Goes before the new highlights, which it would otherwise take away too.
  if (_removePreviousHighlight) HighlightSystem::Instance()->RemoveHighlight();
  for (const SceneTarget& target : _objectsToHighlightOnTrigger) Lift(target.Find());
  // Without a first target no hand is shown, even if the second one is found.
  if (engine::SceneObject* target = _tappyHandTarget.Find()) {
    ShowTappyHand(target, _tappyHandTargetB.Find());
  }
  _isWaiting = true;
  if (PreConditionCompleted()) ActNow();
  Triggered.Invoke();
}

void BWTutorialStep::Act() {
  // A repeated Act replaces the routine that still waits, so the step doesn't act twice.
  StopRoutine(_returning);
  _returning = StartRoutine(ActInInn());
}

engine::Routine BWTutorialStep::ActInInn() {
  auto* navigation = framework::Tovra::PopUp();
  if (navigation && navigation->IsAnyPopupOpen()) {
    HighlightSystem::Instance()->RemoveHighlight();  // it may lie over the pop-up's buttons
    while (navigation->IsAnyPopupOpen()) co_await engine::Seconds(0.1);
  }
  ActNow();
}

void BWTutorialStep::ActNow() {
  _isWaiting = false;
  // Once the intro has ended the counter is above 0, so a step that acts again goes straight to
  // its action.
  if (_introFlowchart && _currentFlowchart == 0) {
    Play(_introFlowchart);
  } else {
    ExecuteAction();
  }
}

void BWTutorialStep::Done() {
  // The first call clears the flag, and further ones do nothing until Trigger sets it again. The
  // step thus can't finish twice when its goal is reported twice.
  if (!std::exchange(_isActing, false)) return;
  StopRoutine(_returning);
  _whileActing.End();
  StopActing();
  Finish();
}

void BWTutorialStep::Finish() {
  _isActing = false;
  SetAllActive(_objectsToShowOnFinish, true);
  SetAllActive(_objectsToHideOnFinish, false);
  if (_removeHighlightOnFinish) HighlightSystem::Instance()->RemoveHighlight();
  HideTappyHand();
  // With an outro, Finished is put off until FlowchartCompleted. The lesson doesn't move on while
  // it is still speaking.
  if (_outroFlowchart) {
    Play(_outroFlowchart);
  } else {
    Finished.Invoke();
  }
}

void BWTutorialStep::Abandon() {
  _isActing = false;
  // Stops Listen as well, before the flowchart is switched off below. Listen would otherwise take
  // the silence for the end of the speech and carry the step on.
  StopAllRoutines();
  _whileActing.End();
  StopActing();
  if (_speaking) _speaking->SetActive(false);
  _speaking = nullptr;
  HighlightSystem::Instance()->RemoveHighlight();
  HideTappyHand();
}

// --- What is said -------------------------------------------------------------------------------

void BWTutorialStep::Play(engine::SceneObject* flowchart) {
  _speaking = flowchart;
  // Off and on again, so that a flowchart that was left active starts anew.
  flowchart->SetActive(false);
  flowchart->SetActive(true);
  StartRoutine(Listen(flowchart));
}

engine::Routine BWTutorialStep::Listen(engine::Ref<engine::SceneObject> flowchart) {
  co_await engine::Until([flowchart] {
    auto* play = flowchart ? flowchart->Get<flowkit::Flowchart>() : nullptr;
    return !play || !play->IsPlaying();
  });
  // FlowchartCompleted can also be called from outside, through the block. The speech is then no
  // longer the current one and must not be counted a second time.
  if (_speaking && _speaking == flowchart) FlowchartCompleted();
}

void BWTutorialStep::FlowchartCompleted() {
  if (engine::SceneObject* ended = std::exchange(_speaking, nullptr)) ended->SetActive(false);
  // With intro and outro, the counter at 0 leads to the action and at 1 to Finished. With an outro
  // alone, 0 already leads to Finished.
  bool isFirst = _currentFlowchart++ == 0;
  if (_introFlowchart && isFirst) {
    ExecuteAction();
  } else if (_introFlowchart || isFirst) {
    Finished.Invoke();
  }
}

// --- What is shown ------------------------------------------------------------------------------

void BWTutorialStep::Lift(engine::SceneObject* object) {
  if (!object) return;
  HighlightSystem::Instance()->AddToHighlight(object, _blockerHighlightType);
  // An object without a rectangle stands in the inn, not in the interface. The view turns to it
  // unless it is in sight already.
  bool isInInn = !object->Rect();
  if (isInInn && !InnView::Shows(*object)) InnView::TurnTo(*object);
}

void BWTutorialStep::ShowTappyHand(engine::SceneObject* target, engine::SceneObject* second) {
  TappyHandController::Instance()->ShowTappyHand({.Target = target,
                                                  .Offset = _tappyHandOffset,
                                                  .Angle = _tappyHandAngle,
                                                  .HandType = _handType,
                                                  .Target2 = second,
                                                  .Offset2 = _tappyHandOffset2,
                                                  .Wait = _tappyHandWait});
}

void BWTutorialStep::HideTappyHand() {
  // Does nothing when there is no hand controller, so Finish and Abandon may call it at any time.
  if (TappyHandController::IsInstanceAvailable()) TappyHandController::Instance()->HideTappyHand();
}

ENGINE_TYPE(BWTutorialStep) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Triggered, Finished, _objectsToShowOnTrigger, _objectsToHideOnTrigger,
                _objectsToHideOnFinish, _objectsToShowOnFinish, _playMusic, _trackToPlay,
                _variantToPlay, _introFlowchart, _outroFlowchart, _removePreviousHighlight,
                _objectsToHighlightOnTrigger, _blockerHighlightType, _removeHighlightOnFinish,
                _tappyHandTarget, _tappyHandTargetB, _tappyHandOffset, _tappyHandOffset2,
                _tappyHandAngle, _tappyHandWait, _handType);
}

ENGINE_TYPE(TutorialStepExecuteAction) {
  type.Base<engine::Component>();
}

}  // namespace screens
