#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/Capabilities.h"
#include "inn/messages/EconomyMessages.h"

namespace screens {

class ProductCatalogViewItem;
class PurchasableView;

// Shows a product once more, with the button that pays for it. One request at a time.
class PurchaseConfirmationWarning : public engine::Component {
 public:
  void OnStart() override;

 protected:
  ENGINE_DESCRIBED(PurchaseConfirmationWarning);
  void Ask(inn::ICatalogable* product, const char* popUp);
  // The product is paid for.
  virtual void Deliver(inn::ICatalogable* product) = 0;

 private:
  void OnPurchaseSucceeded();

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<ProductCatalogViewItem> _view;
  engine::Ref<PurchasableView> _purchasable;
};

class PurchaseFoodServiceConfirmationWarning : public PurchaseConfirmationWarning {
 public:
  void OnStart() override;
  void OnDestroy() override;

 private:
  void OnConfirmationRequested(toolkit::IEventPublisher*,
                               const inn::ConfirmFoodServicePurchase& request);
  void Deliver(inn::ICatalogable* product) override;
};

// For managers.
class PurchaseWorkerConfirmationWarning : public PurchaseConfirmationWarning {
 public:
  void OnStart() override;
  void OnDestroy() override;

 private:
  void OnConfirmationRequested(toolkit::IEventPublisher*,
                               const inn::ConfirmWorkerPurchase& request);
  void Deliver(inn::ICatalogable* product) override;
};

}  // namespace screens
