/*
 * Decides which shop cards are shown, and in which order. `IapSelectorView` shows a single card
 * and chooses again after each claim, `IapPromoView` fills its pair of cards once, and
 * `IapBundleLoaderView` builds a sorted list on each enable. That list reuses its cards:
 * `OnDisable` moves them from the active to the inactive ones, and `TakeCard` fetches them back
 * before it creates new ones.
 */
#include "screens/shop/IapLists.h"

#include <algorithm>

#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "screens/shop/IapProductView.h"

namespace screens {

using inn::IapProduct;

ENGINE_TYPE(IapSelectorView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_products);
}

ENGINE_TYPE(IapPromoView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_promo, _promoProductView, _normalProductView);
}

ENGINE_TYPE(IapBundleLoaderView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_bundles, _bundlesParent, _cardTemplate);
}

void IapSelectorView::OnStart() {
  for (IapProductView* card : _products) {
    if (card->Product()) card->Product()->ProductClaimed.Add(this, &IapSelectorView::Select);
  }
  Select();
}

void IapSelectorView::Select() {
  for (IapProductView* card : _products) card->Owner()->SetActive(false);
  // The order of the list is the priority. When no product is available, every card stays hidden.
  auto shown = std::ranges::find_if(_products, [](const auto& card) {
    return card->Product() && card->Product()->IsAvailable();
  });
  if (shown != _products.end()) (*shown)->Owner()->SetActive(true);
}

void IapPromoView::OnEnable() {
  // `exchange` returns the old value, so the products are set on the first enable only.
  if (std::exchange(_isInitialized, true)) return;
  _promoProductView->SetProduct(_promo->PromoProduct());
  _normalProductView->SetProduct(_promo->NormalProduct());
}

std::vector<IapProduct*> IapBundleLoaderView::BundlesOf(const inn::ProductsCatalogData* catalog) {
  constexpr size_t kFirst = 2;
  auto products = catalog->ProductsOf<IapProduct>();
  // The count is capped by the size, so a short catalog is no trouble: five products leave three,
  // and one leaves none.
  products.erase(products.begin(),
                 products.begin() + static_cast<std::ptrdiff_t>(std::min(kFirst, products.size())));
  return products;
}

void IapBundleLoaderView::OnEnable() {
  struct Offer {
    IapProduct* product;
    bool stays;
    double order;  // seconds left, or the reputation needed
  };
  std::vector<Offer> offers;
  for (IapProduct* product : BundlesOf(_bundles)) {
    if (!product->IsAvailable()) continue;
    bool stays = product->TempType() == IapProduct::TemporalType::None;
    inn::FurnitureSkinBundle* bundle = product->RewardableData().RewardData().SkinBundle();
    offers.push_back({product, stays,
                      stays ? bundle->UnlockData().ReputationNeeded()
                            : product->GetTimedProductRemainingTime().TotalSeconds()});
  }
  // False sorts before true, so offers with an end come first, and within each group the smaller
  // number leads. Offers with 7200 and 3600 seconds left and lasting ones that need 50 and 20
  // reputation come out as 3600, 7200, 20, 50. Equal ones keep the catalog's order.
  std::ranges::stable_sort(offers, {},
                           [](const Offer& offer) { return std::pair(offer.stays, offer.order); });
  for (const Offer& offer : offers) {
    IapProductView* card = TakeCard();
    // A reused card may stand anywhere under the parent; moving each to the end in turn gives the
    // sorted order.
    card->Owner()->MoveLast();
    _activeBundles.push_back(card);
    card->SetProduct(offer.product);
  }
}

IapProductView* IapBundleLoaderView::TakeCard() {
  if (_inactiveBundles.empty()) {
    return engine::Instantiate(_cardTemplate, _bundlesParent)->Get<IapProductView>();
  }
  IapProductView* card = _inactiveBundles.back();
  _inactiveBundles.pop_back();
  card->Owner()->SetActive(true);
  return card;
}

void IapBundleLoaderView::OnDisable() {
  for (IapProductView* card : _activeBundles) {
    // A card that no longer exists is dropped instead of being kept for reuse.
    if (!card) continue;
    _inactiveBundles.push_back(card);
    card->Owner()->SetActive(false);
  }
  // The next enable fills this list from the start, so no card may remain in both lists.
  _activeBundles.clear();
}

}  // namespace screens
