#include "screens/purchase/PurchaseFurnitureConfirmationWarning.h"

#include "engine/core/SceneObject.h"
#include "framework/PopupNavigationController.h"
#include "framework/Tovra.h"
#include "inn/economy/GameSound.h"
#include "screens/PopUps.h"
#include "screens/catalogs/DrawableView.h"
#include "screens/purchase/PurchasableView.h"
#include "screens/purchase/PurchaseReport.h"
#include "toolkit/TweenUtilities.h"

namespace screens {

ENGINE_TYPE(PurchaseFurnitureConfirmationWarning) {
  using Warning = PurchaseFurnitureConfirmationWarning;
  type.Base<engine::Component>();
  type.Field("_screen", &Warning::_screen);
  type.Field("_drawable", &Warning::_drawable);
  type.Field("_purchasableView", &Warning::_purchasableView);
  type.Field("_confirmStateContainer", &Warning::_confirmStateContainer);
  type.Field("_purchasedStateContainer", &Warning::_purchasedStateContainer);
  type.Field("_bounce", &Warning::_bounce);
  type.Method("OnCloseClicked", &Warning::OnCloseClicked);
}

using Warning = PurchaseFurnitureConfirmationWarning;

void Warning::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(this, &Warning::OnConfirmationRequested);
  _purchasableView->Succeeded.Add(this, &Warning::OnPurchaseSucceeded);
  _purchasableView->Failed.Add(this, &Warning::OnPurchaseFailed);
}

void Warning::OnDestroy() {
  toolkit::EventBus::Instance().UnsubscribeListener(this, &Warning::OnConfirmationRequested);
}

void Warning::OnConfirmationRequested(toolkit::IEventPublisher*,
                                      const inn::ConfirmFurniturePurchase& request) {
  if (!request.Skin || _screen->IsActive()) return;
  _purchasedFurniture = dynamic_cast<inn::ICatalogable*>(request.Skin.Get());
  ShowPurchased(false);
  _drawable->SetDrawable(dynamic_cast<inn::IDrawable*>(request.Skin.Get()));
  _purchasableView->SetPurchasable(request.Skin);
  PopUps::Present("WarningBuySkinConfirmation");
}

void Warning::ShowPurchased(bool purchased) {
  if (_confirmStateContainer) _confirmStateContainer->SetActive(!purchased);
  if (_purchasedStateContainer) _purchasedStateContainer->SetActive(purchased);
}

void Warning::OnPurchaseSucceeded() {
  ShowPurchased(true);
  if (_bounce) _bounce->TweenAll();
  inn::PlaySfx("Level_Up_JGL");
  ReportPurchase("FurniturePurchased", _purchasedFurniture,
                 {"DailyBuyFurniture", "AchievementBuyFurniture"});
}

void Warning::OnPurchaseFailed() {
  if (auto* navigation = framework::Tovra::PopUp()) navigation->PopNavigationItem();
}

void Warning::OnCloseClicked() {
  PopUps::ClosePresented();
}

}  // namespace screens
