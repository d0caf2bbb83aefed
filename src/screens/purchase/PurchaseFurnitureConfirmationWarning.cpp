/*
 * Runs one screen through two states: first the question, then the celebration. A request fills
 * the screen and presents it; success switches the state, reports the purchase and starts a timer
 * that closes the screen, while failure closes it at once. The PurchasableView's own actions have
 * already run when either event arrives here.
 */
#include "screens/purchase/PurchaseFurnitureConfirmationWarning.h"

#include "engine/core/SceneObject.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/economy/GameSound.h"
#include "screens/PopUps.h"
#include "screens/catalogs/DrawableView.h"
#include "screens/purchase/PurchasableView.h"
#include "screens/purchase/PurchaseReport.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

ENGINE_TYPE(PurchaseFurnitureConfirmationWarning) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _drawable, _purchasableView, _confirmStateContainer,
                _purchasedStateContainer, _bounce);
  ENGINE_METHODS(OnCloseClicked);
}

using Warning = PurchaseFurnitureConfirmationWarning;
using framework::Tovra;

namespace {

constexpr const char* kScreen = "WarningBuySkinConfirmation";
constexpr double kCheerSeconds = 1.6;

}  // namespace

void Warning::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(this, &Warning::OnConfirmationRequested);
  _purchasableView->Succeeded.Add(this, &Warning::OnPurchaseSucceeded);
  _purchasableView->Failed.Add(this, &Warning::OnPurchaseFailed);
}

void Warning::OnConfirmationRequested(toolkit::IEventPublisher*,
                                      const inn::ConfirmFurniturePurchase& request) {
  // The screen is still active during the celebration, so a request made then is dropped too, and
  // _purchasedFurniture stays the one that was paid for.
  if (!request.Skin || _screen->IsActive()) return;
  _purchasedFurniture = dynamic_cast<inn::ICatalogable*>(request.Skin.Get());
  // The last purchase left the celebration showing, so go back to the question.
  ShowPurchased(false);
  _drawable->SetDrawable(dynamic_cast<inn::IDrawable*>(request.Skin.Get()));
  _purchasableView->SetPurchasable(request.Skin);
  PopUps::Present(kScreen);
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
  // CloseAfterCheering uses this container unchecked, so it mustn't start without one; the player
  // then closes the screen.
  if (_purchasedStateContainer) StartRoutine(CloseAfterCheering());
}

// Waits 1.6 seconds, then checks each frame until the pop-up counts as enabled. If something
// covers it until second 4, it closes just after that. The wait also ends when the player closes
// the screen first.
engine::Routine Warning::CloseAfterCheering() {
  co_await engine::Seconds(kCheerSeconds);
  // Not while what it brought lies over it.
  auto isShown = [&] { return _purchasedStateContainer->IsActive() && _screen->IsActive(); };
  while (isShown() && !Tovra::PopUp()->IsPopupEnabled(kScreen)) co_await engine::NextFrame();
  // Asked again because the loop also ends when the screen is gone or back at a question, and a
  // late timer must not close a new question.
  if (isShown()) PopUps::Close(_screen);
}

void Warning::OnPurchaseFailed() {
  PopUps::Close(_screen);
}

void Warning::OnCloseClicked() {
  PopUps::Close(_screen);
}

}  // namespace screens
