#pragma once

#include <optional>
#include <string>
#include <vector>

#include "narrative/scenes/FlagSet.h"

// Named values that come with a rule about dates, for whoever asks for them.
namespace narrative {

enum class NDateConditionsFlags { Boolean = 1 };
using DateConditions = FlagSet<NDateConditionsFlags>;

struct ObjectCondition {
  std::string conditionName;
  engine::Argument value;
};

struct BoolCondition {
  std::string conditionName;
  bool active = false;
};

class NBooleanCondition {
 public:
  static constexpr NDateConditionsFlags Type = NDateConditionsFlags::Boolean;
  // Numbers other than 0 and the text "True" count as true. False for what is no yes or no.
  bool CompareValue(const std::string& name, const engine::Argument& value) const;
  ObjectCondition GetCondition() const { return {condition.conditionName, condition.active}; }

 private:
  ENGINE_DESCRIBED(NBooleanCondition);
  BoolCondition condition;
};

// Holds while each of its conditions that is switched on does.
struct NDateConditionsGroup {
  DateConditions conditionFlags;
  NBooleanCondition internalBoolean;

  bool CompareValue(const std::string& name, const engine::Argument& value) const;
};

class NDateConditions {
 public:
  // Whether one of the groups holds; always without any.
  bool CompareValue(const std::string& name, const engine::Argument& value) const;
  // One of each group, also those that are switched off; none without groups.
  std::optional<std::vector<ObjectCondition>> GetConditions() const;

 private:
  ENGINE_DESCRIBED(NDateConditions);
  std::vector<NDateConditionsGroup> groups;
};

}  // namespace narrative
