#pragma once

#include "monetisation/store_objects/TradingObject.h"

namespace monetisation {

// The rules of one thing that a store sells.
struct ModifiersContainer {
  std::vector<NEconomyModifier> modifiers;
};

// One container for each id of the store's list, in the same order.
struct ModifiersList {
  std::vector<ModifiersContainer> arrayModifiers;
};

// One store: what it sells of the trading catalog, by ids, and its rules over the prices. A rule
// about one thing comes before one about the whole store, and that before the thing's own; of
// several that apply the last counts.
class NStoreObject : public engine::DataAsset {
 public:
  // In the store's order, without ids that the catalog lacks.
  const std::vector<const ProductObject*>& GetAllProducts() const;
  std::vector<const ServiceObject*> GetAllServices() const;
  std::vector<framework::InventoryItemData*> GetAllInventoryItems() const;
  std::vector<const ProductObject*> GetUnlockedProducts() const;
  // Those that the player doesn't have yet and that no rule withholds.
  std::vector<const ProductObject*> GetAvailableProducts(engine::DateTime date) const;
  std::vector<const ServiceObject*> GetAvailableServices(engine::DateTime date) const;

  // In the whole catalog.
  const ProductObject* GetProduct(int index) const;
  const ServiceObject* GetService(int index) const;
  const ProductObject* GetProductByName(std::string_view name) const;
  const ServiceObject* GetServiceByName(std::string_view name) const;
  int GetIndexOfProduct(const ProductObject& product) const { return product.index(); }
  int GetIndexOfService(const ServiceObject& service) const { return service.index(); }
  const ProductObject* GetProductByInventoryID(int type, int id, int& index) const;
  const ProductObject* GetProductByGUID(const framework::Guid& item, int& index) const;
  const ProductObject* GetProductByGUID(std::string_view item, int& index) const;
  const ProductObject* GetProductBySMGUID(const framework::Guid& variable) const;
  const ProductObject* GetProductByInventoryItem(const framework::InventoryItemData& item) const;
  framework::InventoryItemData* GetInventoryItem(int index) const;
  // The id of the item's inventory, or -1.
  int GetInventoryType(int index) const;

  std::string StorePref() const;
  int GetPrefsKey() const { return idStore; }
  int RestockTimeInSeconds() const { return restockTimeInSeconds; }

  // The place in the store's own list, or -1.
  int GetInternalIndex(const GenericObject& object) const;
  const ModifiersList& GetVaultOfModifiers(const GenericObject& object) const;
  int EvaluateModifiers(const GenericObject& object, engine::DateTime date) const;
  int Evaluate(int index, engine::DateTime date, bool isItem) const;
  int EvaluateStoreModifier(engine::DateTime date) const {
    return LastApplying(storeModifier, date);
  }
  const NEconomyModifier* GetModifier(const GenericObject& object, engine::DateTime date) const;
  const NEconomyModifier* GetModifier(int index, engine::DateTime date, bool isItem) const;

  // One amount for each currency. Empty for an unknown id.
  std::vector<double> GetPrice(const GenericObject& object, engine::DateTime date) const;
  std::vector<double> getPrice(int index, engine::DateTime date, bool isItem) const;
  bool IsAvailable(const GenericObject& object, engine::DateTime date) const;
  bool IsAvailable(int index, engine::DateTime date, bool isItem) const;

  // Purchases at the game clock's time. They don't ask for availability. False, with nothing taken,
  // when the player lacks money or room for it, or when it can't be delivered.
  bool TryBuy(const GenericObject& object, int quantity);
  bool buyProduct(const ProductObject& product, int quantity);
  bool buyProduct(int index, int quantity);
  bool buyService(const ServiceObject& service, int quantity);
  bool buyService(int index, int quantity);

  int idStore = 0;
  std::string storeName = "NewStore";
  std::vector<NEconomyModifier> storeModifier;
  // For the screen that shows a few of them at a time.
  int minNumberOfCheapItems = 1;
  int numberOfShowedItems = 3;
  int restockTimeInSeconds = 5;
  std::vector<int> itemIds, servicesIds;
  ModifiersList modifiers, servicesModifiers;

 private:
  // The rule of this store that applies, or none.
  const NEconomyModifier* StoreRule(const GenericObject& object, engine::DateTime date) const;
  bool IsOffered(const GenericObject& object, engine::DateTime date) const;
  // What a quantity costs; none when the player can't pay it.
  std::optional<std::vector<double>> BalancesAfter(const GenericObject& object,
                                                   std::vector<double>& price, int quantity) const;

  mutable std::vector<const ProductObject*> items;
};

}  // namespace monetisation
