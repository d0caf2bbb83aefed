#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/platform/DateTime.h"
#include "engine/ui/Canvas.h"
#include "flowkit/MenuDialog.h"
#include "framework/popups/IMenuDialog.h"

namespace flowkit {
class Flowchart;
}

namespace narrative {

// Keeps its canvas at hand, for the commands that show it through the main camera.
class TovraMenuDialog : public flowkit::MenuDialog, public framework::IMenuDialog {
 public:
  engine::Canvas* Canvas() const { return canvas; }
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(TovraMenuDialog);
  engine::Ref<engine::Canvas> canvas;
};

// What a choice is about.
struct MenuDialogConfiguration {
  std::string Cost;
  std::function<void()> Call;
  engine::Ref<flowkit::Block> CommandParentBlock;
  engine::Ref<flowkit::Block> DialogActionTargetBlock;
  std::string QuestionText;

  std::string ToString() const;
};

// A choice that tells of itself when it is made.
class MenuDialogButton : public engine::Button {
 public:
  using Parameters = std::vector<std::pair<std::string, std::string>>;
  using PressEvent =
      engine::Event<const std::string&, flowkit::Flowchart*, flowkit::Block*, const Parameters&>;

  engine::Label* Title() const { return title; }
  virtual void ConfigMenuButton(MenuDialogConfiguration configuration);
  virtual void MenuDialogButtonOnClick();
  static PressEvent& OnButtonPress();

 private:
  ENGINE_DESCRIBED(MenuDialogButton);
  engine::Ref<engine::Label> title;
  std::string menuType = "Normal";
  MenuDialogConfiguration config;
  engine::DateTime configTime;
};

}  // namespace narrative
