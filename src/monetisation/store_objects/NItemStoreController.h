#pragma once

#include "monetisation/store_objects/NStoreController.h"

namespace engine {
class Button;
class Label;
class Picture;
}  // namespace engine

namespace monetisation {

// Draws one place of a store's screen.
class NItemStoreControllerBase : public engine::Component {
 public:
  using Place = NStoreControllerBase::Place;

  virtual void Setup(Place data, NStoreControllerBase* store);
  const Place& Model() const { return model; }

 protected:
  Place model;
  engine::Ref<NStoreControllerBase> controller;
};

// A picture, a price and a button.
class NItemStoreController : public NItemStoreControllerBase {
 public:
  void Setup(Place data, NStoreControllerBase* store) override;
  // Marks the place as sold.
  virtual void OnBuy();

 protected:
  ENGINE_DESCRIBED(NItemStoreController);
  virtual void ShowSold();

  engine::Ref<engine::Picture> itemImage;
  engine::Ref<engine::Label> price;
  engine::Ref<engine::Button> buyButton;
};

}  // namespace monetisation
