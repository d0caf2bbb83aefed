#pragma once

#include <string>
#include <string_view>

#include "framework/save/SaveManager.h"

namespace framework {

// A typed handle of one persistent variable. It holds no value: every read asks the store.
//
//   PersistentVariable<int> _level{"8f1c...", "System", "Level", 1};
template <class T>
class PersistentVariable {
 public:
  // `id` is the GUID that assets/data/SaveManager/CollectionsNew.json gives the variable.
  PersistentVariable(std::string_view id, std::string collection, std::string name,
                     T defaultValue = {})
      : _collection(std::move(collection)),
        _name(std::move(name)),
        _defaultValue(std::move(defaultValue)),
        _id(Guid::Parse(id).value_or(Guid())) {}
  // Finds the declared variable by its names on first use.
  PersistentVariable(std::string collection, std::string name, T defaultValue = {})
      : PersistentVariable("", std::move(collection), std::move(name), std::move(defaultValue)) {}

  T Value() const { return SaveManager::GetPersistentVariable<T>(IdVariable(), _defaultValue); }
  void SetValue(const T& value) { SaveManager::SetPersistentVariable(IdVariable(), value); }

  // The declaration, with its change event; none when nothing declares the variable.
  VariableBase* Body() const { return SaveManager::GetPersistentVariableBase(IdVariable()); }
  std::string ToText() const {
    VariableBase* body = Body();
    return body ? body->Value() : ToVariableText(_defaultValue);
  }

  const std::string& Collection() const { return _collection; }
  const std::string& Name() const { return _name; }
  const T& DefaultValue() const { return _defaultValue; }
  const Guid& IdVariable() const {
    if (_id.IsEmpty()) {
      VariableBase* body = SaveManager::GetPersistentVariableBase(_collection, _name);
      if (body) _id = body->IdVariable();
    }
    return _id;
  }

  // Whether both hold the same value now.
  bool operator==(const PersistentVariable& other) const { return Value() == other.Value(); }

 private:
  std::string _collection;
  std::string _name;
  T _defaultValue;
  mutable Guid _id;
};

}  // namespace framework
