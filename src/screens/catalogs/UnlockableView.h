/*
 * Declares a displayer that follows one unlockable at a time.
 */
#pragma once

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace screens {

// Whether the player owns the product.
class UnlockableView : public ItemPropertyDisplayer {
 public:
  // Carries true when unlocked. It is raised when a new product is set as well as when its state
  // changes.
  engine::BoundEvent<bool> UnlockChanged;

  void DisplayProperty(inn::ICatalogable* product) override {
    SetUnlockable(dynamic_cast<inn::IUnlockable*>(product));
  }
  void SetUnlockable(inn::IUnlockable* unlockable);

 private:
  ENGINE_DESCRIBED(UnlockableView);
  void Refresh(inn::UnlockData& unlock);

  engine::Ref<engine::SceneObject> _unlockedContainer, _lockedContainer;
  engine::Ref<inn::IUnlockable> _currentUnlockable;
  // Holds the subscription to the current product; ended before another is followed.
  engine::Listening _ofUnlockable;
};

}  // namespace screens
