#pragma once

#include "monetisation/store_objects/GenericObject.h"

namespace framework {
class InventoryData;
}

namespace monetisation {

// An item of the inventory that the player can buy, and sell again.
class ProductObject final : public GenericObject {
 public:
  ProductObject() = default;
  // Free in each of the catalog's currencies.
  explicit ProductObject(const framework::Guid& item);
  ProductObject(int inventory, int item);

  const framework::Guid& ItemGUID() const;
  // None when there is no such item.
  framework::InventoryItemData* GetInventoryItem() const;
  std::string Name() const override;
  engine::Sprite* Picture() const override;
  int inventoryId() const;
  framework::InventoryData* inventoryType() const;
  int index() const override;

  // What the player gets back for one.
  int sellAmmount() const;
  void SetsellAmmount(double amount);
  const std::vector<double>& GetSalesPrices(engine::DateTime) const { return sellAmmounts; }
  int GetSalePrice(engine::DateTime) const { return sellAmmount(); }
  // False, with nothing changed, when the player has fewer.
  bool SellItem(int amount) const;
  void InitilizeCurrencies(const framework::VariableBase* currencyVar) override;

  int oldID = 0;  // names the item where there is no `itemGUID`
  mutable std::string itemGUID;
  bool defaultSellCurrency = true;
  std::vector<double> sellAmmounts{0};
  std::vector<NCurrency> sellCurrencies{NCurrency()};
  bool isRenewable = false;  // offered again to a player who has it
  std::string currname;      // in place of the item's name

 private:
  mutable framework::Guid _itemGUID;
};

}  // namespace monetisation
