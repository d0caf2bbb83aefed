#pragma once

#include <string>
#include <vector>

#include "narrative/dialogue/TovraCharacter.h"
#include "narrative/dialogue/TovraFlowchart.h"
#include "narrative/dialogue/TovraMenuDialog.h"
#include "narrative/dialogue/TovraSayDialog.h"
#include "toolkit/core/BaseAssetRecord.h"

// What the dialogues are made of, found by name. Each record fills itself with the templates of
// its folder under assets/templates/.
namespace narrative {

template <class T>
using AssetRecord = toolkit::BaseAssetRecord<T, T>;

// "FlowkitFlowcharts", by the object's name.
class FlowchartAssetRecord final : public AssetRecord<TovraFlowchart> {
 public:
  std::vector<std::string> GetKeys();
  static std::vector<TovraFlowchart*> GetFlowcharts();
  TovraFlowchart* GetAssetByKey(const std::string& key) override;
  void Refresh() override;
};

// "FlowkitCharacters", by the character's name text. One whose name holds "TEMP" is left out, and
// of two with one name the first counts.
class CharactersAssetRecord final : public AssetRecord<TovraCharacter> {
 public:
  std::vector<std::string> GetKeys();
  // Of the game's own record.
  static std::vector<std::string> GetAllKeys();
  static std::vector<TovraCharacter*> GetTovraAssets();
  bool ContainsKey(const std::string& key) const override;
  void Refresh() override;

 private:
  bool _isRefreshed = false;
};

// "SayDialogs", by the object's name.
class SayDialogAssetRecord final : public AssetRecord<TovraSayDialog> {
 public:
  void Refresh() override;
};

// "FlowkitMenuDialog", by the object's name.
class TovraMenuAssetRecord final : public AssetRecord<TovraMenuDialog> {
 public:
  void Refresh() override;
};

}  // namespace narrative
