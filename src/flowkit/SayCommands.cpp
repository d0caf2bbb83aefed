/*
 * Plays spoken exchanges and answers questions about a menu's target block. A Conversation splits
 * its script into lines and hands them one by one to a SayDialog, waiting for each to end before
 * it starts the next, then lets the flowchart go on. Menu looks its target up by name whenever
 * summary, connections or checks ask, so it keeps no block pointer.
 */
#include "flowkit/SayCommands.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Utf8.h"
#include "flowkit/Flowchart.h"
#include "flowkit/MenuDialog.h"
#include "flowkit/Play.h"

namespace flowkit {

engine::Routine Say::Watch(engine::Ref<SayDialog> dialog) {
  auto goOn = Continuation();
  // A writer that is switched off drops its completion callback, so the dialog itself is polled
  // here; otherwise the flowchart would wait for good.
  co_await engine::Until([dialog] { return !dialog || !dialog->Owner()->IsActive(); });
  goOn();
}

std::string Menu::GetSummary() const {
  if (targetBlock.empty()) return "Error: No target block selected";
  if (text.empty()) return "Error: No button text selected";
  return "\"" + text + "\" : " + targetBlock;
}

Block* Menu::TargetBlock() const {
  return targetBlock.empty() ? nullptr : GetFlowchart()->FindBlock(targetBlock);
}

void Menu::GetConnectedBlocks(std::vector<Block*>& blocks) const {
  if (Block* block = TargetBlock()) blocks.push_back(block);
}

void Menu::Check() const {
  // An empty target fails here too, and is reported with an empty name.
  if (!TargetBlock()) Report("there is no block \"" + targetBlock + "\"");
}

void Conversation::OnEnter() {
  StartRoutine(Converse());
}

engine::Routine Conversation::Converse() {
  auto goOn = Continuation();
  const Flowchart* flowchart = GetFlowchart();
  for (const std::string& line : engine::Split(Script(), '\n')) {
    play::Speech speech = play::ReadSpeech(line);
    if (speech.text.empty()) continue;
    Character* character = FindCharacter(speech.character);
    engine::Ref<SayDialog> dialog = FindDialog(character);
    // Leaves the loop rather than the routine, so goOn() below still runs and the flowchart isn't
    // stuck.
    if (!dialog) break;
    dialog->Owner()->SetActive(true);
    dialog->SetCharacter(character);
    dialog->SetCharacterImage(character ? character->Portrait(speech.portrait) : nullptr);
    // Shared, because the dialog may still hold the callback after this routine has moved on from
    // the line.
    auto isSaid = std::make_shared<bool>(false);
    dialog->Say(speech.text, clearPrevious.Get(flowchart), waitForInput.Get(flowchart),
                fadeWhenDone.Get(flowchart), true, false, nullptr, [isSaid] { *isSaid = true; });
    co_await engine::Until(
        [isSaid, dialog] { return *isSaid || !dialog || !dialog->Owner()->IsActive(); });
    if (float pause = waitForSeconds.Get(flowchart); pause > 0) co_await engine::Seconds(pause);
  }
  goOn();
}

ENGINE_TYPE(Say) {
  type.Base<Command>();
  ENGINE_FIELDS(storyText, speaker, portrait, voiceOverClip, showAlways, showCount, extendPrevious,
                fadeWhenDone, waitForClick, stopVoiceover, waitForVO, setSayDialog);
}

ENGINE_TYPE(Menu) {
  type.Base<Command>();
  ENGINE_FIELDS(text, targetBlock, hideIfVisited, interactable, hideThisOption, setMenuDialog);
}

ENGINE_TYPE(Conversation) {
  type.Base<Command>();
  ENGINE_FIELDS(clearPrevious, waitForInput, fadeWhenDone, waitForSeconds);
}

}  // namespace flowkit
