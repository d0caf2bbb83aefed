#pragma once

#include "screens/badges/BadgeSource.h"
#include "screens/catalogs/CatalogTabNotifier.h"

namespace inn {
class CatalogGroup;
class IapProduct;
}  // namespace inn

// An offer of the shop that doesn't last has yet to be seen. It comes and goes by the clock, so
// these look again every few seconds.
namespace screens {

using ShopOffers = std::vector<engine::Ref<inn::IapProduct>>;

// On the home screen.
class ShopNotificationListener final : public BadgeSource {
 public:
  void CheckNotify();

  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(ShopNotificationListener);
  engine::Routine CheckLimitedProducts();

  engine::Ref<inn::CatalogGroup> _shopProducts;
  ShopOffers _limitedProducts;
};

// On a tab of the shop, while another one is open.
class ShopTabNotifier final : public CatalogTabNotifier {
 public:
  void CheckNotify();

  void Initialize(CatalogTabHeader* tab, int index) override;
  void OnTabDeselected() override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  engine::Routine UpdatePeriodically();

  ShopOffers _products;
};

}  // namespace screens
