#pragma once

#include <string>

#include "engine/core/Asset.h"
#include "engine/core/Component.h"

namespace monetisation {

// The attribution service's keys.
class TenjinKeysData : public engine::DataAsset {
 public:
  std::string androidTenjinSDKKey, iosTenjinSDKKey;
};

// Warns when the settings with the attribution service's keys are missing. It stays for good.
class TenjinManager final : public engine::Component {
 public:
  void OnStart() override;
};

// Counts the advertisements that the player saw.
struct SKANValueUpdater {
  static void AdWatched();
};

}  // namespace monetisation
