/*
 * Turns the references held by a catalog, or by a group of catalogs, into new lists of plain
 * pointers in the same order.
 */
#include "inn/catalog/ProductsCatalogData.h"

namespace inn {

ENGINE_TYPE(ProductsCatalogData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_catalogName, _shouldLocalize, _iconOn, _iconOff, _isForUI, _products, _catalogs);
}

ENGINE_TYPE(CatalogGroup) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_catalogs);
}

// The list owns none of the products, and later changes to the catalog don't reach it.
std::vector<ICatalogable*> ProductsCatalogData::Products() const {
  return {_products.begin(), _products.end()};
}

std::vector<ProductsCatalogData*> ProductsCatalogData::Catalogs() const {
  return {_catalogs.begin(), _catalogs.end()};
}

std::vector<ProductsCatalogData*> CatalogGroup::Catalogs() const {
  return {_catalogs.begin(), _catalogs.end()};
}

}  // namespace inn
