/*
 * Ties the activity types to the classes that carry them, through one table that is searched in
 * both directions. The pointers that the lookups return lead into that table, which lasts as long
 * as the program, so callers may keep them.
 */
#include "narrative/scenes/NActivityUtility.h"

#include <algorithm>

#include "narrative/scenes/NActivityData.h"

namespace narrative {

// There is no 2.
constinit const NActivityType NActivityType::Basic{0, "Basic"};
constinit const NActivityType NActivityType::Character{1, "Character"};
constinit const NActivityType NActivityType::Actor{3, "Actor"};
constinit const NActivityType NActivityType::Background{4, "Background"};

std::span<const NActivityType> NActivityType::Declared() {
  // Written out again because a constexpr array can't read the constants above, which are
  // constinit but not constexpr. A change of a number or a name has to be made in both places.
  static constexpr NActivityType kMembers[] = {
      {0, "Basic"}, {1, "Character"}, {3, "Actor"}, {4, "Background"}};
  return kMembers;
}

static std::span<const NRequiredActivityInfo> RequiredInfos() {
  static const NRequiredActivityInfo kInfos[] = {
      {&engine::TypeOf<NBasicActivityData>(), NActivityType::Basic},
      {&engine::TypeOf<NCharacterActivityData>(), NActivityType::Character},
      {&engine::TypeOf<NActorActivityData>(), NActivityType::Actor},
      {&engine::TypeOf<NBackgroundActivityData>(), NActivityType::Background}};
  return kInfos;
}

const NRequiredActivityInfo* NActivityUtility::GetRequiredActivityInfoByType(NActivityType type) {
  auto found = std::ranges::find(RequiredInfos(), type, &NRequiredActivityInfo::ActivityType);
  return found == RequiredInfos().end() ? nullptr : &*found;
}

const NActivityType* NActivityUtility::GetActivityTypeFromSystemType(const std::type_info& type) {
  for (const NRequiredActivityInfo& info : RequiredInfos()) {
    // Compares the exact class, so NBackgroundActivityData finds its own row and not that of its
    // base NActorActivityData.
    if (*info.SystemType->id == type) return &info.ActivityType;
  }
  return nullptr;
}

std::vector<const engine::TypeInfo*> NActivityUtility::GetSystemTypesFromActivityTypes(
    std::span<const NActivityType> types) {
  std::vector<const engine::TypeInfo*> classes;
  for (NActivityType type : types) {
    // Types without a row are left out, so the result can be shorter than the input. Order and
    // repeats are kept.
    if (auto* info = GetRequiredActivityInfoByType(type)) classes.push_back(info->SystemType);
  }
  return classes;
}

}  // namespace narrative
