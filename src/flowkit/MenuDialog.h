#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace flowkit {

class Block;
class Flowchart;
class MenuDialog;

struct MenuSignals {
  engine::Event<MenuDialog*> OnMenuStart, OnMenuEnd;
  static MenuSignals& Instance();
};

// Choices. Each button is made from one of the dialog's templates; a choice clears the menu and
// runs its block. A text may hold "<price>120</price>", shown in the button's own price field.
class MenuDialog : public engine::Component {
 public:
  // The one that choices are added to; found in the scene when none was set.
  static MenuDialog* GetMenuDialog();
  static void SetActiveMenuDialog(MenuDialog* dialog);

  void SetTitle(const std::string& title);
  // False when the option found no button.
  bool AddOption(const std::string& text, bool interactable, bool hideOption, Block* targetBlock,
                 int templateIndex, Block* parentBlock);
  bool AddOption(const std::string& text, bool interactable, bool hideOption,
                 std::function<void()> action, Block* targetBlock = nullptr);
  void Clear();
  // The play whose question stands open; none otherwise.
  Flowchart* Asker() const;
  const std::vector<engine::Ref<engine::Button>>& CachedButtons() const { return cachedButtons; }

  void OnFrame() override;
  void OnDisable() override;

 protected:
  std::vector<engine::Ref<engine::SceneObject>> OptionButtons;
  engine::Ref<engine::SceneObject> ButtonGroup;
  std::vector<engine::Ref<engine::Button>> cachedButtons;
  int nextOptionIndex = 0;
  bool autoSelectFirstButton = false;

 private:
  ENGINE_DESCRIBED(MenuDialog);
  void Choose(engine::Ref<Block> target);
  void ShowPrice(engine::Button& button, engine::Label* label, const std::string& text);

  engine::Ref<engine::Label> _title;
  engine::Ref<Block> _asker;
};

}  // namespace flowkit
