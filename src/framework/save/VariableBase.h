#pragma once

#include <string>

#include "engine/core/Event.h"
#include "framework/save/Guid.h"
#include "framework/save/PersistentTypeData.h"

namespace framework {

class SaveController;

// Which tool declared a variable.
enum class VarOwner {
  System,
  SaveManagerGUI,
  SaveManagerCode,
  InventoryManager,
  Tutorial,
  ActivitySystem,
  BWData,
};

// One declared variable of the save. It stays where it is for the whole run of the game.
class VariableBase {
 public:
  const Guid& IdVariable() const { return _guid; }
  const std::string& StringIdVariable() const { return _id; }
  const std::string& NameVariable() const { return _name; }
  const std::string& NameCollection() const { return _collection; }
  const std::string& Description() const { return _description; }
  const std::string& DefaultValue() const { return _default; }
  VarOwner Owner() const { return _owner; }
  TypeData IdType() const { return _type; }
  const engine::ValueType* DataType() const { return GetTypeFromEnum(_type); }
  // "Collection:Variable".
  std::string FullPath() const { return _collection + ":" + _name; }

  // A value is stored; otherwise the default counts.
  bool Saved() const;
  std::string Value() const;
  // Stores the text as it stands and raises `ChangeVariableEvent`, also when it is the same.
  void SetValueText(std::string text);

  // Text that is no `T` is logged and reads as the default, then as `fallback`.
  template <class T>
  T GetValue(const T& fallback = {}) const {
    if (auto value = FromVariableText<T>(Value(), _type)) return *std::move(value);
    LogUnreadable();
    return GetDefaultValue<T>(fallback);
  }
  template <class T>
  T GetDefaultValue(const T& fallback = {}) const {
    return FromVariableText<T>(_default, _type).value_or(fallback);
  }

  // The same with a type given at run time; `DataType` when none is.
  BoxedValue GetValue(const engine::ValueType* type = nullptr) const;
  BoxedValue GetDefaultValue(const engine::ValueType* type = nullptr) const;

  template <class T>
  bool ValidateType() const {
    return TypeDataOf<T>() == _type;
  }
  // A value of another plain type is converted, with a warning; one that can't be changes nothing.
  template <class T>
  void SetValue(const T& value) {
    if (ValidateType<T>()) {
      SetValueText(ToVariableText(value));
    } else if constexpr (TypeDataOf<T>() != TypeData::Null) {
      SetConverted(value);
    } else {
      LogInvalidCast();
    }
  }

  engine::Event<> ChangeVariableEvent;

 private:
  ENGINE_DESCRIBED(VariableBase);
  friend class SaveController;

  void SetConverted(const PlainValue& value);
  void LogInvalidCast() const;
  void LogUnreadable() const;

  std::string _id;
  std::string _name;
  std::string _description;
  VarOwner _owner = VarOwner::SaveManagerGUI;
  TypeData _type = TypeData::String;
  std::string _default;
  std::string _collection;
  Guid _guid;
};

}  // namespace framework
