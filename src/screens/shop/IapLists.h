#pragma once

#include "engine/core/SceneObject.h"
#include "inn/catalog/IapProduct.h"

namespace inn {
class ProductsCatalogData;
}

// Where the shop's cards stand together.
namespace screens {

class IapProductView;

// Shows the first of its cards whose product is on offer.
class IapSelectorView : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override { Select(); }

 private:
  ENGINE_DESCRIBED(IapSelectorView);
  void Select();
  std::vector<engine::Ref<IapProductView>> _products;
};

// A product beside its better variant.
class IapPromoView : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(IapPromoView);
  bool _isInitialized = false;
  engine::Ref<inn::IapPromo> _promo;
  engine::Ref<IapProductView> _promoProductView, _normalProductView;
};

// The skin bundles on offer: those that end soonest first, then by the reputation they need.
class IapBundleLoaderView : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

  // Of the catalog, without its first two products, which have places of their own.
  static std::vector<inn::IapProduct*> BundlesOf(const inn::ProductsCatalogData* catalog);

 private:
  ENGINE_DESCRIBED(IapBundleLoaderView);
  IapProductView* TakeCard();

  engine::Ref<inn::ProductsCatalogData> _bundles;
  engine::Ref<engine::SceneObject> _bundlesParent;
  engine::Ref<engine::SceneObject> _cardTemplate;
  std::vector<engine::Ref<IapProductView>> _activeBundles, _inactiveBundles;
};

}  // namespace screens
