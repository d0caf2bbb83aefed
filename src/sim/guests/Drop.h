#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/ui/PointerEvent.h"
#include "inn/economy/CurrencyType.h"

namespace engine {
class Rigidbody2D;
}

namespace sim {

// Something lying in the inn that a touch picks up, together with its like nearby.
class Drop : public engine::Component, public engine::IPointerDown {
 public:
  // It is back in the pool by then.
  engine::BoundEvent<Drop*> Collected;

  void OnPointerDown(engine::PointerEvent& event) override { Pick(); }
  // As a touch does. Nothing happens when it was picked up already.
  virtual void Pick();
  // What picking it up is worth. `DropsManager` calls it and puts the drop away.
  virtual void CollectDrop() = 0;
};

class DroppedCurrency : public Drop {
 public:
  // Tosses the coin up.
  void SetPayment(double amount, inn::CurrencyType currency);
  double Amount() const { return _amount; }
  inn::CurrencyType CurrencyType() const { return _currencyType; }

  void CollectDrop() override;
  // Takes it away for nothing.
  void StealDrop();

 private:
  ENGINE_DESCRIBED(DroppedCurrency);
  double _amount = 0;
  inn::CurrencyType _currencyType = inn::CurrencyType::SoftCurrency;
  engine::Ref<engine::Rigidbody2D> _rigidBody;
};

class DroppedDirt : public Drop {
 public:
  void CollectDrop() override;

 private:
  ENGINE_DESCRIBED(DroppedDirt);
  engine::Ref<engine::SceneObject> _puff;
};

}  // namespace sim
