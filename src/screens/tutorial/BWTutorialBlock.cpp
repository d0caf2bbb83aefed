/*
 * Plays one lesson as a row of steps and finds a way on when the player strays from it. OnTrigger
 * ends a learned lesson, begins one that can begin, or polls until either is true. Begin prepares
 * the steps, and NextStep then subscribes to one step at a time and triggers it; its Finished
 * event leads back to NextStep. Meanwhile OnFrame watches whether the current step is lost and,
 * after some patience, has FindWayBack choose another step. End closes the lesson, through
 * TutorialManager if it has a key.
 */
#include "screens/tutorial/BWTutorialBlock.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "house_activities/HouseState.h"
#include "inn/Neighbours.h"
#include "online/TNAnalyticsAdapter.h"

namespace screens {

using engine::Log::Info;
using framework::PopupNavigationController;
using online::TNAnalyticsAdapter;

namespace {
// So long a screen may take to open or close before the lesson looks for another way.
constexpr double kPatience = 2;
}  // namespace

std::string BWTutorialBlock::BlockKey() const {
  if (_useBlockBase) return engine::EnumName(key);
  // A key of nothing but blanks counts as none, and the name of the object stands in.
  return engine::Trim(_blockKey).empty() ? Name() : _blockKey;
}

void BWTutorialBlock::OnCreate() {
  if (_useBlockBase) TutorialBlockBase::OnCreate();
}

// --- From step to step --------------------------------------------------------------------------

void BWTutorialBlock::OnTrigger() {
  if (IsLearned()) {
    End();
  } else if (CanBegin()) {
    Begin();
  } else {
    StartRoutine(BeginLater());
  }
}

bool BWTutorialBlock::CanBegin() const {
  const inn::Neighbours& neighbours = inn::Neighbours::Current();
  // The house's own lessons follow each other while the player furnishes.
  bool isAtHand =
      !_useBlockBase || house_activities::CurrentHouseState() == house_activities::HouseState::Idle;
  return CanAfford() && isAtHand && !neighbours.isAwayFromInn() && !neighbours.isMiniGameOpen();
}

// Until then the game is the player's.
engine::Routine BWTutorialBlock::BeginLater() {
  // The back button is given back for the wait and taken away again just before Begin.
  PopupNavigationController::SetAllowBackButton(true);
  while (!CanBegin() && !IsLearned()) co_await engine::Seconds(0.5);
  // The wait ends for either reason, and being learned goes first: such a lesson closes without
  // showing a step.
  if (IsLearned()) {
    End();
    co_return;
  }
  PopupNavigationController::SetAllowBackButton(false);
  Begin();
}

void BWTutorialBlock::Begin() {
  auto* navigation = framework::Tovra::PopUp();
  if (navigation && navigation->IsAnyPopupOpen()) navigation->CloseAll();
  if (_playMusic) SelectTutorialMusic(_trackToPlay, _variantToPlay);
  TNAnalyticsAdapter::SendEvent("TB_Triggered", {{"TB_Key", BlockKey()}});
  TutorialBlockBase::OnTrigger();
  // Steps listed in the scene keep their order there. The children are gathered just for an empty
  // list.
  if (_steps.empty()) {
    for (auto* step : Owner()->GetAllInChildren<BWTutorialStep>(true)) _steps.push_back(step);
  }
  for (BWTutorialStep* step : _steps) step->Initialize(this);
  SetAllActive(_objectsToShowOnTrigger, true);
  SetAllActive(_objectsToHideOnTrigger, false);
  NextStep();
}

void BWTutorialBlock::NextStep() {
  // Stops listening to the step before, so a late Finished from it can't push the lesson on.
  _ofStep.End();
  _stuckSince = -1;
  // The index starts at -1, so the first call gives step 0. With three steps, reaching 3 ends the
  // lesson.
  if (++_currentStepIndex >= static_cast<int>(_steps.size())) {
    _currentStep = nullptr;
    Info("Block finished " + BlockKey());
    End();
    return;
  }
  _currentStep = _steps[static_cast<size_t>(_currentStepIndex)];
  Info("Next step called " + _currentStep->Name());
  // Subscribed and reported before Trigger, because a step may act within Trigger and finish
  // there, which would already move _currentStep on.
  _currentStep->Finished.Add(While(_ofStep, this), &BWTutorialBlock::OnCurrentStepFinished);
  SendStep("TS_Triggered");
  _currentStep->Trigger();
}

void BWTutorialBlock::OnCurrentStepFinished() {
  // Must come before NextStep, as it reads the current step and index.
  SendStep("TS_Finished");
  NextStep();
}

void BWTutorialBlock::SendStep(const char* event) const {
  TNAnalyticsAdapter::SendEvent(
      event, {{"TS_Type", "Quillby.Burrowell.Tutorial." + _currentStep->Type().name},
              {"TS_Name", _currentStep->Name()},
              {"TS_Index", _currentStepIndex}});
}

void BWTutorialBlock::End() {
  // Without a key the manager has nothing to finish by, so the block closes itself.
  if (_useBlockBase) {
    TutorialManager::Finish(key);
  } else {
    OnFinish();
  }
}

void BWTutorialBlock::OnFinish() {
  TNAnalyticsAdapter::SendEvent("TB_Finished", {{"TB_Key", BlockKey()}});
  // The objects are switched before the base class is told, so they are in place for whatever
  // follows from its OnFinish.
  SetAllActive(_objectsToShowOnFinish, true);
  SetAllActive(_objectsToHideOnFinish, false);
  TutorialBlockBase::OnFinish();
}

void BWTutorialBlock::FlowchartCompleted() {
  if (_currentStep) _currentStep->FlowchartCompleted();
}

// --- When the player gets away ------------------------------------------------------------------

void BWTutorialBlock::OnFrame() {
  if (!_currentStep) return;
  double now = engine::Time::Now();
  if (!_currentStep->IsLost()) {
    _stuckSince = -1;
  } else if (_stuckSince < 0) {
    _stuckSince = now;
  } else if (now - _stuckSince > kPatience) {
    // Starts the patience over. A step lost at second 10 is looked at shortly after 12 and, if
    // still lost, shortly after 14, not on each frame.
    _stuckSince = now;
    FindWayBack();
  }
}

void BWTutorialBlock::FindWayBack() {
  // Searches backwards for the nearest step that can act. From step 3, with step 2 unable and step
  // 1 able, back is 1.
  int back = _currentStepIndex - 1;
  while (back >= 0 && !_steps[static_cast<size_t>(back)]->CanAct()) --back;
  if (!IsLearned() && back < 0) {
    // Nothing of it is there: the player goes on playing until it is.
    toolkit::HighlightSystem::Instance()->RemoveHighlight();
    _currentStep->HideTappyHand();
    return;
  }
  // Abandon raises no Finished, so the step isn't reported as done and NextStep runs just once,
  // below.
  _currentStep->Abandon();
  // One less than the target, as NextStep adds one: back 1 stores 0 and triggers step 1. A learned
  // lesson stores the size, so NextStep goes past the end and finishes it.
  _currentStepIndex = IsLearned() ? static_cast<int>(_steps.size()) : back - 1;
  NextStep();
}

ENGINE_TYPE(BWTutorialBlock) {
  type.Base<TutorialBlockBase>();
  ENGINE_FIELDS(_useBlockBase, _blockKey, _playMusic, _trackToPlay, _variantToPlay, _steps,
                _objectsToShowOnTrigger, _objectsToHideOnTrigger, _objectsToHideOnFinish,
                _objectsToShowOnFinish);
  ENGINE_METHODS(FlowchartCompleted);
}

}  // namespace screens
