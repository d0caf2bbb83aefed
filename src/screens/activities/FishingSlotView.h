#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "house_activities/fishing/FishingSlot.h"
#include "inn/messages/GameplayMessages.h"

namespace engine {
class Label;
}

namespace screens {

// Hangs over a seat at the pond: how long it takes until a fish bites, and the tap that lands it.
class FishingSlotView : public engine::Component, public toolkit::IEventPublisher {
 public:
  engine::BoundEvent<> FishingStarted, Hooked, Claimed;

  void OnRushClicked();
  void OnClaimClicked();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(FishingSlotView);
  engine::Routine Load();
  engine::Routine CountDown();
  void OnStatusChanged(house_activities::FishingSlot* slot);
  void Show(bool timer, bool claim);
  bool MayRush() const;

  int _slotIndex = 0;
  engine::Ref<engine::SceneObject> _balloonsContainer, _timerBalloon, _claimBalloon, _rushIcon;
  engine::Ref<engine::Label> _txtRemainingTime;
  float _hideRushBelowSeconds = 30;
  engine::Ref<house_activities::FishingSlot> _currentSlot;
};

// Shows each fish that was never caught before.
class FishUnlockedView : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnNewFish(toolkit::IEventPublisher*, const inn::NewFishDiscovered& message);
};

}  // namespace screens
