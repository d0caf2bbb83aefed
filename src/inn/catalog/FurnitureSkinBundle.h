#pragma once

#include "engine/core/Asset.h"

namespace inn {

// A themed set of skins across zones.
class FurnitureSkinBundle : public engine::DataAsset {
 public:
  virtual int GetBundleCount() = 0;
  virtual int GetUnlockedCount() = 0;
  // Equips everything in it.
  virtual void SetUnlocked() = 0;
};

}  // namespace inn
