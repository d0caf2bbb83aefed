#pragma once

#include <string_view>
#include <vector>

#include "inn/Simulation.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "sim/visitors/IVisitorsController.h"
#include "toolkit/core/EventBus.h"

namespace sim {

// Knows every kind of guest, and which of them may come.
class GuestsController : public engine::Component,
                         public inn::IGuestsController,
                         public toolkit::IEventPublisher {
 public:
  void OnStart() override;

  const std::vector<engine::Ref<inn::NormalGuestData>>& UnlockedGuests() const {
    return _unlockedGuests;
  }
  const std::vector<engine::Ref<inn::NormalGuestData>>& AllNormalGuests() const {
    return _allNormalGuests;
  }
  bool IsInitialized() const { return _isInitialized; }

  // None when no guest is unlocked yet.
  inn::NormalGuestData* GetRandomUnlockedGuest() const;
  // By the save name; none for an unknown one.
  inn::NormalGuestData* GetGuestById(std::string_view id) const;

  // False for none and for one who comes already.
  bool UnlockGuest(inn::NormalGuestData* guest);
  // By the place in the catalog of normal or of unique guests; for developers.
  bool UnlockNormalGuest(int index) { return UnlockGuest(GuestAt(0, index)); }
  bool UnlockUniqueGuest(int index) { return UnlockGuest(GuestAt(1, index)); }
  // A locked one that isn't premium.
  void UnlockRandomNormalGuest() override;
  int RemainingGuestsToUnlock() const;

  IVisitorsController* SpecialGuests() const override { return _specialGuests; }
  IVisitorsController* UnwantedGuests() const override { return _unwantedGuests; }

 private:
  ENGINE_DESCRIBED(GuestsController);
  std::vector<inn::NormalGuestData*> LockedGuests() const;
  inn::NormalGuestData* GuestAt(size_t catalog, int index) const;
  void OnGuestUnlocked(inn::CharacterData* character);

  engine::Ref<inn::CatalogGroup> _guests;
  std::vector<engine::Ref<inn::NormalGuestData>> _unlockedGuests;
  std::vector<engine::Ref<inn::NormalGuestData>> _allNormalGuests;
  engine::Ref<IVisitorsController> _unwantedGuests, _specialGuests;
  bool _isInitialized = false;
};

}  // namespace sim
