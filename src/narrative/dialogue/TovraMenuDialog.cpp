/*
 * Prepares the buttons of a menu dialog and reports each press to listeners before the choice
 * takes effect. ConfigMenuButton stores what the choice is about and when it was offered; the
 * click handler turns both into a list of named parameters, sends them through one event and then
 * runs the stored call.
 */
#include "narrative/dialogue/TovraMenuDialog.h"

#include "engine/core/GameRun.h"
#include "flowkit/Flowchart.h"
#include "framework/time/NTimeManager.h"

namespace narrative {

namespace {
struct Presses {
  MenuDialogButton::PressEvent event;
};
std::string NameOf(const flowkit::Block* block) {
  return block ? block->Name() : std::string();
}
}  // namespace

void TovraMenuDialog::OnCreate() {
  // A canvas already set in the field is kept.
  if (!canvas) canvas = Get<engine::Canvas>();
}

std::string MenuDialogConfiguration::ToString() const {
  return "Cost: " + Cost + ", CallerBlock : " + NameOf(CommandParentBlock) +
         ", TargetBlock : " + NameOf(DialogActionTargetBlock) + ", QuestionText : " + QuestionText;
}

MenuDialogButton::PressEvent& MenuDialogButton::OnButtonPress() {
  // The event belongs to no single button: listeners subscribe once and hear the presses of all.
  return engine::State<Presses>().event;
}

void MenuDialogButton::ConfigMenuButton(MenuDialogConfiguration configuration) {
  config = std::move(configuration);
  // The time taken to answer is counted from here.
  configTime = framework::NTimeManager::CurrentTime();
  // Handlers from an earlier configuration are dropped first; otherwise one click would be
  // reported, and its call run, more than once.
  onClick.RemoveAll();
  onClick.Add(this, &MenuDialogButton::MenuDialogButtonOnClick);
}

void MenuDialogButton::MenuDialogButtonOnClick() {
  int seconds = (framework::NTimeManager::CurrentTime() - configTime).Seconds();
  flowkit::Block* asker = config.CommandParentBlock;
  OnButtonPress().Invoke("Menu_" + NameOf(asker), asker ? asker->GetFlowchart() : nullptr, asker,
                         {{"Type", menuType},
                          {"Cost", config.Cost.empty() ? "0" : config.Cost},
                          {"TimeTaken", engine::ToText(seconds)},
                          {"QuestionText", config.QuestionText},
                          {"ResponseText", title ? title->Text() : ""},
                          {"TargetBlock", NameOf(config.DialogActionTargetBlock)}});
  // Comes after the event, so listeners are told before the choice changes anything.
  if (config.Call) config.Call();
}

ENGINE_TYPE(TovraMenuDialog) {
  type.Base<flowkit::MenuDialog>();
  ENGINE_FIELDS(canvas);
}

ENGINE_TYPE(MenuDialogButton) {
  type.Base<engine::Button>();
  ENGINE_FIELDS(title, menuType);
}

}  // namespace narrative
