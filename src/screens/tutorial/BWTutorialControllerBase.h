#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "screens/tutorial/BWTutorialBlock.h"

namespace screens {

// A tutorial, and the list of all of them. The game holds its pop-ups and offers back while one
// runs, and asks here. A tutorial that has not registered yet is neither running nor finished.
//
// Its lessons are the BWTutorialBlocks on active objects below it, in their order.
class BWTutorialControllerBase : public engine::Component {
 public:
  virtual bool AllRequestFinished() const = 0;
  const std::string& TutorialId() const { return _tutorialId; }

  // The ids that the game asks for are "Main" and "HouseTutorial".
  static bool IsTutorialFinished(std::string_view id);
  static bool IsAnyTutorialRunning();
  static bool IsTutorialRegistered(std::string_view id);
  static void RegisterTutorial(BWTutorialControllerBase* controller);
  // One without a controller. Does nothing for a known id.
  static void RegisterExternalTutorial(const std::string& id);
  static void CompleteExternalTutorial(std::string_view id);

  // With none for an external one.
  static engine::Event<BWTutorialControllerBase*>& TutorialRegistered();
  static engine::Event<BWTutorialControllerBase*>& TutorialFinished();

  // Whether it was ever finished on this device.
  bool IsFinished() const;
  std::string TutorialSaveKey() const { return "TutorialFinished-" + _tutorialId; }
  static void FinishTutorial(BWTutorialControllerBase* controller);
  // Tells the analytics.
  void TriggerTutorialStarted() const;

  void OnStart() final;
  // Its scene is gone: another controller may take its id.
  void OnDestroy() override;

 protected:
  ENGINE_DESCRIBED(BWTutorialControllerBase);
  using BlockList = std::vector<engine::Keep<BWTutorialBlock>>;

  virtual engine::Routine InitializeTutorial() = 0;
  // A lesson has finished.
  virtual void TriggerNext() = 0;
  const BlockList& Blocks() const { return tutorialBlocksList; }

  std::string _tutorialId;
  // Of the current lesson.
  int Index = 0;

 private:
  BlockList tutorialBlocksList;
};

}  // namespace screens
