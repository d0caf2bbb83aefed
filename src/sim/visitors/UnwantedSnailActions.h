#pragma once

#include "sim/visitors/SpecialGuestActions.h"

namespace sim {

class RoomController;

// Takes an empty room, from the top of the house down, and sleeps in its bed.
class UnwantedSnailActions final : public SpecialGuestActions {
 public:
  void OnDisable() override { Reopen(); }

 private:
  void Initialize() override;
  engine::Routine TakeRoom();
  static RoomController* FindEmptyRoom();
  void Reopen();

  engine::Ref<RoomController> _selectedRoomController;  // closed while it settles in
};

}  // namespace sim
