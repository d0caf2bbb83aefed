#pragma once

#include "inn/messages/AdMessages.h"
#include "sim/visitors/SpecialGuestActions.h"

namespace sim {

// Waits before the rooms for the player, and pays some minutes of tips for an ad.
class SpecialInfluencerActions final : public SpecialGuestActions {
 public:
  // As offered; stays the same once the player has seen it.
  double CalculateReward() const;

  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(SpecialInfluencerActions);
  void Initialize() override;
  void OnHitReceived() override;
  void OnResponseReceived(toolkit::IEventPublisher*, const inn::InfluencerAdResponse& response);
  engine::Routine WaitForPlayer();

  int _minutesGranted = 10;
  double _offered = 0;
  bool _isAtDesk = false, _screenRequested = false, _responseReceived = false, _giveReward = false;
};

}  // namespace sim
