/*
 * Tests conditions on saved variables, each against a fixed text or a second variable. Evaluate
 * finds the variables by GUID and hands the operand's text to Operation, which orders dates as
 * dates and other types as numbers but checks equality on the texts. NVarModifier holds when all
 * its conditions do.
 */
#include "monetisation/store_objects/NVarModifier.h"

#include <algorithm>
#include <compare>

#include "engine/app/Platform.h"
#include "framework/save/SaveManager.h"

namespace monetisation {

using framework::Guid;
using framework::SaveManager;
using framework::VariableBase;

ENGINE_ENUM(operation, greater, less, equal, greaterEqual, lessEqual, different);

ENGINE_TYPE(NewGenericVarInfo) {
  ENGINE_FIELDS(variable, operation, value, compareVar, variableToCompare);
}
ENGINE_TYPE(NVarModifier) {
  ENGINE_FIELDS(variables);
  type.FromList();
}

namespace {

const VariableBase* Find(const std::string& id) {
  auto guid = Guid::Parse(id);
  return guid ? SaveManager::GetPersistentVariableBase(*guid) : nullptr;
}

// Unordered when either is no such value.
template <class T>
std::partial_ordering Compare(const std::optional<T>& value, const std::optional<T>& operand) {
  // An unordered result fails all four order tests, so a text that can't be read makes the
  // condition false instead of counting as 0.
  if (!value || !operand) return std::partial_ordering::unordered;
  return *value <=> *operand;
}

std::partial_ordering Compare(const VariableBase& tested, const std::string& operand, bool orNow) {
  if (tested.IdType() != framework::TypeData::DateTime) {
    return Compare(engine::ParseDouble(tested.Value()), engine::ParseDouble(operand));
  }
  // Only `greater` sets orNow, so a date variable "greater than 0" means one that still lies ahead
  // of the device's clock.
  std::optional<engine::DateTime> date = orNow && operand == "0"
                                             ? engine::Platform::Current().clock->LocalNow()
                                             : engine::ParseDate(operand);
  return Compare(std::optional(tested.GetValue<engine::DateTime>()), date);
}

}  // namespace

NewGenericVarInfo::NewGenericVarInfo(const Guid& id, monetisation::operation comparison,
                                     std::string literal)
    : variable(id.ToText()), operation(comparison), value(std::move(literal)) {}

NewGenericVarInfo::NewGenericVarInfo(const Guid& id, monetisation::operation comparison,
                                     const Guid& other)
    : variable(id.ToText()),
      operation(comparison),
      compareVar(true),
      variableToCompare(other.ToText()) {}

bool NewGenericVarInfo::Evaluate() const {
  const VariableBase* tested = Find(variable);
  // A variable that isn't found fails even `different`.
  if (!tested) return false;
  if (!compareVar) return Operation(*tested, value);
  const VariableBase* other = Find(variableToCompare);
  // The second variable is passed as text, so the type of the first decides how both are read.
  return other && Operation(*tested, other->Value());
}

bool NewGenericVarInfo::Operation(const VariableBase& tested, const std::string& operand) const {
  using enum monetisation::operation;
  switch (operation) {
    case greater:
      return Compare(tested, operand, true) > 0;
    case less:
      return Compare(tested, operand, false) < 0;
    case greaterEqual:
      return Compare(tested, operand, false) >= 0;
    case lessEqual:
      return Compare(tested, operand, false) <= 0;
    case equal:
      // Texts are compared as they are, so "1" and "1.0" aren't equal, although neither is
      // greater.
      return tested.Value() == operand;
    case different:
      return tested.Value() != operand;
  }
  return false;
}

void NVarModifier::ChangeVariable(int index, const NewGenericVarInfo& condition) {
  // A bad index throws here; ChangeValues checks it first and returns false instead.
  variables.at(static_cast<size_t>(index)) = condition;
}

void NVarModifier::RemoveVariable(int index) {
  variables.erase(variables.begin() + index);
}

bool NVarModifier::Evaluate() const {
  // Stops at the first condition that fails; an empty list holds.
  return std::ranges::all_of(variables, &NewGenericVarInfo::Evaluate);
}

}  // namespace monetisation
