/*
 * Carries out the commands that speak a line and offer a choice. A line finds its character and
 * say dialog, prepares its text by choosing a variant and filling in tags and variables, and hands
 * it to the dialog with the continuation to run afterwards. A choice readies the shared menu
 * dialog, adds its option and goes on at once. Both fetch dialogs by name from NarrativeAssets and
 * fill in text through SubstituteText.
 */
#include "narrative/dialogue/TovraSay.h"

#include <vector>

#include "engine/core/GameRun.h"
#include "engine/core/Random.h"
#include "flowkit/CustomTag.h"
#include "flowkit/Flowchart.h"
#include "flowkit/Play.h"
#include "framework/texts/Localization.h"
#include "narrative/dialogue/NarrativeAssets.h"
#include "narrative/dialogue/SubstituteText.h"

namespace narrative {

void DialogPacingConfigurator::OnCreate() {
  dialog = Get<flowkit::SayDialog>();
  dialogInput = Get<flowkit::DialogInput>();
  writer = Get<flowkit::Writer>();
}

// --- Saying -------------------------------------------------------------------------------------

void TovraSay::OnEnter() {
  // Checked before the count goes up, so a skipped line doesn't count as said.
  if (ValidateShowAlways()) return Continue();
  UpdateExecCount();
  // The steps below read character and then sayDialog, so both must be set in this order.
  character = FindCharacter();
  SetActiveSayDialog();
  SetLocalSayDialog();
  // Without a dialog the command still continues, so the flowchart isn't left waiting.
  if (!sayDialog) return Continue();
  ConfigureSayDialog();
  DoSay();
}

TovraCharacter* TovraSay::FindCharacter() const {
  return speaker.empty() ? nullptr : NarrativeAssets::GetCharacter(speaker);
}

bool TovraSay::ValidateShowAlways() const {
  // With showCount 2 the line is said at counts 0 and 1 and skipped from 2 on, unless showAlways
  // is set.
  return !showAlways && executionCount >= showCount;
}

void TovraSay::SetActiveSayDialog() {
  if (character && character->SetSayDialog()) {
    flowkit::SayDialog::SetActiveSayDialog(
        NarrativeAssets::GetSayDialogue(character->SetSayDialog()->Name()));
  }
  // Comes last so that the command's own dialog wins over the character's as the active one.
  if (setSayDialog) flowkit::SayDialog::SetActiveSayDialog(setSayDialog);
}

void TovraSay::SetLocalSayDialog() {
  // A character without a dialog of its own, or no character, falls back to the default one.
  bool hasOwn = character && character->SetSayDialog();
  sayDialog = NarrativeAssets::GetSayDialogue(hasOwn ? character->SetSayDialog()->Name()
                                                     : NarrativeAssets::kDefaultSay);
}

void TovraSay::ConfigureSayDialog() {
  sayDialog->Owner()->SetActive(true);
  sayDialog->SetCharacter(character);
  sayDialog->SetCharacterImage(character ? character->Portrait(portrait) : nullptr);
  // Pacing is optional: a dialog without this component is simply not paced.
  if (auto* pacing = sayDialog->Get<DialogPacingConfigurator>())
    pacing->ConfigurePacing(Prepared());
}

void TovraSay::DoSay() {
  DoDialogSay(Prepared());
}

std::string TovraSay::Prepared() const {
  // The variant is chosen first, so tags and variables are worked out only for the part that was
  // picked.
  return HandleVariables(HandleTextTags(StoryTextMatch(storyText)));
}

std::string TovraSay::StoryTextMatch(const std::string& text) const {
  constexpr std::string_view kMark = "{-}";
  if (!text.starts_with(kMark)) return text;
  std::vector<std::string> variants;
  for (size_t at = 0; at != std::string::npos;) {
    // The mark counts only at the start of a line; a "{-}" within a line stays part of the text.
    // For "{-}Hi\n{-}Yo" the first pass finds the break at 5 and takes 3 characters from 3,
    // "Hi\n"; the second starts at 6 and takes the rest, "Yo".
    size_t next = text.find("\n{-}", at);
    size_t from = at + kMark.size();
    variants.push_back(text.substr(from, next == std::string::npos ? next : next + 1 - from));
    at = next == std::string::npos ? next : next + 1;
  }
  // The other parts keep their closing line break, so the last is given one too and all end alike.
  if (!variants.back().ends_with('\n')) variants.back() += '\n';
  return variants[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(variants.size())))];
}

std::string TovraSay::HandleTextTags(const std::string& text) const {
  return flowkit::CustomTag::ReplaceAll(text);
}

std::string TovraSay::HandleVariables(const std::string& text) const {
  return SubstituteText::SubstituteVariables(text, GetFlowchart());
}

void TovraSay::DoDialogSay(const std::string& text) {
  // Taken before Say, so that Watch gets the dialog this line went to even if sayDialog changes
  // during the call.
  engine::Ref<flowkit::SayDialog> dialog = sayDialog;
  // Extending means not clearing, hence the negation.
  sayDialog->Say(text, !extendPrevious, waitForClick, fadeWhenDone, stopVoiceover, waitForVO,
                 voiceOverClip, Continuation());
  StartRoutine(Watch(dialog));
}

std::string TovraSay::GetSummary() const {
  std::string prefix = extendPrevious ? "EXTEND: " : speaker.empty() ? "" : speaker + ": ";
  // The summary can't know which part will be picked, so it names none.
  if (storyText.starts_with("{-}")) return prefix + " Random say";
  return prefix + "\"" + HandleVariables(storyText) + "\"";
}

void TovraSay::Check() const {
  if (!speaker.empty()) {
    auto* characters = NarrativeAssets::Characters();
    if (!characters || !characters->ContainsKey(speaker)) {
      Report("there is no character \"" + speaker + "\"");
    } else if (!portrait.empty() && !characters->GetAssetByKey(speaker)->Portrait(portrait)) {
      Report(speaker + " has no portrait \"" + portrait + "\"");
    }
  }
  // Uses the raw text rather than Prepared(), so the tokens of all variants are checked and not
  // just those of a random one.
  std::string shown = SubstituteText::SubstituteVariables(storyText, GetFlowchart());
  for (std::string_view mark : {"[%", "[$"}) {
    // A mark still there after substitution is taken as a token that found no value. In "Hi
    // [%greet]!" the mark is at 3 and the bracket at 10, so 5 characters from 5 give "greet". Only
    // the first leftover of each kind is reported.
    size_t at = shown.find(mark);
    if (at == std::string::npos) continue;
    std::string name = shown.substr(at + 2, shown.find(']', at) - at - 2);
    Report((mark == "[%" ? "there is no text \"" : "there is no variable \"") + name + "\"");
  }
}

// --- Choosing -----------------------------------------------------------------------------------

flowkit::MenuDialog* TovraMenu::Prepare(flowkit::MenuDialog* wanted, const std::string& name,
                                        const std::string& title,
                                        const flowkit::Flowchart* flowchart) {
  using flowkit::MenuDialog;
  // A dialog given directly beats one given by name; with neither, the active dialog stays as it
  // is.
  if (wanted) {
    MenuDialog::SetActiveMenuDialog(wanted);
  } else if (!name.empty()) {
    MenuDialog::SetActiveMenuDialog(NarrativeAssets::GetMenuDialog(name));
  }
  MenuDialog* menu = MenuDialog::GetMenuDialog();
  if (!menu) return nullptr;
  // Set each time the menu is shown, so the canvas follows whichever camera is the main one now.
  if (auto* canvas = menu->Get<engine::Canvas>()) canvas->worldCamera = engine::Camera::Main();
  menu->Owner()->SetActive(true);
  if (!title.empty()) menu->SetTitle(SubstituteText::SubstituteVariables(title, flowchart));
  return menu;
}

void TovraMenu::OnEnter() {
  flowkit::Block* target = TargetBlock();
  // A visited target hides the option only when hideIfVisited is set, while hideThisOption hides
  // it regardless. A hidden option is still passed to the menu, with the flag.
  bool hides = (hideIfVisited && target && target->ExecutionCount() > 0) ||
               hideThisOption.Get(GetFlowchart());
  // A choice by name shows in the dialog that all use.
  std::string name = selectedDialog;
  // The fallback name is needed only while no menu dialog exists; setMenuDialog still takes
  // precedence in Prepare.
  if (name.empty() && !flowkit::MenuDialog::GetMenuDialog()) name = "MenuDialog";
  if (auto* menu = Prepare(setMenuDialog, name, menuTitle, GetFlowchart())) {
    menu->AddOption(SubstituteText::SubstituteVariables(text, GetFlowchart()),
                    interactable.Get(GetFlowchart()), hides, target, menuButton, ParentBlock());
  }
  // Doesn't wait for the answer, so menu commands that follow can add their options to the same
  // dialog.
  Continue();
}

std::string TovraMenu::GetSummary() const {
  if (targetBlock.empty() || text.empty()) return Menu::GetSummary();
  return "\"" + SubstituteText::SubstituteVariables(text, GetFlowchart()) + "\" : " + targetBlock;
}

ENGINE_TYPE(TovraSay) {
  type.Base<flowkit::Say>();
  flowkit::play::SetSpeakers("TovraSay", "TovraMenu");
}

ENGINE_TYPE(TovraMenu) {
  type.Base<flowkit::Menu>();
  ENGINE_FIELDS(menuTitle, selectedDialog, menuButton);
}

}  // namespace narrative
