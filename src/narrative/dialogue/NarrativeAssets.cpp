/*
 * Keeps one live copy for each name of the flowcharts, characters, say dialogs and menus that the
 * dialogues use. A getter returns the copy in its map while that still exists; otherwise it looks
 * up the template in the matching record, instantiates it and stores it under the same key. Say
 * dialogs and menus without a template fall back to a default prefab. The maps share one Live
 * state, which the cleaning and resetting methods walk through.
 */
#include "narrative/dialogue/NarrativeAssets.h"

#include <map>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"

namespace narrative {

namespace {

// A copy goes with its scene; the next one who asks gets a new one.
template <class T>
using Copies = std::map<std::string, engine::Ref<T>>;

struct Live {
  Copies<TovraFlowchart> flowcharts;
  Copies<TovraCharacter> characters;
  Copies<flowkit::SayDialog> dialogs;
  Copies<flowkit::MenuDialog> menus;
  engine::Ref<flowkit::Flowchart> lastFlowchart;
};

Live& All() {
  return engine::State<Live>();
}

template <class T>
T* LoadRecord(const std::string& path) {
  return engine::Assets::Load<T>(path);
}
// Fills the record only while it is empty. Flowcharts and characters go through LoadRecord
// instead, because their own lookups refresh them.
template <class T>
T* LoadRefreshed(const std::string& path) {
  T* record = LoadRecord<T>(path);
  if (record && record->RecordIsEmpty()) record->Refresh();
  return record;
}

// Makes a new copy without looking for an earlier one, and puts it in the key's place; the getters
// check for a live copy before they come here. Gives null when the prefab is missing.
template <class T>
T* MakeDefault(const std::string& name, const std::string& key, Copies<T>& copies) {
  T* source = engine::Assets::Load<T>("Prefabs/" + name);
  if (!source) return nullptr;
  T* copy = engine::Instantiate(source);
  // The copy starts inactive, and nothing here switches it on.
  copy->Owner()->SetActive(false);
  copy->Owner()->SetName(name);
  copies[key] = copy;
  return copy;
}

template <class T>
void DestroyAll(Copies<T>& copies) {
  for (auto& [key, copy] : copies) {
    // An entry can be empty, either because its scene took the copy along or because a getter was
    // asked for a name that has no template.
    if (copy) engine::Destroy(copy->Owner());
  }
  copies.clear();
}

}  // namespace

FlowchartAssetRecord* NarrativeAssets::Flowcharts() {
  return LoadRecord<FlowchartAssetRecord>("FlowkitFlowcharts/FlowchartRecord");
}
CharactersAssetRecord* NarrativeAssets::Characters() {
  return LoadRecord<CharactersAssetRecord>("FlowkitCharacters/CharactersRecord");
}
SayDialogAssetRecord* NarrativeAssets::Dialogs() {
  return LoadRefreshed<SayDialogAssetRecord>("SayDialogs/SayDialogRecord");
}
TovraMenuAssetRecord* NarrativeAssets::Menus() {
  return LoadRefreshed<TovraMenuAssetRecord>("FlowkitMenuDialog/MenuDialogRecord");
}

TovraFlowchart* NarrativeAssets::GetActiveFlowchart(const std::string& key) {
  // A reference into the map, so assigning to live below stores the copy. An unknown name leaves
  // an empty entry, and the next call searches again.
  auto& live = All().flowcharts[key];
  if (live) return live;
  TovraFlowchart* source = Flowcharts() ? Flowcharts()->GetAssetByKey(key) : nullptr;
  if (source) live = engine::Instantiate(source);
  return live;
}

TovraCharacter* NarrativeAssets::GetCharacter(const std::string& key) {
  auto& live = All().characters[key];
  if (live) return live;
  // ContainsKey also fills the record, which GetAssetByKey below relies on, as the characters'
  // record does not override that one.
  if (!Characters() || !Characters()->ContainsKey(key)) return nullptr;
  live = engine::Instantiate(Characters()->GetAssetByKey(key));
  return live;
}

flowkit::SayDialog* NarrativeAssets::GetSayDialogue(const std::string& key) {
  auto& live = All().dialogs[key];
  if (live) return live;
  TovraSayDialog* source = Dialogs() ? Dialogs()->GetAssetByKey(key) : nullptr;
  // The default is filed under the asked key: if "_DefaultSay_" has no template, a copy of
  // "Prefabs/SayDialog" is stored as "_DefaultSay_" and found there next time.
  if (!source) return GetDefault(key);
  live = engine::Instantiate(source);
  return live;
}

flowkit::SayDialog* NarrativeAssets::GetDefault(const std::string& key) {
  return MakeDefault("SayDialog", key, All().dialogs);
}

flowkit::MenuDialog* NarrativeAssets::GetMenuDialog(const std::string& key) {
  auto& live = All().menus[key];
  if (live) return live;
  TovraMenuDialog* source = Menus() ? Menus()->GetAssetByKey(key) : nullptr;
  if (!source) return GetDefaultMenuDialog(key);
  live = engine::Instantiate(source);
  return live;
}

flowkit::MenuDialog* NarrativeAssets::GetDefaultMenuDialog(const std::string& key) {
  return MakeDefault("MenuDialog", key, All().menus);
}

std::optional<std::vector<std::string>> NarrativeAssets::GetDialogNames() {
  return Dialogs() ? Dialogs()->GetCharacterNames() : std::nullopt;
}

void NarrativeAssets::AssignLastFlowchart(flowkit::Flowchart* flowchart) {
  All().lastFlowchart = flowchart;
}

void NarrativeAssets::StopAllBlocksInLastFlowcharts() {
  // Taken out before anything is stopped, so a second call finds nothing to do, and a flowchart
  // assigned while blocks are stopping is not wiped afterwards.
  engine::Ref<flowkit::Flowchart> last = std::exchange(All().lastFlowchart, nullptr);
  if (!last) return;
  last->StopAllBlocks();
  for (auto* flowchart : last->Owner()->GetAllInChildren<flowkit::Flowchart>()) {
    flowchart->StopAllBlocks();
  }
}

void NarrativeAssets::ResetAllActiveSayDialogs() {
  for (auto& [key, dialog] : All().dialogs) {
    if (dialog && dialog->GetWriter()) dialog->GetWriter()->Reset();
  }
}

// The characters' map is left alone, so GetCharacter goes on returning the copies it holds.
void NarrativeAssets::CleanSceneNarrativeAssets() {
  DestroyAll(All().flowcharts);
  DestroyAll(All().dialogs);
  DestroyAll(All().menus);
}

}  // namespace narrative
