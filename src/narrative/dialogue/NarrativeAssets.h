#pragma once

#include <optional>
#include <string>
#include <vector>

#include "narrative/dialogue/AssetRecords.h"

namespace narrative {

// The live dialogues and who speaks in them: one copy for each name, made when first asked for.
struct NarrativeAssets {
  static constexpr const char* kDefaultSay = "_DefaultSay_";

  // None when the record is missing.
  static FlowchartAssetRecord* Flowcharts();
  static CharactersAssetRecord* Characters();
  static SayDialogAssetRecord* Dialogs();
  static TovraMenuAssetRecord* Menus();

  // None for a name that nothing bears.
  static TovraFlowchart* GetActiveFlowchart(const std::string& key);
  static TovraCharacter* GetCharacter(const std::string& key);
  // For an unknown name a copy of "Prefabs/SayDialog" or "Prefabs/MenuDialog".
  static flowkit::SayDialog* GetSayDialogue(const std::string& key);
  static flowkit::SayDialog* GetDefault(const std::string& key);
  static flowkit::MenuDialog* GetMenuDialog(const std::string& key);
  static flowkit::MenuDialog* GetDefaultMenuDialog(const std::string& key);
  static std::optional<std::vector<std::string>> GetDialogNames();

  // The play of the activity that ran last.
  static void AssignLastFlowchart(flowkit::Flowchart* flowchart);
  static void StopAllBlocksInLastFlowcharts();
  static void ResetAllActiveSayDialogs();
  // All but the characters.
  static void CleanSceneNarrativeAssets();
};

}  // namespace narrative
