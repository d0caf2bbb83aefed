#pragma once

#include <string>
#include <string_view>

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace screens {

// A tutorial, and the list of all of them. The game holds its pop-ups and offers back while one
// runs, and asks here. A tutorial that has not registered yet is neither running nor finished.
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

  // Its scene is gone: another controller may take its id.
  void OnDestroy() override;

 protected:
  ENGINE_DESCRIBED(BWTutorialControllerBase);
  std::string _tutorialId;
};

}  // namespace screens
