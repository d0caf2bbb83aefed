/*
 * Carries a purchase from request to delivery: a request fills the view and presents the pop-up,
 * the PurchasableView reports success, and the subclass delivers. The product isn't stored here
 * but read back from the view, so the view must keep it until Deliver has been called.
 */
#include "screens/purchase/PurchaseConfirmationWarning.h"

#include "engine/core/SceneObject.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/RecipeData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/purchase/PurchasableView.h"
#include "screens/purchase/PurchaseReport.h"

namespace screens {

ENGINE_TYPE(PurchaseConfirmationWarning) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _view, _purchasable);
}
ENGINE_TYPE(PurchaseFoodServiceConfirmationWarning) {
  type.Base<PurchaseConfirmationWarning>();
}
ENGINE_TYPE(PurchaseWorkerConfirmationWarning) {
  type.Base<PurchaseConfirmationWarning>();
}

void PurchaseConfirmationWarning::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  _purchasable->Succeeded.Add(this, &PurchaseConfirmationWarning::OnPurchaseSucceeded);
}

void PurchaseConfirmationWarning::Ask(inn::ICatalogable* product, const char* popUp) {
  // Null comes from a request whose product had another type. While the screen is active a new
  // request is dropped, not queued, so the product can't change between the question and the
  // payment.
  if (!product || _screen->IsActive()) return;
  // Filled before it is presented, so the pop-up doesn't open with the previous product.
  _view->SetGameProduct(product);
  PopUps::Present(popUp);
}

void PurchaseConfirmationWarning::OnPurchaseSucceeded() {
  PopUps::Close(_screen);
  Deliver(_view->CurrentProduct());
}

void PurchaseFoodServiceConfirmationWarning::OnRequested(
    toolkit::IEventPublisher*, const inn::ConfirmFoodServicePurchase& request) {
  Ask(request.Recipe, "WarningBuyFoodServiceConfirmation");
}

void PurchaseFoodServiceConfirmationWarning::Deliver(inn::ICatalogable* product) {
  // A recipe unlocks itself through its own data, whereas a manager is unlocked by the hotel's
  // workers controller.
  if (auto* recipe = dynamic_cast<inn::RecipeData*>(product)) recipe->SetUnlocked();
  ReportPurchase("FoodPurchased", product, {"AchievementBuyFood", "DailyBuyFood"});
}

void PurchaseWorkerConfirmationWarning::OnRequested(toolkit::IEventPublisher*,
                                                    const inn::ConfirmWorkerPurchase& request) {
  Ask(request.Worker, "WarningBuyWorkerConfirmation");
}

void PurchaseWorkerConfirmationWarning::Deliver(inn::ICatalogable* product) {
  ReportPurchase("ManagerHired", product);
  auto* workers = inn::HotelController::Instance()->WorkersController<inn::IWorkersController>();
  if (workers) workers->UnlockManager(dynamic_cast<inn::CharacterData*>(product));
}

}  // namespace screens
