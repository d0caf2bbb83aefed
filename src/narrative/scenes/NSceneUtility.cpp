/*
 * Holds the table that ties each kind of scene to its data class and to the class with which a
 * tool creates it. Lookups go from the kind to the table's entry, and from there to the class.
 */
#include "narrative/scenes/NSceneUtility.h"

#include <algorithm>

#include "narrative/scenes/NSceneData.h"

namespace narrative {

constinit const NSceneType NSceneType::Basic{0, "Basic"};

std::span<const NSceneType> NSceneType::Declared() {
  // Repeats the number and name of `Basic` above; the two have to agree.
  static constexpr NSceneType kMembers[] = {{0, "Basic"}};
  return kMembers;
}

static std::span<const NRequiredSceneInfo> RequiredInfos() {
  static const NRequiredSceneInfo kInfos[] = {{&engine::TypeOf<NBasicSceneData>(),
                                               NSceneType::Basic,
                                               &engine::TypeOf<NSceneAssetCreationInfo>()}};
  return kInfos;
}

const NRequiredSceneInfo* NSceneUtility::GetRequiredSceneInfoByType(NSceneType type) {
  // Both calls view the same static array, so comparing with the end of a second span is valid,
  // and the returned pointer stays good after the call.
  auto found = std::ranges::find(RequiredInfos(), type, &NRequiredSceneInfo::SceneType);
  return found == RequiredInfos().end() ? nullptr : &*found;
}

std::vector<const engine::TypeInfo*> NSceneUtility::GetSystemTypesFromSceneTypes(
    std::span<const NSceneType> types) {
  std::vector<const engine::TypeInfo*> classes;
  for (NSceneType type : types) {
    // A kind without an entry is left out, so the result can be shorter than `types` and positions
    // needn't match.
    if (auto* info = GetRequiredSceneInfoByType(type)) classes.push_back(info->SystemType);
  }
  return classes;
}

ENGINE_TYPE(NSceneType) {
  NSceneType::Describe(type);
}
ENGINE_TYPE(NSceneAssetCreationInfo) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(sceneType);
}

}  // namespace narrative
