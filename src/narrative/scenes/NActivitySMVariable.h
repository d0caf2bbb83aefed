#pragma once

#include <string>

#include "engine/core/Type.h"

namespace narrative {

enum class VariableCompareOperator {
  Equals,
  NotEquals,
  LessThan,
  GreaterThan,
  LessThanOrEquals,
  GreaterThanOrEquals,
};
enum class NActivitySMVariableComparisonMode { Constant, Variable };

// A condition on a variable of the save, which is named by "Collection:Variable" or its GUID. Only
// numbers of the types Int and Float, and dates, are less or greater than others. Constant dates
// are written "dd/MM/yyyy", with " hh:mm:ss" if need be.
class NActivitySMVariable {
 public:
  // False, with a line in the log, for what can't be compared.
  bool Validate() const;

 private:
  ENGINE_DESCRIBED(NActivitySMVariable);
  std::string variableGUID;
  VariableCompareOperator compareOperator = VariableCompareOperator::Equals;
  NActivitySMVariableComparisonMode comparisonMode = NActivitySMVariableComparisonMode::Constant;
  std::string comparedVariableGUID;
  std::string comparedValue;
};

}  // namespace narrative
