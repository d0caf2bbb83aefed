/*
 * Ties an offered object to the modifier and index it is sold under, and prices, buys or gives it
 * back. The modifier is chosen at construction and stays, so the price doesn't follow later
 * changes of time. Object and modifier are held by plain pointers and must outlive the place.
 */
#include "monetisation/store_objects/NStoreItemBase.h"

#include "engine/platform/Log.h"
#include "framework/time/NTimeManager.h"
#include "monetisation/store_objects/NStoreController.h"

namespace monetisation {

using framework::InventoryItemData;
using framework::NTimeManager;

ENGINE_TYPE(NStoreItemSerializable) {
  ENGINE_FIELDS(itemId, tierUnlocked, prefId);
}

NStoreItemBase::NStoreItemBase(InventoryItemData* inventoryItem, const GenericObject& object,
                               const NEconomyModifier* modifier, int index)
    : item(&object), inventoryItem(inventoryItem), index(index), modifier(modifier) {
  engine::Log::Info("{}", index);
}

NStoreItemBase::NStoreItemBase(const ProductObject& product)
    : NStoreItemBase(product.GetInventoryItem(), product, product.index()) {}

NStoreItemBase::NStoreItemBase(InventoryItemData* inventoryItem, const GenericObject& object,
                               int index)
    : NStoreItemBase(inventoryItem, object, object.GetModifier(NTimeManager::CurrentTime()),
                     index) {}

// The result can have decimals: 15 at a multiplier of 0.5 costs 7.5 here, while Costs gives 7.
float NStoreItemBase::Cost() const {
  int cost = item->costAmmount();
  return modifier ? modifier->PriceOf(cost) : static_cast<float>(cost);
}

std::vector<double> NStoreItemBase::Costs() const {
  if (!modifier) return item->costAmmounts;
  if (!modifier->CostAdditive()) return modifier->GetPrices(item->costAmmounts);
  std::vector<double> costs = item->costAmmounts;
  // Additive changes are summed here because GetPrices would cut the decimals: 10.5 plus 2 stays
  // 12.5.
  for (double& cost : costs) cost += static_cast<double>(modifier->CostAdditiveAmount());
  return costs;
}

bool NStoreItemBase::OnBuy(NStoreControllerBase& StoreController, int quantity) {
  if (IsSold() || !StoreController.Store()) return false;
  // The object's type decides whether the index is passed on as a product's or a service's. A
  // successful purchase doesn't mark the place as sold; OnBuyItem of the screen does that.
  return dynamic_cast<const ProductObject*>(item)
             ? StoreController.Store()->buyProduct(index, quantity)
             : StoreController.Store()->buyService(index, quantity);
}

void NStoreItemBase::OnSell() {
  // Services are ignored, since the cast gives null for them.
  if (auto* product = dynamic_cast<const ProductObject*>(item)) product->SellItem(1);
}

}  // namespace monetisation
