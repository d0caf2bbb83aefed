/*
 * Loads the region database from its fixed path. Instance logs an error when the asset is missing,
 * while Exist just answers; neither keeps the result here.
 */
#include "narrative/scenes/NRegionDatabase.h"

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"

namespace narrative {

static NRegionDatabase* Load() {
  return engine::Assets::Load<NRegionDatabase>(NRegionDatabase::DataPathInResourcesFolder);
}

NRegionDatabase* NRegionDatabase::Instance() {
  NRegionDatabase* database = Load();
  if (!database) {
    engine::Log::Error("{0} doesn't exist in {1}", "RegionDatabase", DataPathInResourcesFolder);
  }
  return database;
}

bool NRegionDatabase::Exist() {
  // Uses Load instead of Instance, so that asking about a missing database logs no error here.
  return Load() != nullptr;
}

ENGINE_TYPE(NRegionDatabase) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(regionNames);
}

}  // namespace narrative
