/*
 * Waits for the end of the frame, prepares each product with its catalog, and then claims products
 * whose furniture bundle the player already completed by other means.
 */
#include "inn/economy/IapShopManager.h"

#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"

namespace inn {

ENGINE_TYPE(IapShopManager) {
  IapShopManager::Describe(type);
  ENGINE_FIELDS(_products);
}

engine::Routine IapShopManager::Prepare() {
  co_await engine::EndOfFrame();
  if (!_products) co_return;
  std::vector<IapProduct*> all;
  for (ProductsCatalogData* catalog : _products->Catalogs()) {
    for (IapProduct* product : catalog->ProductsOf<IapProduct>()) {
      product->PreInitialize(catalog);
      all.push_back(product);
    }
  }
  // A bundle that was completed before this version of the game sold it.
  for (IapProduct* product : all) {
    // A second pass, so that no claim runs while some products are still without their catalog.
    FurnitureSkinBundle* bundle = product->RewardableData().RewardData().SkinBundle();
    if (bundle && bundle->IsPurchased() && !product->IsCompletionPaid() && product->IsAvailable()) {
      product->Claim(0, 0);
    }
  }
}

}  // namespace inn
