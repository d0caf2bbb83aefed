/*
 * Turns the loaded declarations into lookup tables and passes stored texts to and from the store.
 * Once the fields are loaded, Index adds a collection for the inventory items and then maps names
 * and GUIDs to the variables. The maps hold pointers and string views into the collections, so
 * neither the vectors nor the names may change afterwards. The static functions at the end need no
 * declarations object; they go to the store, which is loaded first if need be.
 */
#include "framework/save/SaveController.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/inventory/InventoryItemData.h"
#include "framework/save/SaveManager.h"
#include "framework/save/SaveStore.h"

namespace framework {

using engine::State;

ENGINE_TYPE(Collection) {
  type.Field("name", &Collection::_name);
  type.Field("description", &Collection::_description);
  type.Field("variables", &Collection::_variables);
}

ENGINE_TYPE(SaveController) {
  type.Field("collections", &SaveController::_collections);
  type.Loaded<&SaveController::Index>();
}

VariableBase* Collection::GetVariable(std::string_view name) {
  auto it = _byName.find(name);
  return it == _byName.end() ? nullptr : it->second;
}

// A collection without variables is editable too, unless it bears the reserved name; a single
// variable of another owner locks the whole group.
bool Collection::IsEditable() const {
  return _name != "ToDelete" && std::ranges::all_of(_variables, [](const VariableBase& v) {
           return v.Owner() == VarOwner::SaveManagerGUI;
         });
}

// What the player owns of each item has a variable of its own.
void SaveController::AddItems() {
  auto items = engine::Assets::LoadAll<InventoryItemData>("Inventory/Items/");
  // Without items no collection is added, so a lookup of its name finds none.
  if (items.empty()) return;
  Collection& collection = _collections.emplace_back();
  collection._name = "InventoryStoredData";
  for (InventoryItemData* item : items) {
    VariableBase& variable = collection._variables.emplace_back();
    // Stored as text because Index parses the ids of items and of declared variables alike.
    variable._id = item->GetStoredDataSMVariableGUID().ToText();
    variable._name = item->GetStoredDataSMVariableName();
    variable._owner = VarOwner::InventoryManager;
    variable._default = "{}";
  }
}

// Of two declarations with one name or GUID the first counts.
void SaveController::Index() {
  // Must come first: adding a collection can move the others in memory, and pointers taken before
  // would dangle.
  AddItems();
  for (Collection& collection : _collections) {
    // The variables of a second collection with the same name can still be found by GUID, but not
    // through that name.
    _byName.try_emplace(collection._name, &collection);
    for (VariableBase& variable : collection._variables) {
      variable._collection = collection._name;
      std::optional<Guid> id = Guid::Parse(variable._id);
      if (!id || id->IsEmpty()) {
        engine::Log::Error("{} has no GUID in the save's declarations: it can't be stored",
                           variable.FullPath());
        // The variable stays in its collection's list and shows up when that is walked, but no
        // lookup by name or id finds it.
        continue;
      }
      variable._guid = *id;
      _byId.try_emplace(*id, &variable);
      _byIdText.try_emplace(variable._id, &variable);
      collection._byName.try_emplace(variable._name, &variable);
    }
  }
}

Collection* SaveController::GetCollection(std::string_view name) {
  auto it = _byName.find(name);
  return it == _byName.end() ? nullptr : it->second;
}

VariableBase* SaveController::GetVariable(const Guid& id) {
  auto it = _byId.find(id);
  return it == _byId.end() ? nullptr : it->second;
}

VariableBase* SaveController::GetVariable(std::string_view id) {
  auto it = _byIdText.find(id);
  return it == _byIdText.end() ? nullptr : it->second;
}

// An unknown collection and an unknown variable give the same empty GUID.
Guid SaveController::GetVariableID(std::string_view collection, std::string_view variable) {
  Collection* group = GetCollection(collection);
  VariableBase* found = group ? group->GetVariable(variable) : nullptr;
  return found ? found->IdVariable() : Guid();
}

std::vector<VariableBase*> SaveController::VariablesFromOwner(VarOwner owner) {
  std::vector<VariableBase*> found;
  for (Collection& collection : _collections) {
    for (VariableBase& variable : collection._variables) {
      if (variable.Owner() == owner) found.push_back(&variable);
    }
  }
  return found;
}

namespace {
// Never the one before it was read: a write of that would replace all progress.
SaveStore& Store() {
  // Costs only a flag test once everything is loaded.
  SaveManager::Initialize();
  return State<SaveStore>();
}
}  // namespace

// Takes the GUID as it is, without looking whether a variable is declared for it.
void SaveController::SetVariableValue(const Guid& id, std::string text) {
  Store().Set(id, std::move(text));
}
const std::string* SaveController::FindVariableValue(const Guid& id) {
  return Store().Find(id);
}
bool SaveController::Dirty() {
  return Store().IsDirty();
}
void SaveController::StopSaveTimer() {
  Store().Cancel();
}

}  // namespace framework
