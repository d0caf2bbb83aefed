#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "framework/save/VariableBase.h"

namespace framework {

class SaveController;

// What a remote operation does to a variable. The numbers are sent.
enum class VarOperations {
  Reset = -1,
  Assign,
  Negation,
  Addition,
  Subtraction,
  Multiplication,
  Division,
  Modulus,
  Exponentiation,
  Floor,  // takes the root of that degree
};

// The player's progress: typed variables declared in assets/data/SaveManager/CollectionsNew.json,
// kept in one store that is written 3 s after the last change, 4.5 s after the first one at the
// latest, and whenever the game may end.
//
// Buying, claiming, paying. A kill can come at any moment, so what the player gives and what the
// player gets must reach the disk with one write. There is one way:
//
//   Change both in the same frame, in one go, with no `co_await` between them.
//
// That is all: no write holds half a frame. `EconomyManager::SpendCurrency`,
// `RewardsManager::ClaimReward` and `UnlockData::SetUnlocked` also have the frame written at once,
// with the preferences that it changed; money that still flies to its counter is in the save from
// the start. So this is safe as it stands, in either order:
//
//   SaveManager::SetPersistentVariable("DailyRewards:LastClaim", today);
//   RewardsManager::Instance()->ClaimReward(reward, position);
//
// Call `SaveThisFrame` after any other change that the player would miss. `SimpleSave` documents
// take part too. Other files don't: never let one tell whether something was bought or claimed.
//
// A variable is named by its GUID, by "Collection:Variable", by its id text, or by both names.
// One that was never written reads as its declared default; `fallback` counts only when there is no
// such variable. Main thread only.
class SaveManager {
 public:
  template <class T>
  using Same = std::type_identity_t<T>;

  // `isDefault` is set to whether the result is no stored value.
  template <class T>
  static T GetPersistentVariable(const Guid& id, const Same<T>& fallback = {},
                                 bool* isDefault = nullptr) {
    return Read<T>(GetPersistentVariableBase(id), fallback, isDefault);
  }
  template <class T>
  static T GetPersistentVariable(std::string_view index, const Same<T>& fallback = {},
                                 bool* isDefault = nullptr) {
    return Read<T>(GetPersistentVariableBase(index), fallback, isDefault);
  }
  template <class T>
  static T GetPersistentVariable(std::string_view collection, std::string_view variable,
                                 const Same<T>& fallback, bool* isDefault = nullptr) {
    return Read<T>(GetPersistentVariableBase(collection, variable), fallback, isDefault);
  }

  template <class T>
  static void SetPersistentVariable(const Guid& id, const T& value) {
    VariableBase* variable = GetPersistentVariableBase(id);
    if (!variable) return LogMissing(id);
    Write(*variable, value);
  }
  // An index that names nothing writes nothing.
  template <class T>
  static void SetPersistentVariable(std::string_view index, const T& value) {
    if (VariableBase* variable = GetPersistentVariableBase(index)) Write(*variable, value);
  }
  template <class T>
  static void SetPersistentVariable(std::string_view collection, std::string_view variable,
                                    const T& value) {
    VariableBase* found = GetPersistentVariableBase(collection, variable);
    if (!found) return LogMissing({});
    Write(*found, value);
  }

  // None when there is no such variable.
  static VariableBase* GetPersistentVariableBase(const Guid& id);
  static VariableBase* GetPersistentVariableBase(std::string_view index);
  static VariableBase* GetPersistentVariableBase(std::string_view collection,
                                                 std::string_view variable);
  template <class... Index>
  static bool ExistPersistentVariable(const Index&... index) {
    return GetPersistentVariableBase(index...) != nullptr;
  }
  static bool ExistCollection(std::string_view collection);
  // From "Collection:Variable" to GUID text, of one type (`engine::ValueTypeOf<int>()`) or all.
  static std::map<std::string, std::string> GetAllVariablesKeys(
      const engine::ValueType* type = nullptr);
  // The paths of the variables that fit what a developer typed: part of a collection's or a
  // variable's name, or "collection:part", without regard to case.
  static std::vector<std::string> GetPersistentVariableMatchWith(
      std::string_view key, bool coincideOnlyAtStart, const engine::ValueType* type = nullptr);

  // The store as a whole.
  static void Initialize();
  // What this frame changes, before and after the call, reaches the disk as soon as it ends.
  static void SaveThisFrame();
  // Writes it now, also when the frame is half done: for backups, and when the game may end.
  static void Serialize();
  // Reads everything stored anew.
  static void Deserialize();
  // Reads the declarations and everything stored anew.
  static void RestartCollection();
  static SaveController* SaveScritableFile();
  // After the stored values were read, and after a backup took their place.
  static engine::Event<>& OnDeserializeSave();
  static engine::Event<>& OnSaveRestoreBackUp();

  // The text written last: call `Serialize` before, if the latest changes matter.
  static std::string MakeBackup();
  // The save as it stands now, together with the progress that lies in preferences of its own (see
  // ProgressPreferences.h): what another device, or a later day, needs to go on from here.
  static std::string MakeWholeBackup();
  // Replaces all progress. False, with nothing changed, for a text that is no backup.
  static bool RestoreBackup(std::string_view backup);
  // The same, and the game begins anew with it at this frame's end. Whatever the frame still stores
  // of the old progress is dropped. Refuses texts that hold nothing this game knows.
  static bool BeginAnewWith(std::string_view backup);

  // Progress in the layout of the game's first versions, taken over whenever it is found.
  static bool CheckCollection();
  static void OldSave();
  static void RestoreOldSave();

  // Changes ordered from outside. One that makes no sense is logged and skipped.
  struct OperationOnVariable {
    std::string idVariable;
    std::string value;
    VarOperations operation = VarOperations::Assign;
  };
  struct OperationsOnVariables {
    std::vector<OperationOnVariable> Variables;
  };
  static bool VariablesAssimilation(const std::vector<OperationOnVariable>& operations);
  static bool JSONAssimilation(std::string_view json);
  static bool ApplyOperation(VariableBase& variable, const OperationOnVariable& operation);

  // Global variables: by name, of any type, never stored.
  template <class T>
  static void SetGlobalVar(std::string_view name, const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>) {
      SetGlobal(name, {engine::ValueTypeOf<std::string>(), std::make_shared<std::string>(value),
                       std::string(value)});
    } else {
      SetGlobal(name,
                {engine::ValueTypeOf<T>(), std::make_shared<T>(value), ToVariableText(value)});
    }
  }
  // A global of another type is logged and reads as the fallback.
  template <class T>
  static T GetGlobalVar(std::string_view name, const Same<T>& fallback = {}) {
    const void* value = FindGlobal(name, engine::ValueTypeOf<T>());
    return value ? *static_cast<const T*>(value) : fallback;
  }
  static std::optional<std::string> GetStringGlobalVar(std::string_view name);
  static const engine::ValueType* GetGlobalType(std::string_view name);
  static bool ExistVar(std::string_view name) { return GetGlobalType(name) != nullptr; }

 private:
  friend class SaveManagerState;
  struct Global {
    const engine::ValueType* type;
    std::shared_ptr<void> value;
    std::string text;
  };

  template <class T>
  static T Read(const VariableBase* variable, const T& fallback, bool* isDefault) {
    if (isDefault) *isDefault = !variable || !variable->Saved();
    return variable ? variable->GetValue<T>(fallback) : fallback;
  }
  template <class T>
  static void Write(VariableBase& variable, const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view> && !std::is_same_v<T, std::string>) {
      Write(variable, std::string(value));
    } else if ((TypeDataOf<T>() == TypeData::Null) == (variable.IdType() == TypeData::Null)) {
      variable.SetValue(value);
    }
  }
  static void LogMissing(const Guid& id);
  static void SetGlobal(std::string_view name, Global global);
  static const void* FindGlobal(std::string_view name, const engine::ValueType* type);
  static void StartCollections();
};

}  // namespace framework
