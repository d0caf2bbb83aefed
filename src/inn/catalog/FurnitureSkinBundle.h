#pragma once

#include <utility>
#include <vector>

#include "engine/core/Asset.h"
#include "inn/catalog/Capabilities.h"

namespace inn {

class ZoneData;

// A themed set of skins across zones.
class FurnitureSkinBundle : public engine::DataAsset, public ICatalogable {
 public:
  // With how many of its parts are owned.
  engine::Event<int> UnlockedCountChanged;

  virtual int GetBundleCount() = 0;
  virtual int GetUnlockedCount() = 0;
  // Equips everything in it.
  virtual void SetUnlocked() = 0;
  // The parts of each zone, in the bundle's order.
  virtual std::vector<std::pair<ZoneData*, std::vector<ICatalogable*>>> SkinsIndexedByZone() {
    return {};
  }

  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }

 protected:
  engine::Ref<engine::Object> _owner;
};

}  // namespace inn
