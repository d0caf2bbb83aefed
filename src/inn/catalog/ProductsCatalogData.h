#pragma once

#include "engine/core/Asset.h"
#include "inn/catalog/Capabilities.h"

namespace inn {

// One list of content, shown as one tab.
class ProductsCatalogData : public engine::DataAsset,
                            public ICatalogable,
                            public IProductCatalogGroup {
 public:
  const std::string& CatalogName() const { return _catalogName; }
  bool ShouldLocalize() const { return _shouldLocalize; }
  engine::Sprite* IconOn() const { return _iconOn; }
  engine::Sprite* IconOff() const { return _iconOff; }
  bool IsForUI() const { return _isForUI; }

  // A new list in the order of display; an empty reference is an empty element.
  std::vector<ICatalogable*> Products() const;
  // Those of one kind.
  template <class T>
  std::vector<T*> ProductsOf() const {
    std::vector<T*> found;
    for (const auto& product : _products) {
      if (T* match = dynamic_cast<T*>(product.Get())) found.push_back(match);
    }
    return found;
  }

  std::vector<ICatalogable*> SubCatalog() override { return Products(); }
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }
  std::vector<ProductsCatalogData*> Catalogs() const override;

 private:
  ENGINE_DESCRIBED(ProductsCatalogData);

  std::string _catalogName;
  bool _shouldLocalize = true;
  engine::Ref<engine::Sprite> _iconOn;
  engine::Ref<engine::Sprite> _iconOff;
  bool _isForUI = true;
  std::vector<engine::Ref<ICatalogable>> _products;
  std::vector<engine::Ref<ProductsCatalogData>> _catalogs;
  engine::Ref<engine::Object> _owner;
};

// Several of them, one tab each.
class CatalogGroup : public engine::DataAsset, public IProductCatalogGroup {
 public:
  std::vector<ProductsCatalogData*> Catalogs() const override;

 private:
  ENGINE_DESCRIBED(CatalogGroup);
  std::vector<engine::Ref<ProductsCatalogData>> _catalogs;
};

}  // namespace inn
