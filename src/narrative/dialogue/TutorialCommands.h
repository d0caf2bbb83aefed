#pragma once

#include <string>

#include "flowkit/Command.h"
#include "screens/tutorial/TutorialManager.h"

namespace engine {
class Button;
}

// Dialogues that steer the lessons, while they go on themselves.
namespace narrative {

// Calls a method without parameter on the first active object of a type, both by name.
class CallTutorialBlockFunction final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(CallTutorialBlockFunction);
  engine::Routine Run();
  float delay = 0;
  std::string blockType, blockFunction;
};

class SetTutorialBlockState final : public flowkit::Command {
 public:
  enum class BlockState { Trigger, Finish };
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(SetTutorialBlockState);
  engine::Routine Run();
  float delay = 0;
  screens::TutorialKeys key = screens::TutorialKeys::None;
  BlockState state = BlockState::Trigger;
};

// A lesson that shows some objects until the player presses its button.
class BasicTutorialBlock final : public screens::TutorialBlockBase {
 public:
  void OnCreate() override;
  void OnTrigger() override;
  void OnFinish() override;
  void OnOkButtonPress();

 private:
  ENGINE_DESCRIBED(BasicTutorialBlock);
  void Show(bool shown);
  engine::Ref<engine::Button> okButton;
  std::vector<engine::Ref<engine::SceneObject>> objectsToShow;
};

}  // namespace narrative
