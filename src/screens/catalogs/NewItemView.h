#pragma once

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace screens {

// Whether the player got the product and hasn't looked at it yet.
class NewItemView : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<> New, NotNew;

  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  ENGINE_DESCRIBED(NewItemView);
  void OnNewStateChanged(inn::UnlockData& unlock);
  void OnUnlocked(inn::UnlockData& unlock);

  bool _consumeNewAfterLoad = false;  // once shown it counts as looked at
};

}  // namespace screens
