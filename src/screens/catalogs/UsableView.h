#pragma once

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace screens {

// What happens when the player wants to use a product.
class UsableSelectedAction : public engine::Component {
 public:
  virtual void OnUsableSelected(inn::IUsable* usable) = 0;
};

// Whether the product is in use, and the button that uses it. Bind that to `OnUseClicked`.
class UsableView : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<bool> InUseChanged;
  engine::BoundEvent<> UseSelected;

  void DisplayProperty(inn::ICatalogable* product) override {
    SetUsable(dynamic_cast<inn::IUsable*>(product));
  }
  void SetUsable(inn::IUsable* usable);
  void OnUseClicked();

 private:
  ENGINE_DESCRIBED(UsableView);
  void OnUseStateChanged(inn::UseData& use);

  engine::Ref<engine::SceneObject> _inUseContainer, _notInUseContainer;
  engine::Ref<UsableSelectedAction> _useAction;  // switches the use on and off without one
  engine::Ref<inn::IUsable> _currentUsable;
  engine::Listening _ofUsable;
};

}  // namespace screens
