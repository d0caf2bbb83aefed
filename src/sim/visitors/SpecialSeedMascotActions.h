#pragma once

#include "inn/messages/AdMessages.h"
#include "sim/visitors/SpecialGuestActions.h"

namespace sim {

// Waits before the rooms, and for an ad dances through the hallway and drops coins.
class SpecialSeedMascotActions final : public SpecialGuestActions {
 public:
 private:
  ENGINE_DESCRIBED(SpecialSeedMascotActions);
  void Initialize() override;
  void OnHitReceived() override;
  void OnSeedMascotAdResponse(toolkit::IEventPublisher*, const inn::SeedMascotAdResponse& response);
  engine::Routine WaitForPlayer();
  engine::Routine Dance();

  float _danceDuration = 10;
  float _dropEveryXSeconds = 0.2f;
  float _rewardAmountTPM = 10;  // minutes of tips
  bool _roomsReached = false, _confirmationRequested = false, _responseReceived = false,
       _giveReward = false;
};

}  // namespace sim
