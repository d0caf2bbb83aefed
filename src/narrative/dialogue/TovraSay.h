#pragma once

#include <string>

#include "flowkit/SayCommands.h"

namespace narrative {

class TovraCharacter;

// Takes the final text of a line before it is shown; on a say dialog.
class DialogPacingConfigurator : public engine::Component {
 public:
  virtual void ConfigurePacing(const std::string& text) = 0;
  void OnCreate() override;

 protected:
  engine::Ref<flowkit::SayDialog> dialog;
  engine::Ref<flowkit::DialogInput> dialogInput;
  engine::Ref<flowkit::Writer> writer;
};

// Somebody speaks. A text of several parts that each begin with "{-}" says one of them by chance.
class TovraSay : public flowkit::Say {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;
  void Check() const override;

 protected:
  ENGINE_DESCRIBED(TovraSay);
  // The line has been said as often as it may be.
  virtual bool ValidateShowAlways() const;
  virtual void UpdateExecCount() { ++executionCount; }
  virtual void SetActiveSayDialog();
  virtual void SetLocalSayDialog();
  virtual void ConfigureSayDialog();
  virtual void DoSay();
  virtual std::string StoryTextMatch(const std::string& text) const;
  virtual std::string HandleTextTags(const std::string& text) const;
  virtual std::string HandleVariables(const std::string& text) const;
  virtual void DoDialogSay(const std::string& text);

  TovraCharacter* FindCharacter() const;
  std::string Prepared() const;

  engine::Ref<TovraCharacter> character;
  engine::Ref<flowkit::SayDialog> sayDialog;
};

// Offers a choice in the menu dialog of that name.
class TovraMenu : public flowkit::Menu {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

  // Shows the current menu dialog, under that title; none when there is no dialog.
  static flowkit::MenuDialog* Prepare(flowkit::MenuDialog* wanted, const std::string& name,
                                      const std::string& title,
                                      const flowkit::Flowchart* flowchart);

 private:
  ENGINE_DESCRIBED(TovraMenu);
  std::string menuTitle;
  std::string selectedDialog;
  int menuButton = 0;
};

}  // namespace narrative
