#pragma once

#include <string_view>

#include "engine/core/Component.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "sim/visitors/IVisitorsController.h"
#include "sim/visitors/SpecialGuestHolder.h"

namespace sim {

// One for the welcome visitors, one for the others. Its catalog holds their kinds.
class SpecialGuestsController final : public engine::Component, public IVisitorsController {
 public:
  SpecialGuestHolder* CurrentSpecial() const override { return _currentSpecial; }
  void RepelCurrent() override;
  std::vector<inn::SpecialGuestData*> Catalog() const;
  // By the name of its inventory item. False when no locked one is called so.
  bool UnlockGuest(const std::string& id);
  void UnlockRandom() override;
  // For testers: that one, or the next of the catalog, comes at once, whoever is there.
  SpecialGuestHolder* Call(inn::SpecialGuestData* guest);
  void CallNext();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(SpecialGuestsController);
  engine::Routine SpawnRoutine();
  engine::Routine ShowGuest(engine::Ref<inn::SpecialGuestData> guest);
  void Spawn(inn::SpecialGuestData* guest);
  void OnGuestLeft();
  std::vector<inn::SpecialGuestData*> Kinds(bool unlocked) const;

  engine::Ref<inn::ProductsCatalogData> _specialGuests;
  float _minSecondsToSpawn = 90, _maxSecondsToSpawn = 240;
  engine::Ref<SpecialGuestHolder> _currentSpecial;
  float _lastTimeSpawned = 0;
  size_t _called = 0;
};

}  // namespace sim
