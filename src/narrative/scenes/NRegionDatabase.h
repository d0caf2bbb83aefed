#pragma once

#include <string>
#include <vector>

#include "engine/core/Asset.h"

namespace narrative {

// What the regions of the scenes are called, in the order of `RegionType`.
class NRegionDatabase final : public engine::DataAsset {
 public:
  static constexpr const char* DataPathInResourcesFolder = "RegionDatabase/RegionDatabase";

  // None, with a line in the log, when it is missing.
  static NRegionDatabase* Instance();
  static bool Exist();

  const std::vector<std::string>& RegionNames() const { return regionNames; }

 private:
  ENGINE_DESCRIBED(NRegionDatabase);
  std::vector<std::string> regionNames;
};

}  // namespace narrative
