#pragma once

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/CatalogSelection.h"
#include "toolkit/core/EventBus.h"

// The screen of guests.
namespace screens {

class HamsterSkillStatView;

// Makes the selected guest a regular one. Bind the button to `OnRegularGuestClicked`.
class NormalGuestsCatalog final : public CatalogSelection, public toolkit::IEventPublisher {
 public:
  void OnRegularGuestClicked();
};

// Whether the guest is one of those that come for gems.
class PremiumNormalGuestView final : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<> PremiumSelected, NormalSelected;

  void DisplayProperty(inn::ICatalogable* product) override;
};

// What a guest does differently, and what else once it is a regular one.
class NormalGuestEffectsView final : public ItemPropertyDisplayer {
 public:
  static constexpr const char* General = "General";
  static constexpr const char* Regular = "Regular";
  static constexpr const char* Undefined = "???";

  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  ENGINE_DESCRIBED(NormalGuestEffectsView);
  void Refresh(inn::UpgradeData&) { Refresh(); }
  void Refresh();

  engine::Ref<HamsterSkillStatView> _generalEffect, _regularEffect;
  engine::Ref<inn::ICatalogable> _currentProduct;
  engine::Ref<inn::IUpgradeable> _currentUpgradeable;
  engine::Listening _ofUpgradeable;
};

}  // namespace screens
