#pragma once

#include "engine/core/SceneObject.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

class CatalogTabController;

// Opens the shop on the tab that was asked for.
class IapShopView : public engine::Component {
 public:
  using ShopCategory = inn::ShopCategory;

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(IapShopView);
  void OnShopRequested(toolkit::IEventPublisher*, const inn::OpenIAPShopRequested& request);

  engine::Ref<CatalogTabController> _tabController;
  engine::Ref<engine::SceneObject> _screen;
};

// Bind a button to `RequestOpenShop`.
class IapShopRequester : public engine::Component, public toolkit::IEventPublisher {
 public:
  void RequestOpenShop();

 private:
  ENGINE_DESCRIBED(IapShopRequester);
  inn::ShopCategory _category = inn::ShopCategory::Goods;
  engine::Ref<inn::IapProduct> _targetProduct;
};

}  // namespace screens
