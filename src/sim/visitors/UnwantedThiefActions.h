#pragma once

#include "sim/visitors/SpecialGuestActions.h"

namespace sim {

class DroppedCurrency;
class RoomController;

// Takes the coins that lie in the rooms. Thrown out, it gives them back.
class UnwantedThiefActions final : public SpecialGuestActions {
 public:
  double StolenAmount() const { return _stolenAmount; }
  void OnRepelled() override;

 private:
  ENGINE_DESCRIBED(UnwantedThiefActions);
  void Initialize() override;
  engine::Routine Steal();
  // The room that it is in, as long as coins lie there.
  RoomController* FindRichRoom() const;
  void Take(DroppedCurrency& coin);

  float _waitBetweenCurrencies = 1;
  float _updateFrequency = 1;
  engine::Ref<engine::SceneObject> _smallPuffParticlePrefab;
  engine::Ref<RoomController> _currentRoom;
  double _stolenAmount = 0;
  int _collectedDrops = 0;
};

}  // namespace sim
