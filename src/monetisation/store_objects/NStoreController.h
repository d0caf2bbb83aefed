#pragma once

#include <memory>

#include "engine/core/SceneObject.h"
#include "monetisation/store_objects/NStoreItemBase.h"

namespace monetisation {

// How a store's screen was opened.
enum class storeOpenOption { fromSellItems, fromInventory };

class NItemStoreControllerBase;

// The screen of a store that offers a few of its products at a time, drawn by lot with a liking for
// cheap ones. They stay, also over a restart, until the restock is due; then new ones come when the
// screen opens. It keeps the places; showing them is for whoever derives from it.
class NStoreControllerBase : public engine::Component {
 public:
  using Place = std::shared_ptr<NStoreItemBase>;  // none: empty

  NStoreObject* Store() const { return store; }
  const std::vector<Place>& ItemsOnStore() const { return itemsOnStore; }
  std::vector<const ProductObject*> GetInventory() const { return store->GetAllProducts(); }
  bool IsStoreSoldOut() const;

  virtual std::string StorePref() const;
  void OnEnable() override;
  virtual int GetPrefsKey() const { return store->idStore; }
  virtual void SetUp();
  virtual void SetUpItemsFromPersistentData();
  virtual void SetUpNewItems();
  virtual std::vector<Place> ConfigureEconomyModifiers(const std::vector<Place>& storeItems,
                                                       bool refreshSerializedData);
  virtual void SaveReloadTime(const std::string& dateString);
  virtual bool CanReload() const;
  virtual void StartReloadTimer();
  // Restocks now.
  virtual void OnTimeUp();
  virtual std::vector<Place> GetNewItemsToShow();
  virtual std::vector<Place> GetRandomUniqueItems(
      const std::vector<framework::InventoryItemData*>& list);
  // Marks the place as sold. The purchase itself is `NStoreItemBase::OnBuy`.
  virtual Place OnBuyItem(Place item);
  virtual void OnInventoryItemSelect(framework::InventoryItemData*) {}
  virtual void OnItemSelect(NItemStoreControllerBase*, storeOpenOption) {}

 protected:
  ENGINE_DESCRIBED(NStoreControllerBase);
  // The date of the next restock; none when it's due or was never set.
  std::optional<engine::DateTime> ReloadTime() const;
  void ClearItems();

  engine::Ref<NStoreObject> store;
  engine::Ref<engine::SceneObject> itemTemplate;
  engine::Ref<engine::SceneObject> itemsHolder;
  std::vector<Place> itemsOnStore;

 private:
  std::string PlaceKey(int place) const;
  std::optional<NStoreItemSerializable> ReadPlace(int place) const;
  void WritePlace(const NStoreItemSerializable& record) const;
};

// Several screens may show one store, each with places of its own.
class NStoreController : public NStoreControllerBase {
 public:
  int GetPrefsKey() const override { return storeName; }

 private:
  ENGINE_DESCRIBED(NStoreController);
  int storeName = 0;
};

}  // namespace monetisation
