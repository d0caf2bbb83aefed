/*
 * Starts the preparation of the shop's products as soon as the singleton is set up; it finishes
 * later, so Products() can return catalogs not yet prepared.
 */
#pragma once

#include "inn/catalog/ProductsCatalogData.h"
#include "toolkit/core/StageSingleton.h"

namespace inn {

// Prepares what the shop sells.
class IapShopManager : public toolkit::StageSingleton<IapShopManager> {
 public:
  CatalogGroup* Products() const { return _products; }

 protected:
  void InitializeSingleton() override { StartRoutine(Prepare()); }

 private:
  ENGINE_DESCRIBED(IapShopManager);
  engine::Routine Prepare();
  engine::Ref<CatalogGroup> _products;
};

}  // namespace inn
