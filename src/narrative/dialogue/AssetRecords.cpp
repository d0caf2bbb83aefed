/*
 * Fills the dialogue records from template folders and answers lookups by name. Each Refresh walks
 * the paths of one folder, loads the templates that carry the wanted component and files them in
 * _assetRegistry, which the base class's lookups read. Flowcharts are filed anew before every
 * GetKeys and GetAssetByKey, characters once per record, and the two dialog records only when
 * Refresh is called.
 */
#include "narrative/dialogue/AssetRecords.h"

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"

namespace narrative {

// A template in the folder without a T is passed over, so the result holds no nulls.
template <class T>
static std::vector<T*> LoadTemplates(const std::string& folder) {
  std::vector<T*> found;
  for (const std::string& path : engine::GameRun::Current().assets->TemplatePaths(folder)) {
    if (T* component = engine::Assets::Load<T>(path)) found.push_back(component);
  }
  return found;
}

std::vector<TovraFlowchart*> FlowchartAssetRecord::GetFlowcharts() {
  return LoadTemplates<TovraFlowchart>("FlowkitFlowcharts");
}

void FlowchartAssetRecord::Refresh() {
  // Cleared first, since emplace keeps an entry that already exists and would leave an old pointer
  // under its name.
  _assetRegistry.clear();
  for (TovraFlowchart* flowchart : GetFlowcharts()) {
    _assetRegistry.emplace(flowchart->Name(), flowchart);
  }
}

std::vector<std::string> FlowchartAssetRecord::GetKeys() {
  Refresh();
  // A missing list becomes an empty one, so callers can loop without a check.
  return GetCharacterNames().value_or(std::vector<std::string>());
}

TovraFlowchart* FlowchartAssetRecord::GetAssetByKey(const std::string& key) {
  // Reloads the whole folder for one lookup, so keep the result rather than ask repeatedly.
  Refresh();
  return BaseAssetRecord::GetAssetByKey(key);
}

void CharactersAssetRecord::Refresh() {
  if (_isRefreshed) return;
  // Set before loading and whatever the folder yields: an empty folder is not tried again by this
  // record.
  _isRefreshed = true;
  for (TovraCharacter* character : LoadTemplates<TovraCharacter>("FlowkitCharacters")) {
    // Matches anywhere in the name and minds case: "AnaTEMP" is skipped, "Temp Ana" is kept.
    if (character->NameText().find("TEMP") != std::string::npos) continue;
    _assetRegistry.emplace(character->NameText(), character);
  }
}

std::vector<std::string> CharactersAssetRecord::GetKeys() {
  Refresh();
  return GetCharacterNames().value_or(std::vector<std::string>());
}

bool CharactersAssetRecord::ContainsKey(const std::string& key) const {
  // The query is const but must fill the registry on first use, or every name would seem unknown
  // until someone called Refresh.
  const_cast<CharactersAssetRecord*>(this)->Refresh();
  return BaseAssetRecord::ContainsKey(key);
}

static CharactersAssetRecord* LoadCharacters() {
  return engine::Assets::Load<CharactersAssetRecord>("FlowkitCharacters/CharactersRecord");
}

std::vector<std::string> CharactersAssetRecord::GetAllKeys() {
  CharactersAssetRecord* record = LoadCharacters();
  return record ? record->GetKeys() : std::vector<std::string>();
}

std::vector<TovraCharacter*> CharactersAssetRecord::GetTovraAssets() {
  CharactersAssetRecord* record = LoadCharacters();
  if (!record) return {};
  // GetAssets has no override here that refreshes, so the record is filled first.
  record->Refresh();
  return record->GetAssets();
}

void SayDialogAssetRecord::Refresh() {
  _assetRegistry.clear();
  for (TovraSayDialog* dialog : LoadTemplates<TovraSayDialog>("SayDialogs")) {
    _assetRegistry.emplace(dialog->Name(), dialog);
  }
}

void TovraMenuAssetRecord::Refresh() {
  _assetRegistry.clear();
  for (TovraMenuDialog* dialog : LoadTemplates<TovraMenuDialog>("FlowkitMenuDialog")) {
    _assetRegistry.emplace(dialog->Name(), dialog);
  }
}

ENGINE_TYPE(FlowchartAssetRecord) {
  type.Base<engine::DataAsset>();
}
ENGINE_TYPE(CharactersAssetRecord) {
  type.Base<engine::DataAsset>();
}
ENGINE_TYPE(SayDialogAssetRecord) {
  type.Base<engine::DataAsset>();
}
ENGINE_TYPE(TovraMenuAssetRecord) {
  type.Base<engine::DataAsset>();
}

}  // namespace narrative
