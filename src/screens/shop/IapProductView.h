#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Math.h"
#include "inn/catalog/IapProduct.h"
#include "inn/economy/IAdButton.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"
#include "toolkit/badges/INotifier.h"

namespace engine {
class CanvasGroup;
class Picture;
}  // namespace engine

namespace screens {

class ButtonPurchase;

// The card of a product of the shop, everywhere: what it looks like and gives, whether it is on
// offer, and the button that takes it. Wants attention until the player has seen the product.
//
// Bind the end of a cooldown and of an offer to `CheckAvailability`, and the button of products
// without a price in the game's money to `OnProductClicked`.
class IapProductView : public engine::Component, public toolkit::INotifier {
 public:
  engine::BoundEvent<inn::IapProduct*> PurchaseCompleted;
  engine::BoundEvent<> ProductAvailable, ProductUnavailable;  // of products with a cooldown
  engine::BoundEvent<bool> AvailabilityChanged, ProductAlreadyPurchased;
  engine::BoundEvent<> ProductUnavailableFromBeginning;

  void SetProduct(inn::IapProduct* product);
  void RefreshProduct();
  void CheckAvailability();
  void OnProductClicked();
  inn::IapProduct* Product() const { return _product; }
  template <class Owner, class Base>
  void AddOnSuccess(Owner* owner, void (Base::*listener)(inn::IapProduct*)) {
    PurchaseCompleted.Add(owner, listener);
  }
  bool ShouldNotify() const override { return _shouldNotify; }

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(IapProductView);
  void ShowLooks();
  void SetButtons();
  void UpdateBadge();
  void Complete();

  bool _shouldNotify = false;
  bool _consumeNotification = true;
  bool _loadOnAwake = true;
  bool _refreshOnEnable = true;
  engine::Ref<inn::IapProduct> _product;
  engine::Ref<engine::CanvasGroup> _canvasGroup;
  engine::Ref<engine::Picture> _productIcon, _background, _containerBackground;
  std::vector<engine::Ref<ItemPropertyDisplayer>> _propertyDisplayers;
  engine::Ref<engine::SceneObject> _iapButton;
  engine::Ref<ButtonPurchase> _purchaseButton;
  engine::Ref<inn::IAdButton> _adButton;
  std::vector<engine::Ref<engine::SceneObject>> _disabledContainers;
};

}  // namespace screens
