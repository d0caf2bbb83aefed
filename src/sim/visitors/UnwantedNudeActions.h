#pragma once

#include "sim/visitors/SpecialGuestActions.h"

namespace sim {

class NormalGuestHolder;
class RoomController;

// Walks into rooms and upsets whoever is busy there.
class UnwantedNudeActions final : public SpecialGuestActions {
 private:
  void Initialize() override;
  engine::Routine Search();
  engine::Routine Stalk(engine::Ref<RoomController> room);
  RoomController* FindBusyRoom() const;
  static std::vector<NormalGuestHolder*> BusyGuests(const RoomController& room);
};

}  // namespace sim
