#pragma once

#include <utility>
#include <vector>

#include "engine/core/Asset.h"
#include "inn/catalog/Capabilities.h"

namespace inn {

class ZoneData;

// The parts of a bundle that belong to one zone: skins and groups of them.
struct ZoneBundle {
  engine::Ref<ZoneData> Zone;
  std::vector<engine::Ref<ICatalogable>> Skins;
};

// A themed set of skins across zones, which a package of the shop sells or gives. Whether it is
// owned follows from its parts.
class FurnitureSkinBundle : public engine::DataAsset,
                            public INameable,
                            public IDrawable,
                            public IReputationIncreaser,
                            public ICatalogable,
                            public IUnlockable,
                            public IBundleable {
 public:
  // With how many of its parts are owned.
  engine::Event<int> UnlockedCountChanged;
  // Also again, whenever a part of a complete bundle reports its unlocking.
  engine::Event<> BundleCompleted;

  // Follows its parts. By the package that holds it.
  void Initialize();

  int GetBundleCount() { return static_cast<int>(SubCatalog().size()); }
  int GetUnlockedCount();
  bool IsPurchased() { return GetUnlockedCount() >= GetBundleCount(); }
  const std::vector<ZoneBundle>& SkinsByZone() const { return _allSkins; }
  // The parts of each zone, in the bundle's order.
  const std::vector<std::pair<ZoneData*, std::vector<ICatalogable*>>>& SkinsIndexedByZone();

  const inn::NameData& NameData() const override { return _nameData; }
  const inn::DrawableData& DrawableData() const override { return _drawableData; }
  engine::Event<const inn::DrawableData&>& DrawableChanged() override { return _drawableChanged; }
  inn::ReputationData ReputationData() const override;
  inn::UnlockData& UnlockData() override;
  // Equips everything in it, pays the reputation that this adds and opens the zones of bundles.
  void SetUnlocked() override;
  std::vector<ICatalogable*> SubCatalog() override;
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }
  IapProduct* Bundle() const override;
  void SetBundle(IapProduct* product) override;

  // For developers.
  void TestReward();
  void TestRepeated();

 private:
  ENGINE_DESCRIBED(FurnitureSkinBundle);
  void LoadSubcatalog();
  void OnPartStatusChanged(inn::UnlockData&) { UnlockData(); }
  void OnPartUnlocked(inn::UnlockData&);

  inn::NameData _nameData;
  inn::DrawableData _drawableData;
  engine::Event<const inn::DrawableData&> _drawableChanged;
  inn::UnlockData _unlockData;
  engine::Ref<engine::Object> _owner;
  engine::Ref<IapProduct> _bundle;
  std::vector<ZoneBundle> _allSkins;
  std::vector<ICatalogable*> _subCatalog;
  std::vector<std::pair<ZoneData*, std::vector<ICatalogable*>>> _skinsIndexedByZone;
};

}  // namespace inn
