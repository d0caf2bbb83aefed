#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"
#include "framework/save/VariableBase.h"

namespace framework {

// A named group of declared variables.
class Collection {
 public:
  const std::string& Name() const { return _name; }
  const std::string& Description() const { return _description; }
  // None for an unknown name.
  VariableBase* GetVariable(std::string_view name);
  std::vector<VariableBase>& Variables() { return _variables; }
  // Whether the variable tools may change it.
  bool IsEditable() const;

 private:
  ENGINE_DESCRIBED(Collection);
  friend class SaveController;

  std::string _name;
  std::string _description;
  std::vector<VariableBase> _variables;
  std::unordered_map<std::string_view, VariableBase*> _byName;
};

// The declarations of the save, assets/data/SaveManager/CollectionsNew.json, and the road to the
// stored texts behind them.
class SaveController : public engine::DataAsset {
 public:
  std::vector<Collection>& Collections() { return _collections; }
  Collection* GetCollection(std::string_view name);

  VariableBase* GetVariable(const Guid& id);
  // By the exact id text.
  VariableBase* GetVariable(std::string_view id);
  // The empty GUID when there is none.
  Guid GetVariableID(std::string_view collection, std::string_view variable);
  std::vector<VariableBase*> VariablesFromOwner(VarOwner owner);

  // Changes the stored text without a word to listeners.
  static void SetVariableValue(const Guid& id, std::string text);
  // None when nothing is stored; good until the next change.
  static const std::string* FindVariableValue(const Guid& id);
  // There are changes that the store was not written with yet.
  static bool Dirty();
  // Forgets that there are unwritten changes.
  static void StopSaveTimer();

 private:
  ENGINE_DESCRIBED(SaveController);
  void AddItems();
  void Index();

  std::vector<Collection> _collections;
  std::unordered_map<Guid, VariableBase*> _byId;
  std::unordered_map<std::string_view, VariableBase*> _byIdText;
  std::unordered_map<std::string_view, Collection*> _byName;
};

}  // namespace framework
