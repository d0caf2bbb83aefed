#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/SceneObject.h"
#include "inn/catalog/IapProduct.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace engine {
class Label;
}

// What a shop card tells of time.
namespace screens {

// How long until the product can be had again.
class IapProductCooldownView : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<> CooldownStarted, CooldownCompleted;

  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  ENGINE_DESCRIBED(IapProductCooldownView);
  void OnClaimed();
  void Check();
  engine::Routine CountDown();

  std::vector<engine::Ref<engine::Label>> _txtRemainingTime;
  engine::Ref<inn::IapProduct> _product;
  engine::Listening _ofProduct;
};

// How long the product is on offer.
class TemporalIapProductView : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<> ProductExpired, ProductAvailable;

  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  ENGINE_DESCRIBED(TemporalIapProductView);
  void OnClaimed();
  engine::Routine CountDown();

  engine::Ref<inn::IapProduct> _product;
  std::vector<engine::Ref<engine::Label>> _txtTimer;
  engine::Ref<engine::SceneObject> _timerContainer;
};

}  // namespace screens
