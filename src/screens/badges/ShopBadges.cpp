/*
 * Raises badges for limited offers that are available and still unseen. `Follow` picks those
 * offers out of a list of products and listens for claims; `StopFollowing` undoes this for the
 * same badge and list. The home badge holds its offers while it is enabled, the tab's badge from
 * `Initialize` until it is destroyed. Both also check on a timer, since a change of availability
 * isn't listened to.
 */
#include "screens/badges/ShopBadges.h"

#include <algorithm>

#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/CatalogTabHeader.h"

namespace screens {

using inn::IapProduct;

ENGINE_TYPE(ShopNotificationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_shopProducts);
}
ENGINE_TYPE(ShopTabNotifier) {
  type.Base<CatalogTabNotifier>();
}

namespace {

constexpr float kSecondsBetweenChecks = 3;

inn::FurnitureSkinBundle* BundleOf(const IapProduct& product) {
  return product.RewardableData().RewardData().SkinBundle();
}

// One of three reasons is enough: a cooldown between purchases, a temporal type, or a skin bundle
// in the reward. Other products are never followed, so they can't raise a badge.
bool IsLimited(const IapProduct& product) {
  return product.HasPurchaseCooldown() || product.TempType() != IapProduct::TemporalType::None ||
         BundleOf(product);
}

template <class Badge>
void Follow(Badge* badge, ShopOffers& offers, const std::vector<inn::ICatalogable*>& products) {
  for (inn::ICatalogable* each : products) {
    auto* product = dynamic_cast<IapProduct*>(each);
    if (!product || !IsLimited(*product)) continue;
    product->ProductClaimed.Add(badge, &Badge::CheckNotify);
    offers.emplace_back(product);
  }
}

template <class Badge>
void StopFollowing(Badge* badge, ShopOffers& offers) {
  // The list is the only record of the subscriptions, so it is cleared last.
  for (IapProduct* product : offers) product->ProductClaimed.Remove(badge, &Badge::CheckNotify);
  offers.clear();
}

// `staysNew`: the products that keep their badge after they were seen.
bool IsAnyNew(const ShopOffers& offers, bool (IapProduct::*staysNew)() const) {
  return std::ranges::any_of(offers, [staysNew](IapProduct* product) {
    inn::FurnitureSkinBundle* bundle = BundleOf(*product);
    // An offer that was seen still counts if `staysNew` holds for it, but not if its bundle is
    // locked. Without a bundle the last test passes.
    return product->IsAvailable() && ((product->*staysNew)() || !product->AlreadySeen()) &&
           (!bundle || bundle->UnlockData().Status() != inn::UnlockData::AvailableStatus::Locked);
  });
}

}  // namespace

// --- Home screen ---------------------------------------------------------------------------------

void ShopNotificationListener::OnEnable() {
  for (const inn::ProductsCatalogData* catalog : _shopProducts->Catalogs()) {
    Follow(this, _limitedProducts, catalog->Products());
  }
  StartRoutine(CheckLimitedProducts());
}

void ShopNotificationListener::OnDisable() {
  StopFollowing(this, _limitedProducts);
}

engine::Routine ShopNotificationListener::CheckLimitedProducts() {
  co_await engine::EndOfFrame();
  while (true) {
    CheckNotify();
    co_await engine::Seconds(kSecondsBetweenChecks);
  }
}

void ShopNotificationListener::CheckNotify() {
  Raise(IsAnyNew(_limitedProducts, &IapProduct::AlwaysNotifyHome));
}

// --- Tabs ----------------------------------------------------------------------------------------

void ShopTabNotifier::Initialize(CatalogTabHeader* tab, int index) {
  CatalogTabNotifier::Initialize(tab, index);
  // Without this, a second call would keep the offers of the earlier index and subscribe twice to
  // those found in both.
  StopFollowing(this, _products);
  Follow(this, _products, tab->TabsController()->GetTabProducts(index));
}

void ShopTabNotifier::OnEnable() {
  StartRoutine(UpdatePeriodically());
}

void ShopTabNotifier::OnDestroy() {
  // `OnEnable` restarts only the timer and doesn't gather the offers again, so they have to
  // outlast a disable and are let go here.
  StopFollowing(this, _products);
}

engine::Routine ShopTabNotifier::UpdatePeriodically() {
  co_await engine::EndOfFrame();
  while (true) {
    CheckNotify();
    co_await engine::Seconds(kSecondsBetweenChecks);
  }
}

void ShopTabNotifier::OnTabDeselected() {
  CatalogTabNotifier::OnTabDeselected();
  CheckNotify();
}

void ShopTabNotifier::CheckNotify() {
  // A selected tab shows no badge, even for an offer that `AlwaysNotifyTab` keeps new.
  _shouldNotify = !_isSelected && IsAnyNew(_products, &IapProduct::AlwaysNotifyTab);
  Notify();
}

}  // namespace screens
