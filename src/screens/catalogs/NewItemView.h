#pragma once

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace screens {

// Whether the player got the product and hasn't looked at it yet.
class NewItemView : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<> New, NotNew;

  void DisplayProperty(inn::ICatalogable* product) override;

  void OnDisable() override { StopListening(); }

 private:
  ENGINE_DESCRIBED(NewItemView);
  void StopListening();
  void OnUnlocked(inn::UnlockData& unlock);

  bool _consumeNewAfterLoad = false;  // once shown it counts as looked at
  engine::Ref<inn::IUnlockable> _currentUnlockable;
};

}  // namespace screens
