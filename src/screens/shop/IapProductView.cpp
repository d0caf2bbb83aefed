/*
 * Fills a shop card from one product and sells it. SetProduct puts in the looks, wires the button
 * that fits the currency and ends in RefreshProduct, which redraws the property displayers, reads
 * availability and listens to the product afresh. Paying by click, by purchase button or by ad
 * leads to Complete, which claims the product and then reports the purchase. An ad that ends after
 * the card has moved on claims its product directly instead.
 */
#include "screens/shop/IapProductView.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "screens/purchase/ButtonPurchase.h"

namespace screens {

using inn::CurrencyType;

ENGINE_TYPE(IapProductView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(PurchaseCompleted, ProductAvailable, ProductUnavailable, AvailabilityChanged,
                ProductAlreadyPurchased, ProductUnavailableFromBeginning, _consumeNotification,
                _loadOnAwake, _refreshOnEnable, _product, _canvasGroup, _productIcon, _background,
                _containerBackground, _propertyDisplayers, _iapButton, _purchaseButton, _adButton,
                _disabledContainers);
  ENGINE_METHODS(OnProductClicked, CheckAvailability, RefreshProduct);
}

namespace {

// A product whose skins are still to be discovered keeps its news.
bool CountsAsSeen(const inn::IapProduct& product) {
  inn::FurnitureSkinBundle* bundle = product.RewardableData().RewardData().SkinBundle();
  // Without a skin bundle there is nothing to discover, so the product counts at once; with one,
  // only the Locked status holds it back.
  return !bundle || bundle->UnlockData().Status() != inn::UnlockData::AvailableStatus::Locked;
}

engine::SceneObject* ObjectOf(const inn::IAdButton* button) {
  // The cast goes across from the interface to the component that carries the owner. A null
  // button, or one that is no component, gives null and the caller skips it.
  const auto* component = dynamic_cast<const engine::Component*>(button);
  return component ? component->Owner() : nullptr;
}

}  // namespace

void IapProductView::OnCreate() {
  if (_loadOnAwake) SetProduct(_product);
}

void IapProductView::OnEnable() {
  // The listeners that RefreshProduct adds are bound to the card being enabled, so they are added
  // again here, and the card catches up with what changed meanwhile.
  if (_refreshOnEnable && _product) RefreshProduct();
}

void IapProductView::SetProduct(inn::IapProduct* product) {
  if (!product) return;
  // Ends before _product changes, so that the former product no longer updates this card.
  EndListening();
  _product = product;
  // Marked before RefreshProduct, whose UpdateBadge then already reads the new state.
  if (_consumeNotification && CountsAsSeen(*product)) product->SetAlreadySeen(true);
  if (!product->IsAvailable()) ProductUnavailableFromBeginning.Invoke();
  ShowLooks();
  SetButtons();
  RefreshProduct();
}

void IapProductView::ShowLooks() {
  if (_productIcon) _productIcon->sprite = _product->ProductIcon();
  if (_background) _background->color = _product->BackgroundColor();
  if (_containerBackground) _containerBackground->sprite = _product->BannerBackground();
}

// Shows the one button that fits the currency: AdTicket, for instance, turns the ad button on and
// the other two off. A currency outside these groups turns all three off.
void IapProductView::SetButtons() {
  const inn::PurchaseData price = _product->PurchaseData();
  CurrencyType currency = price.CurrencyType();
  bool isPaidHere = currency == CurrencyType::SoftCurrency ||
                    currency == CurrencyType::HardCurrency || currency == CurrencyType::Free;
  bool isPaidByAd = currency == CurrencyType::AdTicket;
  engine::Ref<IapProductView> self = this;

  if (engine::SceneObject* adButton = ObjectOf(_adButton)) adButton->SetActive(isPaidByAd);
  if (_iapButton) _iapButton->SetActive(currency == CurrencyType::IAP);
  if (_purchaseButton) _purchaseButton->Owner()->SetActive(isPaidHere);
  if (isPaidHere && _purchaseButton) {
    // Reads the card's product when asked, not the one that was there when the button was set.
    _purchaseButton->SetCondition([self] { return self && self->_product->IsAvailable(); });
    _purchaseButton->SetButton(price, ButtonPurchase::PurchaseMode::Confirm,
                               [self](CurrencyType) {
                                 if (self) self->Complete();
                               },
                               {});
  }
  if (isPaidByAd && _adButton) {
    // Paid also when the card is gone by then.
    _adButton->Initialize({.adCompleted =
                               [self, product = _product](bool completed) {
                                 if (!completed) return;
                                 // Complete claims whatever the card shows now, so it is used only
                                 // while that is still the product the ad was watched for.
                                 // Otherwise that product is claimed from here, and
                                 // PurchaseCompleted isn't raised.
                                 if (self && self->_product == product) return self->Complete();
                                 if (product) product->Claim(0, 0);
                               }},
                          _product->AdType(), inn::AdCategory::Rewarded);
  }
}

void IapProductView::RefreshProduct() {
  if (!_product) return;
  for (ItemPropertyDisplayer* displayer : _propertyDisplayers) {
    if (displayer) displayer->DisplayProperty(_product);
  }
  CheckAvailability();
  // Without this, each refresh would add the same two listeners once more.
  EndListening();
  _product->SeenStatusChanged.Add(WhileEnabled(this), &IapProductView::UpdateBadge);
  _product->ProductClaimed.Add(WhileEnabled(this), &IapProductView::CheckAvailability);
  UpdateBadge();
}

void IapProductView::CheckAvailability() {
  if (!_product) return;
  bool available = _product->IsAvailable();
  if (_canvasGroup) _canvasGroup->interactable = available;
  if (_adButton) _adButton->SetInteractable(available);
  for (engine::SceneObject* container : _disabledContainers) {
    // These are the reverse of the card: they show while the product can't be had.
    if (container) container->SetActive(!available);
  }
  if (_product->CooldownSeconds() > 0) {
    (available ? ProductAvailable : ProductUnavailable).Invoke();
  }
  AvailabilityChanged.Invoke(available);
  ProductAlreadyPurchased.Invoke(_product->IsPurchased());
}

void IapProductView::UpdateBadge() {
  _shouldNotify = !_product->AlreadySeen();
  NotificationStateChanged.Invoke(_shouldNotify);
}

void IapProductView::OnProductClicked() {
  // Only products with the IAP currency are taken by this click; the purchase and ad buttons reach
  // Complete through the callbacks given in SetButtons.
  if (!_product || _product->PurchaseData().CurrencyType() != CurrencyType::IAP) return;
  if (_product->IsAvailable()) Complete();
}

void IapProductView::Complete() {
  // The claim may give this card another product.
  engine::Ref<inn::IapProduct> product = _product;
  const engine::SceneObject* place = _productIcon ? _productIcon->Owner() : Owner();
  product->Claim(place->Position().x, place->Position().y);
  // Listeners get the product that was claimed, even if the card holds another by now;
  // CheckAvailability then looks at the one it holds.
  PurchaseCompleted.Invoke(product);
  CheckAvailability();
}

}  // namespace screens
