/*
 * Turns events on the bus into pop-ups: the package of a bundle, the details of a skin and the
 * news of an unlocked bundle. Each component subscribes in `OnStart`, and its handler presents the
 * screen. Only `FurnitureBundleView` keeps state, the modal that it presented last, so that a
 * request for the shop can close it.
 */
#include "screens/shop/BundleViews.h"

#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/shop/IapProductView.h"
#include "toolkit/records/PlayerSessionInfo.h"

namespace screens {

using framework::ModalWithClosePopup;
using toolkit::EventBus;

ENGINE_TYPE(FurnitureBundleView) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(FurnitureMoreInfoView) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(BundleUnlockedView) {
  type.Base<engine::Component>();
}

void FurnitureBundleView::OnStart() {
  // The handler's parameter type decides which event a subscription is for.
  EventBus::Instance().SubscribeListener(this, &FurnitureBundleView::OnBundleRequested);
  EventBus::Instance().SubscribeListener(this, &FurnitureBundleView::OnShopRequested);
}

void FurnitureBundleView::OnBundleRequested(toolkit::IEventPublisher*,
                                            const inn::OpenFurnitureBundleTriggered& request) {
  inn::IapProduct* product = request.Product;
  // A request without a product opens nothing and forgets the earlier modal. The return below
  // therefore also guarantees that `product` is set when its name is sent.
  _currentModal = product ? PopUps::Present("SkinBundleCatalog") : nullptr;
  if (!_currentModal) return;
  // A screen without a card on the same object still counts as opened, and the event is still
  // sent.
  if (auto* card = _currentModal->Get<IapProductView>()) card->SetProduct(product);
  online::TNAnalyticsAdapter::SendEvent(
      "ShopSkinBundleOpened", {{"ProductId", product->Name()},
                               {"TemporalType", engine::EnumName(product->TempType())},
                               {"UserDay", toolkit::PlayerSessionInfo::CurrentDay()},
                               {"UserSession", toolkit::PlayerSessionInfo::CurrentSession()}});
}

void FurnitureBundleView::OnShopRequested(toolkit::IEventPublisher*,
                                          const inn::OpenIAPShopRequested&) {
  auto* navigation = framework::Tovra::PopUp();
  if (!_currentModal || !navigation) return;
  // The modal is remembered even after it has been closed, so the navigation is asked by name
  // whether it is on top. When another pop-up covers it, it stays open.
  if (navigation->GetPopupIfIsOnTop(_currentModal->Owner()->Name())) _currentModal->Dismiss();
}

void FurnitureMoreInfoView::OnStart() {
  EventBus::Instance().SubscribeListener(this, &FurnitureMoreInfoView::OnInfoRequested);
}

void FurnitureMoreInfoView::OnInfoRequested(toolkit::IEventPublisher*,
                                            const inn::FurnitureMoreInfoTriggered& request) {
  // The skin travels with the event, so this view has nothing to remember.
  PopUps::PresentProduct("FurnitureInfoScreen", request.Skin);
}

void BundleUnlockedView::OnStart() {
  EventBus::Instance().SubscribeListener(this, &BundleUnlockedView::OnBundleUnlocked);
}

void BundleUnlockedView::OnBundleUnlocked(toolkit::IEventPublisher*,
                                          const inn::BundleUnlocked& news) {
  PopUps::PresentProduct("WarningBundleUnlocked", news.Bundle);
}

}  // namespace screens
