#pragma once

#include <string>

#include "flowkit/Character.h"
#include "flowkit/Data.h"
#include "flowkit/MenuDialog.h"
#include "flowkit/SayDialog.h"

namespace flowkit {

// Base of the commands by which somebody speaks.
class Say : public Command {
 public:
  int ExecutionCount() const { return executionCount; }

 protected:
  ENGINE_DESCRIBED(Say);
  // Continues once the line is over, also when its dialog goes away before that.
  engine::Routine Watch(engine::Ref<SayDialog> dialog);

  std::string storyText;
  std::string speaker;   // by name
  std::string portrait;  // how the name of its picture begins
  engine::Ref<engine::Sound> voiceOverClip;
  bool showAlways = true;
  int showCount = 1;
  bool extendPrevious = false;
  bool fadeWhenDone = true;
  bool waitForClick = true;
  bool stopVoiceover = true;
  bool waitForVO = false;
  engine::Ref<SayDialog> setSayDialog;
  int executionCount = 0;
};

// Base of the commands that offer a choice.
class Menu : public Command {
 public:
  std::string GetSummary() const override;
  void GetConnectedBlocks(std::vector<Block*>& blocks) const override;
  void Check() const override;

 protected:
  ENGINE_DESCRIBED(Menu);
  Block* TargetBlock() const;

  std::string text;
  std::string targetBlock;
  bool hideIfVisited = false;
  BooleanData interactable{true};
  BooleanData hideThisOption;
  engine::Ref<MenuDialog> setMenuDialog;
};

// A whole exchange in one text, a line for each speech: "Pip happy: Hello!".
class Conversation : public Command {
 public:
  void OnEnter() override;

 protected:
  ENGINE_DESCRIBED(Conversation);
  virtual std::string Script() const { return {}; }
  virtual Character* FindCharacter(const std::string&) const { return nullptr; }
  virtual SayDialog* FindDialog(Character*) const { return SayDialog::ActiveSayDialog(); }

  BooleanData clearPrevious{true}, waitForInput{true}, fadeWhenDone{true};
  FloatData waitForSeconds;

 private:
  engine::Routine Converse();
};

}  // namespace flowkit
