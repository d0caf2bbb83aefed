#pragma once

#include <vector>

#include "screens/catalogs/ItemPropertyDisplayer.h"
#include "screens/purchase/ButtonPurchase.h"

namespace screens {

class PurchasableAction;

// A product's price, and the buttons that buy it. On a card of a catalog these only ask for a
// confirmation; the confirmation's own button takes the money. Only what can be had is sold: not
// without a product, not what the player owns, not beyond the last level.
class PurchasableView : public ItemPropertyDisplayer {
 public:
  // After the action that answers it.
  engine::BoundEvent<> Succeeded, Failed;

  void DisplayProperty(inn::ICatalogable* product) override {
    SetPurchasable(dynamic_cast<inn::IPurchaseable*>(product));
  }
  // With none the buttons keep their looks.
  void SetPurchasable(inn::IPurchaseable* product);
  // Sells the item's next level.
  void SetNextLevel(inn::IUpgradeable* item);
  bool CanBuy() const;
  ButtonPurchase* PurchaseButton() const { return _purchaseButton; }

  void OnSuccess(inn::CurrencyType currency);
  void OnFail(inn::CurrencyType currency);

 private:
  ENGINE_DESCRIBED(PurchasableView);
  void SetPrice(const inn::PurchaseData& price);

  engine::Ref<ButtonPurchase> _purchaseButton;
  std::vector<engine::Ref<ButtonPurchase>> _additionalPurchaseButtons;
  engine::Ref<PurchasableAction> _successAction, _failAction;
  engine::Ref<inn::IPurchaseable> _product;
  engine::Ref<inn::IUpgradeable> _upgradeable;
  std::vector<engine::Ref<engine::SceneObject>> _objectsToDisableIfRewardType;
  ButtonPurchase::PurchaseMode _purchaseMode = ButtonPurchase::PurchaseMode::Verify;
};

}  // namespace screens
