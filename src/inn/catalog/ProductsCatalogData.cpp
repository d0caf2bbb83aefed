#include "inn/catalog/ProductsCatalogData.h"

namespace inn {

ENGINE_TYPE(ProductsCatalogData) {
  type.Base<engine::DataAsset>();
  type.Field("_catalogName", &ProductsCatalogData::_catalogName);
  type.Field("_shouldLocalize", &ProductsCatalogData::_shouldLocalize);
  type.Field("_iconOn", &ProductsCatalogData::_iconOn);
  type.Field("_iconOff", &ProductsCatalogData::_iconOff);
  type.Field("_isForUI", &ProductsCatalogData::_isForUI);
  type.Field("_products", &ProductsCatalogData::_products);
  type.Field("_catalogs", &ProductsCatalogData::_catalogs);
}

ENGINE_TYPE(CatalogGroup) {
  type.Base<engine::DataAsset>();
  type.Field("_catalogs", &CatalogGroup::_catalogs);
}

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
