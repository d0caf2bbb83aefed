#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace screens {

class ProductsCatalogView;

// A card that shows a product through its displayers, in a grid or on its own.
class ProductCatalogViewItem : public engine::Component {
 public:
  using Listener = std::function<void(ProductCatalogViewItem&)>;

  engine::BoundEvent<> Clicked;

  void SetGameProduct(inn::ICatalogable* product, Listener clicked = {});
  inn::ICatalogable* CurrentProduct() const { return _currentProduct; }
  void SetCurrentProduct(inn::ICatalogable* product) { _currentProduct = product; }
  template <class T>
  T* ProductAs() const {
    return dynamic_cast<T*>(_currentProduct.Get());
  }
  const std::vector<engine::Ref<ItemPropertyDisplayer>>& PropertyDisplayers() const {
    return _propertyDisplayers;
  }
  // The grid that it lies in, if any.
  ProductsCatalogView* Catalog() const { return _catalog; }
  void SetCatalog(ProductsCatalogView* catalog);

  void SetOutlineOn(bool on);
  void OnItemClicked();

  // Things that displayers look up by their type, such as the grid's scroll view.
  void InjectDependency(engine::Tracked* dependency);
  template <class T>
  T* GetDependency() const {
    for (engine::Tracked* each : _dependencies) {
      if (auto* found = dynamic_cast<T*>(each)) return found;
    }
    return nullptr;
  }

 private:
  ENGINE_DESCRIBED(ProductCatalogViewItem);

  Listener _itemClicked;
  std::vector<engine::Ref<ItemPropertyDisplayer>> _propertyDisplayers;
  engine::Ref<inn::ICatalogable> _currentProduct;
  engine::Ref<ProductsCatalogView> _catalog;
  engine::Ref<engine::SceneObject> _outline;
  bool _useUnlockState = false;  // refuses clicks while the reputation is too low
  std::vector<engine::Ref<engine::Tracked>> _dependencies;
};

}  // namespace screens
