/*
 * Splits a confirmation into three layers: the base runs the pop-up and waits for the payment,
 * ConfirmationOf ties it to one type of event, and the concrete classes name their pop-up and hand
 * over the goods. A new kind of purchase needs only OnRequested, which should call Ask, and
 * Deliver.
 */
#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/Capabilities.h"
#include "inn/messages/EconomyMessages.h"
#include "toolkit/core/EventBus.h"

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

  // Used without a null check, like the two below, so all three must be set in the fields.
  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<ProductCatalogViewItem> _view;
  engine::Ref<PurchasableView> _purchasable;
};

// Answers one kind of request.
template <class Request>
class ConfirmationOf : public PurchaseConfirmationWarning {
 public:
  void OnStart() override {
    // The base has to run too: it hooks up Succeeded, without which Deliver would not be called.
    PurchaseConfirmationWarning::OnStart();
    // OnRequested is virtual, so this pointer reaches the subclass's version.
    toolkit::EventBus::Instance().SubscribeListener(this, &ConfirmationOf::OnRequested);
  }

 protected:
  virtual void OnRequested(toolkit::IEventPublisher*, const Request& request) = 0;
};

class PurchaseFoodServiceConfirmationWarning
    : public ConfirmationOf<inn::ConfirmFoodServicePurchase> {
 private:
  void OnRequested(toolkit::IEventPublisher*,
                   const inn::ConfirmFoodServicePurchase& request) override;
  void Deliver(inn::ICatalogable* product) override;
};

// For managers.
class PurchaseWorkerConfirmationWarning : public ConfirmationOf<inn::ConfirmWorkerPurchase> {
 private:
  void OnRequested(toolkit::IEventPublisher*, const inn::ConfirmWorkerPurchase& request) override;
  void Deliver(inn::ICatalogable* product) override;
};

}  // namespace screens
