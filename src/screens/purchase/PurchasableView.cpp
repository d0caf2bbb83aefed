/*
 * Gives one price to the main button and the additional ones, and routes their answers back
 * through OnSuccess or OnFail. It holds either a product or an upgradeable, never both, as each
 * setter clears the other; CanBuy relies on that to choose its rule.
 */
#include "screens/purchase/PurchasableView.h"

#include "engine/core/SceneObject.h"
#include "screens/purchase/PurchasableActions.h"

namespace screens {

ENGINE_TYPE(PurchasableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_purchaseButton, _additionalPurchaseButtons, _successAction, _failAction, Succeeded,
                Failed, _objectsToDisableIfRewardType, _purchaseMode);
}

void PurchasableView::SetPurchasable(inn::IPurchaseable* product) {
  _product = product;
  _upgradeable = nullptr;
  // Without a product the old price stays on the buttons, but CanBuy now refuses their clicks.
  if (product) SetPrice(product->PurchaseData());
}

void PurchasableView::SetNextLevel(inn::IUpgradeable* item) {
  _product = nullptr;
  _upgradeable = item;
  // The item must not be null, and its next level's data is read here without asking HasNextLevel.
  SetPrice(item->UpgradeData().GetNextLevelData().PurchaseData());
}

void PurchasableView::SetPrice(const inn::PurchaseData& price) {
  auto configure = [&](ButtonPurchase* button) {
    if (!button) return;
    // The buttons keep these functions and may outlive the view, so each one tests the reference
    // before using it.
    engine::Ref<PurchasableView> view = this;
    button->SetCondition([view] { return view && view->CanBuy(); });
    button->SetButton(
        price, _purchaseMode,
        [view](inn::CurrencyType currency) {
          if (view) view->OnSuccess(currency);
        },
        [view](inn::CurrencyType currency) {
          if (view) view->OnFail(currency);
        });
  };
  configure(_purchaseButton);
  for (ButtonPurchase* button : _additionalPurchaseButtons) configure(button);
  for (engine::SceneObject* object : _objectsToDisableIfRewardType) {
    if (object) object->SetActive(price.CurrencyType() != inn::CurrencyType::DailyReward);
  }
}

bool PurchasableView::CanBuy() const {
  if (_upgradeable) return _upgradeable->UpgradeData().HasNextLevel();
  if (!_product) return false;
  auto* unlockable = dynamic_cast<inn::IUnlockable*>(_product.Get());
  // A product that can't be unlocked may be bought again and again; an unlockable one only until
  // it is unlocked.
  return !unlockable || !unlockable->UnlockData().IsUnlocked();
}

void PurchasableView::OnSuccess(inn::CurrencyType) {
  // The action comes before the event, so listeners of Succeeded find its work done. For a next
  // level it is handed null.
  if (_successAction) _successAction->Action(_product);
  Succeeded.Invoke();
}

void PurchasableView::OnFail(inn::CurrencyType) {
  if (_failAction) _failAction->Action(_product);
  Failed.Invoke();
}

}  // namespace screens
