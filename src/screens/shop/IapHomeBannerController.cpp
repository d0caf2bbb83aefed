/*
 * Chooses one product for the banner on the home screen and keeps the choice current. The first
 * enable hides the banner and waits in `Begin` for the tutorial and the inn; later enables go
 * straight to `Follow`. That one subscribes to changes of zone, unlock state and claims, each of
 * which leads back to `Select`. A click opens either the shop or a pop-up, depending on the
 * product that `Select` stored.
 */
#include "screens/shop/IapHomeBannerController.h"

#include <algorithm>

#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "inn/catalog/ZoneData.h"
#include "inn/messages/ViewMessages.h"
#include "screens/shop/IapProductView.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using inn::HotelController;
using Status = inn::UnlockData::AvailableStatus;

ENGINE_TYPE(IapHomeBannerController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_iapBanner, _products, _bannerContainer);
  ENGINE_METHODS(OnBannerClicked, Select);
}

void IapHomeBannerController::OnEnable() {
  if (_isInitialized) {
    Follow();
  } else {
    _bannerContainer->SetActive(false);
    StartRoutine(Begin());
  }
}

engine::Routine IapHomeBannerController::Begin() {
  while (!BWTutorialControllerBase::IsTutorialFinished("Main")) co_await engine::NextFrame();
  while (!HotelController::IsInstanceAvailable()) co_await engine::NextFrame();
  // From here on an enable no longer waits but subscribes at once.
  _isInitialized = true;
  Follow();
}

// The subscriptions end when the component is disabled, so they are made again on each enable. The
// closing `Select` catches up with what changed in between.
void IapHomeBannerController::Follow() {
  HotelController::Instance()->CurrentZoneChanged.Add(WhileEnabled(this),
                                                      &IapHomeBannerController::Select);
  for (inn::IapProduct* product : _products) {
    product->UnlockData().UnlockStateChanged.Add(WhileEnabled(this),
                                                 &IapHomeBannerController::OnUnlockChanged);
    product->ProductClaimed.Add(WhileEnabled(this), &IapHomeBannerController::Select);
  }
  Select();
}

void IapHomeBannerController::OnUnlockChanged(inn::UnlockData&) {
  engine::Log::Info("Expire product");
  Select();
}

inn::IapProduct* IapHomeBannerController::Choose() const {
  const inn::ZoneData* zone = HotelController::Instance()->CurrentZone();
  inn::IapProduct* pack = zone ? zone->IapPromo() : nullptr;
  // The zone's package wins only if the zone isn't locked and the package is neither bought nor
  // unavailable.
  if (pack && zone->UnlockData().Status() != Status::Locked && !pack->AlreadyPurchased() &&
      pack->IsAvailable()) {
    return pack;
  }
  // The main product needs only to be available; the others must also be unlocked and not yet
  // bought. It is examined once more in the search below, where it fails on the same availability.
  if (_products.front()->IsAvailable()) return _products.front();
  auto other = std::ranges::find_if(_products, [](const auto& product) {
    return !product->AlreadyPurchased() && product->UnlockData().Status() != Status::Locked &&
           product->IsAvailable();
  });
  return other == _products.end() ? nullptr : other->Get();
}

void IapHomeBannerController::Select() {
  _currentProduct = Choose();
  // Without a product the whole banner disappears.
  _bannerContainer->SetActive(_currentProduct);
  // The card is set up again only for a different product, as `Select` runs on many events that
  // change nothing.
  if (_currentProduct && _iapBanner->Product() != _currentProduct.Get()) {
    _iapBanner->SetProduct(_currentProduct);
  }
}

void IapHomeBannerController::OnBannerClicked() {
  if (!_currentProduct) return;
  // The main product is sold in the shop itself, which opens at the bundles with this product as
  // target.
  if (_currentProduct == _products.front()) {
    toolkit::EventBus::Instance().PublishEvent(
        this, inn::OpenIAPShopRequested{.Category = inn::ShopCategory::Bundles,
                                        .TargetProduct = _currentProduct});
    return;
  }
  auto* navigation = framework::Tovra::PopUp();
  // While a pop-up from an earlier click is still held, another click does nothing.
  if (_currentPopup || !navigation) return;
  _currentPopup = navigation->GetPopup<ModalPopUpWithEvents>("WarningIapZonePack");
  if (!_currentPopup) return;
  // Closing is wired to `Dismiss` before the pop-up is presented, and the card inside gets its
  // product afterwards.
  _currentPopup->SetonClose({_currentPopup.Get(), &framework::NavigationItem::Dismiss});
  navigation->PresentNavigationItem(_currentPopup);
  if (auto* card = _currentPopup->GetInChildren<IapProductView>()) {
    card->SetProduct(_currentProduct);
  }
}

}  // namespace screens
