#pragma once

#include <string>
#include <vector>

#include "screens/tutorial/BWTutorialStep.h"
#include "screens/tutorial/TutorialManager.h"

namespace screens {

// A lesson in the scene: its steps are the children, one after the other. What the lesson asks for
// may be done already, or the player may get away from a step: the lesson then goes on from the
// step that fits, so that it never locks.
class BWTutorialBlock : public TutorialBlockBase {
 public:
  // A key's name, or the name it was given.
  std::string BlockKey() const;

  void OnCreate() override;
  void OnTrigger() override;
  void OnFinish() override;
  void OnFrame() override;
  virtual void FlowchartCompleted();

  void NextStep();
  void OnCurrentStepFinished();
  BWTutorialStep* CurrentStep() const { return _currentStep; }

 protected:
  ENGINE_DESCRIBED(BWTutorialBlock);
  // The player owns already what the lesson is about.
  virtual bool IsLearned() const { return false; }
  // The lesson needs money that the player has yet to earn.
  virtual bool CanAfford() const { return true; }

 private:
  // There is the money, and the player is in the inn.
  bool CanBegin() const;
  void Begin();
  engine::Routine BeginLater();
  void End();
  void FindWayBack();
  void SendStep(const char* event) const;

  bool _useBlockBase = true;
  std::string _blockKey;
  bool _playMusic = false;
  std::string _trackToPlay, _variantToPlay;
  std::vector<engine::Ref<BWTutorialStep>> _steps;
  std::vector<engine::Ref<engine::SceneObject>> _objectsToShowOnTrigger, _objectsToHideOnTrigger,
      _objectsToHideOnFinish, _objectsToShowOnFinish;
  engine::Ref<BWTutorialStep> _currentStep;
  engine::Listening _ofStep;
  int _currentStepIndex = -1;
  double _stuckSince = -1;
};

}  // namespace screens
