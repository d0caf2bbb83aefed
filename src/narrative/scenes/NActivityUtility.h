#pragma once

#include <span>
#include <vector>

#include "engine/core/Type.h"
#include "framework/helpers/Enumeration.h"

namespace narrative {

class NActivityType : public framework::Enumeration<NActivityType> {
 public:
  using Enumeration::Enumeration;
  static std::span<const NActivityType> Declared();
  static const NActivityType Basic, Character, Actor, Background;
};

struct NRequiredActivityInfo {
  const engine::TypeInfo* SystemType;
  NActivityType ActivityType;
};

// The classes of activities and their kinds. A new class is entered in the .cpp.
struct NActivityUtility {
  // None for an unknown one.
  static const NRequiredActivityInfo* GetRequiredActivityInfoByType(NActivityType type);
  static const NActivityType* GetActivityTypeFromSystemType(const std::type_info& type);
  static std::vector<const engine::TypeInfo*> GetSystemTypesFromActivityTypes(
      std::span<const NActivityType> types);
};

}  // namespace narrative
