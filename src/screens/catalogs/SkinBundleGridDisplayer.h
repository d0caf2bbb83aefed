#pragma once

#include <vector>

#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace screens {

class ProductsCatalogView;

// The skins of a bundle, a grid for each zone.
class SkinBundleGridDisplayer : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  ENGINE_DESCRIBED(SkinBundleGridDisplayer);
  std::vector<engine::Ref<ProductsCatalogView>> _catalogs;
};

}  // namespace screens
