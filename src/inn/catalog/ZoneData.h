#pragma once

#include "inn/catalog/GameProduct.h"
#include "inn/catalog/IMiniGame.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "toolkit/core/EventBus.h"

namespace inn {

class FurnitureData;
class FurnitureSkinData;
class RecipeData;

// One area of the inn that the player unlocks and decorates.
class ZoneData : public GameProduct, public IUnlockable, public toolkit::IEventPublisher {
 public:
  engine::Event<> MiniGameAvailabilityChanged;
  engine::Event<ZoneData*> FurnitureUnlocked;

  // Once a run, by the inn's root.
  void Initialize();
  void OnSelected();

  // The plain price while the reputation is too low, then the first of the pair that applies.
  inn::PurchaseData PurchaseData() const override;
  inn::UnlockData& UnlockData() override { return _unlockData; }
  const inn::UnlockData& UnlockData() const { return _unlockData; }
  void SetUnlocked() override;
  // The player still has to earn or buy it.
  bool IsToBeUnlocked() const {
    return _unlockData.Status() == inn::UnlockData::AvailableStatus::Locked ||
           !_unlockData.IsUnlocked();
  }

  void AddMinigame(IMiniGame* miniGame);
  bool HasMinigamesReady() const;

  // Counted once, not before `Initialize`. Furniture in nested catalogs doesn't count.
  int GetAllSkinsCount();
  int GetUnlockedSkinsCount() const;
  bool IsCompleted();
  // The completion was announced.
  bool IsCompletionRegistered() const;
  void SetCompletionRegistered(bool registered);

  // The chance that a guest visits the zone, 0..1.
  float VisitsConversion() const;

  const PurchaseDataDual& DiscountPurchaseData() const { return _discountPurchaseData; }
  const PurchaseDataDual& NormalPurchaseData() const { return _normalPurchaseData; }
  IapProduct* IapPromo() const { return _iapPromo; }
  // That product is on offer, and with it the zone's discount.
  bool IsPromoted() const;
  ProductsCatalogData* FurnitureCatalog() const { return _furnitureCatalog; }
  // What stands in that catalog itself; nothing without one.
  std::vector<FurnitureData*> Furniture() const;
  // With what stands in the catalogs within.
  std::vector<FurnitureData*> AllFurniture() const;
  ProductsCatalogData* FoodServiceCatalog() const { return _foodServiceCatalog; }
  ProductsCatalogData* WorkersCatalog() const { return _workersCatalog; }
  RecipeData* FoodToUnlock() const { return _foodToUnlock; }
  const std::vector<engine::Ref<IMiniGame>>& MiniGames() const { return _minigames; }
  bool UnlockedFromBundle() const { return _unlockedFromBundle; }
  bool ShowDefaultFurnitureCatalog() const { return _showDefaultFurnitureCatalog; }
  const std::string& UnlockMessage() const { return _unlockMessage; }
  const std::string& LockedMessage() const { return _lockedMessage; }
  const std::string& OverrideUnlockedScreen() const { return _overrideUnlockedScreen; }
  bool ReceivesGuests() const { return _receivesGuests; }
  int TotalGuestsLimit() const { return _totalGuestsLimit; }
  int DropsToNotify() const { return _dropsToNotify; }
  int DropsLimit() const { return _dropsLimit; }

  // Where the arrows lead.
  engine::Ref<ZoneData> RightZone, LeftZone, DownwardsZone, UpwardsZone;

  // For developers.
  void UnlockAll();
  void TestConversion();
  void DebugUnlockedCount();

 private:
  ENGINE_DESCRIBED(ZoneData);
  void Complete() { _unlockData.Complete(Name()); }
  void OnSkinUnlocked(inn::UnlockData&) { FurnitureUnlocked.Invoke(this); }
  void OnMinigameAvailabilityChanged() { MiniGameAvailabilityChanged.Invoke(); }

  PurchaseDataDual _discountPurchaseData;
  PurchaseDataDual _normalPurchaseData;
  inn::UnlockData _unlockData;
  engine::Ref<IapProduct> _iapPromo;
  engine::Ref<ProductsCatalogData> _furnitureCatalog;
  engine::Ref<ProductsCatalogData> _foodServiceCatalog;
  engine::Ref<ProductsCatalogData> _workersCatalog;
  engine::Ref<RecipeData> _foodToUnlock;
  std::vector<engine::Ref<IMiniGame>> _minigames;
  bool _unlockedFromBundle = true;
  bool _showDefaultFurnitureCatalog = false;
  std::string _unlockMessage;
  std::string _lockedMessage;
  std::string _overrideUnlockedScreen;
  bool _receivesGuests = true;
  int _totalGuestsLimit = 30;
  int _dropsToNotify = 10;
  int _dropsLimit = 20;
  int _allSkinsCount = -1;
};

// Every zone; the place in the list is the zone's index everywhere.
class ZonesGroup : public engine::DataAsset, public IProductCatalogGroup {
 public:
  const std::vector<engine::Ref<ZoneData>>& Zones() const { return _zones; }
  // The furniture catalogs of the zones that have one.
  std::vector<ProductsCatalogData*> Catalogs() const override;

 private:
  ENGINE_DESCRIBED(ZonesGroup);
  std::vector<engine::Ref<ZoneData>> _zones;
};

}  // namespace inn
