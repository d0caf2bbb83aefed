#pragma once

#include <span>
#include <vector>

#include "framework/helpers/Enumeration.h"
#include "toolkit/core/AssetCreationArgs.h"

namespace narrative {

class NSceneType : public framework::Enumeration<NSceneType> {
 public:
  using Enumeration::Enumeration;
  static std::span<const NSceneType> Declared();
  static const NSceneType Basic;
};

// Which kind of scene an authoring tool makes.
class NSceneAssetCreationInfo final : public toolkit::AssetCreationInfo {
 public:
  NSceneType sceneType;
};

struct NRequiredSceneInfo {
  const engine::TypeInfo* SystemType;
  NSceneType SceneType;
  const engine::TypeInfo* AssetCreationInfoType;
};

// The classes of scenes and their kinds. A new class is entered in the .cpp.
struct NSceneUtility {
  // None for an unknown one.
  static const NRequiredSceneInfo* GetRequiredSceneInfoByType(NSceneType type);
  static std::vector<const engine::TypeInfo*> GetSystemTypesFromSceneTypes(
      std::span<const NSceneType> types);
};

}  // namespace narrative
