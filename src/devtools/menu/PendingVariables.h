#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "framework/save/VariableBase.h"

namespace devtools {

// What a tester has changed in the save's variables but not yet stored. It outlives the menu.
class PendingVariables {
 public:
  struct Change {
    framework::VariableBase* variable;
    std::string value;
  };

  static PendingVariables& Current();

  // In place of an earlier change of the same variable.
  void Set(framework::VariableBase& variable, std::string value);
  void Drop(const framework::VariableBase& variable);
  // Of one collection, or all for "".
  void DropAll(const std::string& collection);
  void StoreAll(const std::string& collection);
  const std::string* Find(const framework::VariableBase& variable) const;
  bool Has(const std::string& collection) const;

  engine::Event<> Changed;

 private:
  std::vector<Change> _changes;
};

}  // namespace devtools
