#pragma once

#include <string>
#include <vector>

#include "framework/save/Guid.h"

namespace framework {
class VariableBase;
}

namespace monetisation {

enum class operation { greater, less, equal, greaterEqual, lessEqual, different };

// Compares a variable of the save with a value or with a second variable. Variables are given by
// their GUIDs; what names none, or can't be ordered, doesn't hold.
class NewGenericVarInfo {
 public:
  NewGenericVarInfo() = default;
  NewGenericVarInfo(const framework::Guid& id, monetisation::operation comparison,
                    std::string literal);
  NewGenericVarInfo(const framework::Guid& id, monetisation::operation comparison,
                    const framework::Guid& other);

  bool Evaluate() const;
  // `greater` takes "0" for the device's present time when the variable is a date.
  bool Operation(const framework::VariableBase& tested, const std::string& operand) const;

  std::string variable;
  monetisation::operation operation = monetisation::operation::equal;
  std::string value = "0";
  bool compareVar = false;
  std::string variableToCompare;
};

// Conditions that must all hold.
class NVarModifier {
 public:
  template <class Operand>
  void AddVariable(const framework::Guid& id, operation comparison, const Operand& operand) {
    variables.emplace_back(id, comparison, operand);
  }
  void ChangeVariable(int index, const NewGenericVarInfo& condition);
  void RemoveVariable(int index);
  // False for a condition that there is not.
  template <class Operand>
  bool ChangeValues(int index, const framework::Guid& id, operation comparison,
                    const Operand& operand) {
    if (index < 0 || static_cast<size_t>(index) >= variables.size()) return false;
    ChangeVariable(index, {id, comparison, operand});
    return true;
  }

  bool Evaluate() const;

  std::vector<NewGenericVarInfo> variables;
};

}  // namespace monetisation
