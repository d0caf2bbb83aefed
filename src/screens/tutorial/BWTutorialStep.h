#pragma once

#include <string>
#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "screens/tutorial/SceneTarget.h"
#include "screens/tutorial/TappyHandController.h"
#include "toolkit/screens/HighlightSystem.h"

namespace screens {

class BWTutorialBlock;

// One thing that a lesson asks of the player: what is said before (the child "Intro"), what is lit
// and pointed at, what the player does, and what is said after (the child "Outro").
//
// A kind tells when it may act, what it does then, and calls `Done` once the player has done it.
class BWTutorialStep : public engine::Component {
 public:
  using HighlightType = toolkit::HighlightSystem::HighlightType;

  engine::BoundEvent<> Triggered, Finished;

  void Initialize(BWTutorialBlock* block);
  virtual void Trigger();
  virtual void Finish();
  // A flowchart of this step has ended. Called by itself; a play may also say so earlier.
  virtual void FlowchartCompleted();
  // Whether the step can act at once. If not, the kind calls `Act` when it can.
  virtual bool PreConditionCompleted() = 0;
  virtual void ExecuteAction() = 0;

  void ShowTappyHand(engine::SceneObject* target, engine::SceneObject* second = nullptr);
  void HideTappyHand();

  // Whether what the player is to touch is there.
  virtual bool CanAct() const { return true; }
  // It is the player's turn, but what is to be touched has gone.
  bool IsLost() const { return _isActing && !_isWaiting && !_speaking && !CanAct(); }
  // Leaves without an end; may be triggered again.
  void Abandon();

 protected:
  ENGINE_DESCRIBED(BWTutorialStep);
  // Says what is said before, then does the step's own part; both once no pop-up is open.
  void Act();
  void Done();
  // Undoes what `ExecuteAction` and the wait for it did.
  virtual void StopActing() {}
  void Lift(engine::SceneObject* object);

  std::vector<engine::Ref<engine::SceneObject>> _objectsToShowOnTrigger, _objectsToHideOnTrigger,
      _objectsToHideOnFinish, _objectsToShowOnFinish;
  bool _playMusic = false;
  std::string _trackToPlay, _variantToPlay;
  engine::Ref<engine::SceneObject> _introFlowchart, _outroFlowchart;
  bool _removePreviousHighlight = true;
  std::vector<SceneTarget> _objectsToHighlightOnTrigger;
  HighlightType _blockerHighlightType = HighlightType::Dark;
  bool _removeHighlightOnFinish = true;
  SceneTarget _tappyHandTarget, _tappyHandTargetB;
  // The finger leaves what it points at to be read.
  engine::Vec2 _tappyHandOffset{0.35f, -0.4f}, _tappyHandOffset2;
  float _tappyHandAngle = 0;
  float _tappyHandWait = 0.01f;
  TappyHandController::HandType _handType = TappyHandController::HandType::Tap;

  engine::Ref<BWTutorialBlock> _tutorialBlock;
  engine::Listening _whileActing;

 private:
  engine::Routine ActInInn();
  void ActNow();
  void Play(engine::SceneObject* flowchart);
  engine::Routine Listen(engine::Ref<engine::SceneObject> flowchart);

  int _currentFlowchart = 0;
  engine::Ref<engine::SceneObject> _speaking;
  bool _isActing = false;
  bool _isWaiting = false;
  engine::RoutineHandle _returning;
};

// Something that a step makes happen in the inn.
class TutorialStepExecuteAction : public engine::Component {
 public:
  virtual void ExecuteAction() = 0;
};

// Selects music, when the game has any.
void SelectTutorialMusic(const std::string& track, const std::string& variant);

void SetAllActive(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool active);

}  // namespace screens
