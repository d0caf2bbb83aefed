/*
 * Checks one condition on a variable of the save. Validate fetches the variable, gets the other
 * side in the same type, from a second variable or from the authored text, and compares the two as
 * Values. The outcome is a partial ordering, which is unordered for values that are neither equal
 * nor ranked; of the operators, only NotEquals holds then. A missing variable, a different type or
 * unreadable text is logged and fails whatever the operator.
 */
#include "narrative/scenes/NActivitySMVariable.h"

#include <compare>
#include <optional>
#include <variant>

#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"

namespace narrative {

using engine::DateTime;
using framework::SaveManager;
using framework::TypeData;
using framework::VariableBase;

namespace {

// Empty for types that nothing compares to.
using Value = std::variant<std::monostate, int32_t, float, std::string, bool, DateTime>;

// The save has a form of its own for dates.
Value Stored(const VariableBase& variable) {
  switch (variable.IdType()) {
    case TypeData::Int:
      return variable.GetValue<int32_t>();
    case TypeData::Float:
      return variable.GetValue<float>();
    case TypeData::String:
      return variable.Value();
    case TypeData::Bool:
      return variable.GetValue<bool>();
    case TypeData::DateTime:
      return variable.GetValue<DateTime>();
    default:
      return {};
  }
}

std::optional<DateTime> ParseConstantDate(const std::string& text) {
  // The exact forms come first, so that the day is read before the month: "05/03/2024" lacks the
  // time for the first form, and the second takes it as 5 March. The general parser gets only what
  // neither accepts.
  if (auto date = engine::ParseDateExact(text, "dd/MM/yyyy hh:mm:ss")) return date;
  if (auto date = engine::ParseDateExact(text, "dd/MM/yyyy")) return date;
  return engine::ParseDate(text);
}

// None when the text is no value of the type.
std::optional<Value> Constant(const std::string& text, TypeData type) {
  // Carries a failed parse on as none and wraps a good one in a Value, so the cases below need no
  // check.
  auto value = [](auto parsed) { return parsed ? std::optional<Value>(*parsed) : std::nullopt; };
  switch (type) {
    case TypeData::Int:
      return value(engine::ParseInt(text));
    case TypeData::Float:
      return value(engine::ParseFloat(text));
    case TypeData::String:
      return text;
    case TypeData::Bool:
      return value(engine::ParseBool(text));
    case TypeData::DateTime:
      return value(ParseConstantDate(text));
    default:
      // An empty Value and not none: the comparison still takes place and ends unordered, with no
      // line in the log.
      return Value();
  }
}

std::partial_ordering Compare(const Value& a, const Value& b) {
  return std::visit(
      [&b]<class T>(const T& left) -> std::partial_ordering {
        if constexpr (std::is_same_v<T, std::monostate>) {
          return std::partial_ordering::unordered;
        } else {
          // Both sides must hold the same type, or std::get throws. Validate sees to it by
          // comparing the types of two variables, and by reading a constant as the variable's
          // type.
          const T& right = std::get<T>(b);
          if (left == right) return std::partial_ordering::equivalent;
          if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, bool>) {
            // Texts and truth values have no rank. "a" against "b" is unordered, so LessThan and
            // GreaterThanOrEquals both fail and NotEquals holds; equal ones pass LessThanOrEquals
            // and GreaterThanOrEquals too.
            return std::partial_ordering::unordered;
          } else {
            return left <=> right;
          }
        }
      },
      a);
}

}  // namespace

bool NActivitySMVariable::Validate() const {
  const VariableBase* variable = SaveManager::GetPersistentVariableBase(variableGUID);
  if (!variable) {
    engine::Log::Error("An activity asks for \"{}\", which the save does not have.", variableGUID);
    return false;
  }
  TypeData type = variable->IdType();
  std::optional<Value> compared;
  if (comparisonMode == NActivitySMVariableComparisonMode::Variable) {
    const VariableBase* other = SaveManager::GetPersistentVariableBase(comparedVariableGUID);
    // A second variable that doesn't exist counts as Null. It is refused here unless the first is
    // of type Null as well, which is why other is tested once more below.
    TypeData otherType = other ? other->IdType() : TypeData::Null;
    if (otherType != type) {
      engine::Log::Error("Cannot compare {} type with {} type.", engine::EnumName(type),
                         engine::EnumName(otherType));
      return false;
    }
    compared = other ? Stored(*other) : Value();
  } else {
    compared = Constant(comparedValue, type);
  }
  // Only a constant can be missing at this point, as the branch for variables always sets a Value.
  if (!compared) {
    engine::Log::Error("\"{}\" is no value for {}.", comparedValue, variable->FullPath());
    return false;
  }
  std::partial_ordering order = Compare(Stored(*variable), *compared);
  switch (compareOperator) {
    case VariableCompareOperator::Equals:
      return order == 0;
    case VariableCompareOperator::NotEquals:
      return order != 0;
    case VariableCompareOperator::LessThan:
      return order < 0;
    case VariableCompareOperator::GreaterThan:
      return order > 0;
    case VariableCompareOperator::LessThanOrEquals:
      return order <= 0;
    case VariableCompareOperator::GreaterThanOrEquals:
      return order >= 0;
  }
  // Reached only with a number that is none of the enum's members.
  return false;
}

ENGINE_ENUM(VariableCompareOperator, Equals, NotEquals, LessThan, GreaterThan, LessThanOrEquals,
            GreaterThanOrEquals);
ENGINE_ENUM(NActivitySMVariableComparisonMode, Constant, Variable);
ENGINE_TYPE(NActivitySMVariable) {
  ENGINE_FIELDS(variableGUID, compareOperator, comparisonMode, comparedVariableGUID, comparedValue);
}

}  // namespace narrative
