#pragma once

#include "framework/inventory/InventoryItemData.h"
#include "monetisation/store_objects/NStoreObject.h"

namespace monetisation {

class NStoreControllerBase;

// What is kept of a place between two restocks.
struct NStoreItemSerializable {
  int itemId = 0;
  bool tierUnlocked = false;  // sold
  int prefId = 0;
};

// One place of a store's screen, with what is offered there.
class NStoreItemBase {
 public:
  NStoreItemBase(framework::InventoryItemData* inventoryItem, const GenericObject& object,
                 const NEconomyModifier* modifier, int index);
  // With the object's own modifier that applies now.
  explicit NStoreItemBase(const ProductObject& product);
  NStoreItemBase(framework::InventoryItemData* inventoryItem, const GenericObject& object,
                 int index);
  virtual ~NStoreItemBase() = default;

  const GenericObject& Item() const { return *item; }
  framework::InventoryItemData* InventoryItem() const { return inventoryItem; }
  int Index() const { return index; }
  const NStoreItemSerializable& SerializedData() const { return serialized; }
  bool IsSold() const { return serialized.tierUnlocked; }

  // With the place's modifier: the first amount, and all of them.
  float Cost() const;
  std::vector<double> Costs() const;

  virtual void SetSerializableData(const NStoreItemSerializable& record) { serialized = record; }
  // Buys from the screen's store; false when it's sold already, or as the store says.
  virtual bool OnBuy(NStoreControllerBase& StoreController, int quantity);
  // Gives one back. Nothing happens to what the player doesn't have.
  virtual void OnSell();

 private:
  const GenericObject* item;
  engine::Ref<framework::InventoryItemData> inventoryItem;
  int index = -1;
  const NEconomyModifier* modifier;
  NStoreItemSerializable serialized;
};

}  // namespace monetisation
