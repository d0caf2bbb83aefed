#pragma once

#include "engine/core/Asset.h"
#include "inn/catalog/Capabilities.h"

namespace inn {

class FurnitureData;
class FurnitureSkinData;

// Skins of several furniture items, bought and equipped as one. Whether it is owned and in use
// follows from them.
class FurnitureSkinGroup : public engine::DataAsset,
                           public INameable,
                           public IPurchaseable,
                           public IDrawable,
                           public IReputationIncreaser,
                           public ICatalogable,
                           public IUnlockable,
                           public IUsable,
                           public IBundleable {
 public:
  // Follows its skins, once their zones are initialised.
  void Initialize();
  const std::vector<engine::Ref<FurnitureSkinData>>& GetSkins();
  // What the skins that aren't owned yet will add.
  double GetRemainingReputation();

  const inn::NameData& NameData() const override { return _nameData; }
  // Costs as much as the dearest skin.
  inn::PurchaseData PurchaseData() const override;
  const inn::DrawableData& DrawableData() const override { return _drawableData; }
  engine::Event<const inn::DrawableData&>& DrawableChanged() override { return _drawableChanged; }
  inn::ReputationData ReputationData() const override;
  inn::UnlockData& UnlockData() override;
  // Equips every skin.
  void SetUnlocked() override;
  inn::UseData& UseData() override;
  // Equips every skin, whatever the flags say.
  void SetUsing(bool isUsing, bool shouldNotify) override;
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }
  IapProduct* Bundle() const override;
  // For its skins; its own stays as authored.
  void SetBundle(IapProduct* product) override;

 private:
  ENGINE_DESCRIBED(FurnitureSkinGroup);
  const std::vector<engine::Ref<FurnitureSkinData>>& Skins() const {
    return const_cast<FurnitureSkinGroup*>(this)->GetSkins();
  }
  bool AreAllInUse();
  void Equip();
  void OnUseChanged(inn::UseData&);
  void OnUnlockChanged(inn::UnlockData&) { UnlockData(); }

  inn::NameData _nameData;
  inn::DrawableData _drawableData;
  engine::Event<const inn::DrawableData&> _drawableChanged;
  inn::UnlockData _unlockData;
  inn::UseData _useData;
  engine::Ref<engine::Object> _owner;
  engine::Ref<IapProduct> _bundle;
  std::vector<engine::Ref<FurnitureData>> _furnitures;
  std::vector<int> _skins;  // by item; the last one serves the rest
  std::vector<engine::Ref<FurnitureSkinData>> _runtimeSkins;
};

// Adds up what several items give.
class ReputationSum {
 public:
  void Add(const inn::ReputationData& part);
  const inn::ReputationData& Total() const { return _total; }

 private:
  inn::ReputationData _total;
};

// What an item made of others is: the highest reputation needed, the lowest status, and owned only
// with all of them.
struct PartsState {
  double reputationNeeded = 0;
  UnlockData::AvailableStatus status = UnlockData::AvailableStatus::Available;
  bool areAllUnlocked = true;

  void Add(const UnlockData& part);
};

}  // namespace inn
