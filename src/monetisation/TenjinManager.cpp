/*
 * Checks at the start that the setup data can be loaded, keeps its object alive across scenes, and
 * offers a stored count of watched advertisements.
 */
#include "monetisation/TenjinManager.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/start/BasicSetupData.h"

namespace monetisation {

ENGINE_TYPE(TenjinKeysData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(androidTenjinSDKKey, iosTenjinSDKKey);
}
ENGINE_TYPE(TenjinManager) {
  type.Base<engine::Component>();
}

void TenjinManager::OnStart() {
  // The asset is loaded only to see whether it exists. When it is missing the component warns and
  // carries on.
  if (!engine::Assets::Load<framework::BasicSetupData>("BasicPackage/BasicSetupData")) {
    engine::Log::Warning(
        "TenjinKeysData not found in Resources/BasicPackage. Please create one using the "
        "Tovrane/BasicPackage/Create Basic Setup Data menu");
  }
  engine::Log::Info("Please add symbol USES_TENJIN to the Player Settings");
  engine::GameRun::Current().scenes.Persist(Owner());
}

void SKANValueUpdater::AdWatched() {
  constexpr const char* kKey = "AdsWatched";
  engine::Preferences& stored = engine::Platform::Current().preferences;
  // Reads the count, adds one and writes it back, so 4 becomes 5. It doesn't flush the preferences
  // itself.
  stored.SetInt(kKey, stored.GetInt(kKey) + 1);
}

}  // namespace monetisation
