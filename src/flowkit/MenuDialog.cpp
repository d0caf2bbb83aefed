/*
 * Shows the choices of a play and runs the block behind the one chosen. The first AddOption makes
 * a button from a template and hands on to the second, which takes the buttons in order by
 * nextOptionIndex, fills one in and binds its action. A click on an option made for a block leads
 * to Choose, which clears the menu, switches the dialogs off and executes the target. Switching
 * the dialog off by other means clears it too, unless the game is ending.
 */
#include "flowkit/MenuDialog.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "flowkit/Flowchart.h"
#include "flowkit/SayDialog.h"
#include "flowkit/TextVariation.h"

namespace flowkit {

namespace {
struct Current {
  engine::Ref<MenuDialog> dialog;
};
}  // namespace

MenuSignals& MenuSignals::Instance() {
  return engine::State<MenuSignals>();
}

MenuDialog* MenuDialog::GetMenuDialog() {
  auto& current = engine::State<Current>().dialog;
  if (!current) current = engine::FindFirst<MenuDialog>(true);
  return current;
}

void MenuDialog::SetActiveMenuDialog(MenuDialog* dialog) {
  engine::State<Current>().dialog = dialog;
}

void MenuDialog::SetTitle(const std::string& title) {
  if (!_title) return;
  _title->SetText(title);
  _title->Owner()->SetActive(!title.empty());
}

bool MenuDialog::AddOption(const std::string& text, bool interactable, bool hideOption,
                           Block* targetBlock, int templateIndex, Block* parentBlock) {
  if (templateIndex < 0 || templateIndex >= static_cast<int>(OptionButtons.size())) {
    engine::Log::Warning("{} has no button template {}; the first one serves", Name(),
                         templateIndex);
    templateIndex = 0;
  }
  if (parentBlock) _asker = parentBlock;
  // Without templates or a group no button is made; the option then needs one already in
  // cachedButtons, or it is refused.
  if (!OptionButtons.empty() && ButtonGroup) {
    auto* button =
        engine::Instantiate(OptionButtons[static_cast<size_t>(templateIndex)].Get(), ButtonGroup);
    // Off at first, so a hidden option stays unseen.
    button->SetActive(false);
    cachedButtons.push_back(button->GetInChildren<engine::Button>(true));
  }
  // The target is held by reference, so a block destroyed meanwhile is just not run.
  return AddOption(text, interactable, hideOption,
                   [this, target = engine::Ref(targetBlock)] { Choose(target); });
}

bool MenuDialog::AddOption(const std::string& text, bool interactable, bool hideOption,
                           std::function<void()> action, Block*) {
  if (nextOptionIndex >= static_cast<int>(cachedButtons.size())) {
    engine::Log::Warning("Unable to add menu item, not enough buttons: " + text);
    return false;
  }
  // Sent once a menu, with its first option; Clear sends OnMenuEnd by the same count.
  if (nextOptionIndex == 0) MenuSignals::Instance().OnMenuStart.Invoke(this);
  engine::Button* button = cachedButtons[static_cast<size_t>(nextOptionIndex++)];
  // A hidden option still uses up its button, which keeps the index in step with cachedButtons,
  // and it counts as added.
  if (hideOption || !button) return true;

  button->Owner()->SetActive(true);
  button->SetInteractable(interactable);
  // The first option that can be chosen takes the selection; later ones find it taken.
  if (interactable && autoSelectFirstButton &&
      std::ranges::none_of(cachedButtons, [](engine::Button* other) {
        return other && other->Owner() == engine::Pointer::Selected();
      })) {
    engine::Pointer::Select(button->Owner());
  }
  std::string label = engine::ReplaceAll(SelectVariations(text), "\n", "");
  ShowPrice(*button, button->GetInChildren<engine::Label>(true), label);
  button->onClick.Add(this, std::move(action));
  return true;
}

void MenuDialog::ShowPrice(engine::Button& button, engine::Label* label, const std::string& text) {
  if (label) label->SetText(text);
  engine::SceneObject* amount = button.Owner()->Find("Ammount");
  if (!amount) return;
  constexpr std::string_view kOpen = "<price>", kClose = "</price>";
  // In "Buy <price>120</price>" open is 4 and close is 14, so the price is the 3 characters from
  // 11, and the label keeps what stands before 4.
  size_t open = text.find(kOpen);
  size_t close = open == std::string::npos ? open : text.find(kClose, open);
  std::string price = close == std::string::npos
                          ? ""
                          : text.substr(open + kOpen.size(), close - open - kOpen.size());
  bool isPriced = close != std::string::npos && price != "0";
  if (auto* group = amount->Get<engine::CanvasGroup>()) {
    group->alpha = isPriced ? 1 : 0;
    group->interactable = group->blocksPointer = isPriced;
  }
  if (!isPriced) return;
  if (label) label->SetText(text.substr(0, open));
  for (const char* name : {"price", "priceShadow"}) {
    engine::SceneObject* field = amount->Find(name);
    if (field && field->Get<engine::Label>()) field->Get<engine::Label>()->SetText(price);
  }
}

void MenuDialog::Choose(engine::Ref<Block> target) {
  // The menu is cleared and switched off before the target runs, since that may add options of its
  // own at once. `target` comes by value, as Clear destroys the button whose action held it.
  engine::Pointer::Select(nullptr);
  StopAllRoutines();
  Clear();
  if (SayDialog* dialog = SayDialog::ActiveSayDialog()) dialog->Owner()->SetActive(false);
  Owner()->SetActive(false);
  if (target) target->Execute();
}

void MenuDialog::Clear() {
  StopAllRoutines();
  // Sent while the asker is still known. A second Clear, as when Choose switches the dialog off,
  // finds 0 and sends nothing.
  if (nextOptionIndex > 0) MenuSignals::Instance().OnMenuEnd.Invoke(this);
  nextOptionIndex = 0;
  _asker = nullptr;
  SetTitle("");
  // The member is emptied first, so nothing called from this loop meets the buttons being
  // destroyed.
  for (engine::Button* button : std::exchange(cachedButtons, {})) {
    if (!button) continue;
    button->Owner()->SetActive(false);
    engine::Destroy(button->Owner());
  }
}

Flowchart* MenuDialog::Asker() const {
  return _asker ? _asker->GetFlowchart() : nullptr;
}

// Without the play that asked, no answer would lead anywhere.
void MenuDialog::OnFrame() {
  // Tells a menu that names no asker, which stays open, from one whose asker is gone, which closes
  // and is cleared by OnDisable.
  if (!_asker.WasSet()) return;
  Block* asker = _asker;
  if (!asker || !asker->GetFlowchart()->IsActiveAndEnabled()) Owner()->SetActive(false);
}

void MenuDialog::OnDisable() {
  if (!engine::GameRun::Current().IsEnding()) Clear();
}

ENGINE_TYPE(MenuDialog) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(OptionButtons, ButtonGroup, autoSelectFirstButton, _title);
}

}  // namespace flowkit
