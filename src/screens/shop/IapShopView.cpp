/*
 * Opens the shop when an OpenIAPShopRequested message comes over the event bus. IapShopRequester
 * publishes it with its category, and IapShopView, subscribed since OnCreate, brings up the screen
 * and then picks the tab.
 */
#include "screens/shop/IapShopView.h"

#include "inn/catalog/IapProduct.h"
#include "screens/PopUps.h"
#include "screens/catalogs/CatalogTabController.h"

namespace screens {

ENGINE_ENUM(inn::ShopCategory, Bundles, Boosters, Goods);

ENGINE_TYPE(IapShopView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_tabController, _screen);
}

ENGINE_TYPE(IapShopRequester) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_category, _targetProduct);
  ENGINE_METHODS(RequestOpenShop);
}

void IapShopView::OnCreate() {
  if (_screen) _screen->SetParent(Owner()->Parent(), engine::KeepPlace::Local);
  toolkit::EventBus::Instance().SubscribeListener(this, &IapShopView::OnShopRequested);
}

void IapShopView::OnShopRequested(toolkit::IEventPublisher*,
                                  const inn::OpenIAPShopRequested& request) {
  // A shop that is already open isn't pushed a second time; only its tab changes.
  if (!_screen->IsActive()) PopUps::Push("ShopScreen");
  // Goods has tab 1; Bundles and Boosters share tab 0.
  _tabController->SelectTab(request.Category == ShopCategory::Goods ? 1 : 0);
}

void IapShopRequester::RequestOpenShop() {
  toolkit::EventBus::Instance().PublishEvent(
      this, inn::OpenIAPShopRequested{.Category = _category, .TargetProduct = _targetProduct});
}

}  // namespace screens
