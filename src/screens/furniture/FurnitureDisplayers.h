#pragma once

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ReputationIncreaserView.h"
#include "screens/catalogs/UsableView.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class Picture;
}
namespace inn {
class FurnitureSkinData;
}

// What cards of furniture show beyond what all cards do.
namespace screens {

// Whether a skin is owned, for sale, or neither. Bind its information button to
// `OnOpenMoreInfoClicked`.
class FurnitureSkinView : public ItemPropertyDisplayer, public toolkit::IEventPublisher {
 public:
  engine::BoundEvent<> LockedPurchaseableSelected, LockedNonPurchaseableSelected, Unlocked;

  void DisplayProperty(inn::ICatalogable* product) override;
  void OnOpenMoreInfoClicked();

 private:
  ENGINE_DESCRIBED(FurnitureSkinView);
  engine::Ref<inn::ICatalogable> _skin;
};

class FurnitureCustomPropertyIconView : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  ENGINE_DESCRIBED(FurnitureCustomPropertyIconView);
  engine::Ref<engine::Picture> _icon;
};

// What can't be bought keeps its worth a secret until it is owned.
class FurnitureReputationStatRevealCondition : public engine::Tracked, public IRevealStatCondition {
 public:
  bool ShouldRevealStat(inn::IReputationIncreaser* product) override;
};

// Puts an owned skin in its place.
class FurnitureSkinUsed : public UsableSelectedAction {
 public:
  void OnUsableSelected(inn::IUsable* usable) override;
};

}  // namespace screens
