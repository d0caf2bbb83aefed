/*
 * Decides whether a named value meets conditions kept in groups, and lists those conditions for
 * callers. A question passes from NDateConditions to its groups, where one success is enough, and
 * from a group to its boolean condition if that is switched on. Values of several types are first
 * turned into yes or no.
 */
#include "narrative/scenes/NDateConditions.h"

#include <algorithm>

namespace narrative {

using engine::Argument;

static std::optional<bool> ToBoolean(const Argument& value) {
  if (const bool* yes = std::get_if<bool>(&value)) return *yes;
  if (const int64_t* number = std::get_if<int64_t>(&value)) return *number != 0;
  if (const double* number = std::get_if<double>(&value)) return *number != 0;
  if (const std::string* text = std::get_if<std::string>(&value)) return engine::ParseBool(*text);
  return std::nullopt;
}

bool NBooleanCondition::CompareValue(const std::string& name, const Argument& value) const {
  // An empty optional equals neither true nor false, so a value that can't be read as either fails
  // even where active is false.
  return name == condition.conditionName && ToBoolean(value) == condition.active;
}

bool NDateConditionsGroup::CompareValue(const std::string& name, const Argument& value) const {
  // A group with the flag off accepts any name and value.
  return !conditionFlags.Has(NBooleanCondition::Type) || internalBoolean.CompareValue(name, value);
}

bool NDateConditions::CompareValue(const std::string& name, const Argument& value) const {
  return groups.empty() || std::ranges::any_of(groups, [&](const NDateConditionsGroup& group) {
           return group.CompareValue(name, value);
         });
}

std::optional<std::vector<ObjectCondition>> NDateConditions::GetConditions() const {
  if (groups.empty()) return std::nullopt;
  std::vector<ObjectCondition> all;
  for (const auto& group : groups) all.push_back(group.internalBoolean.GetCondition());
  return all;
}

ENGINE_ENUM(NDateConditionsFlags, Boolean);
ENGINE_TYPE(DateConditions) {
  DateConditions::Describe(type, "DateConditions");
}
ENGINE_TYPE(BoolCondition) {
  ENGINE_FIELDS(conditionName, active);
}
ENGINE_TYPE(NBooleanCondition) {
  ENGINE_FIELDS(condition);
}
ENGINE_TYPE(NDateConditionsGroup) {
  ENGINE_FIELDS(conditionFlags, internalBoolean);
}
ENGINE_TYPE(NDateConditions) {
  ENGINE_FIELDS(groups);
  type.FromList();
}

}  // namespace narrative
