#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/Capabilities.h"
#include "toolkit/core/EventBus.h"

// What a PurchasableView does when the player could pay, or couldn't.
namespace screens {

class PurchasableAction : public engine::Component, public toolkit::IEventPublisher {
 public:
  virtual void Action(inn::IPurchaseable* product) = 0;
};

// These ask the player to confirm the purchase.
class FurnitureEnoughMoneyAction : public PurchasableAction {
 public:
  void Action(inn::IPurchaseable* product) override;
};
class GuestsEnoughMoneyAction : public PurchasableAction {
 public:
  void Action(inn::IPurchaseable* product) override;
};
class FoodPurchaseEnoughMoney : public PurchasableAction {
 public:
  void Action(inn::IPurchaseable* product) override;
};
class WorkerPurchaseEnoughMoney : public PurchasableAction {
 public:
  void Action(inn::IPurchaseable* product) override;
};

// Tells the player what is missing.
class NotEnoughMoneyAction : public PurchasableAction {
 public:
  void Action(inn::IPurchaseable* product) override;
};

// Places the skin, or all skins of the group, that was paid for; reputation flies from the origin.
class FurnitureSkinPurchased : public PurchasableAction {
 public:
  void Action(inn::IPurchaseable* product) override;

 private:
  ENGINE_DESCRIBED(FurnitureSkinPurchased);
  void PayReputation(double amount);
  engine::Ref<engine::SceneObject> _spawnOrigin;
};

class ZonePurchasedAction : public PurchasableAction {
 public:
  void Action(inn::IPurchaseable* product) override;
};

}  // namespace screens
