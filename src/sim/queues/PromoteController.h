#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "inn/messages/GameplayMessages.h"

namespace sim {

// Counts the player's invitations; each full count brings a guest.
class PromoteController : public engine::Component {
 public:
  using PromotionStatus = inn::PromotionStatus;

  engine::Event<> PromotionCompleted;
  // Not raised on completion.
  engine::Event<const PromotionStatus&> PromotionUpdated;

  void Promote();
  // Makes each invitation count as many, until it is taken back.
  void StackMultplier(float multiplier);
  void UnstackMultiplier();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(PromoteController);
  float _requiredPromotionsToSpawn = 8;
  float _currentPromotionIncrement = 1;
  float _currentPromotionMultiplier = 1;
  std::vector<float> _multiplierStack;
  float _currentPromotionCount = 0;
  PromotionStatus _promotionStatus;
};

// Connects the counter to the game's messages.
class PromoteControllerBridge : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnPromoteClicked(toolkit::IEventPublisher*, const inn::PromoteEvents::PromoteClicked&);
  void OnStackMultiplier(toolkit::IEventPublisher*,
                         const inn::PromoteEvents::StackPromotionMultiplier& message);
  void OnUnstackMultiplier(toolkit::IEventPublisher*,
                           const inn::PromoteEvents::UnstackPromotionMultiplier&);
  void OnPromotionUpdated(const PromoteController::PromotionStatus& status);
  void OnPromotionCompleted();

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(PromoteControllerBridge);
  engine::Ref<PromoteController> _promoteController;
  inn::PromoteEvents::PromoteStatusUpdated _promoteStatusUpdated;
  inn::PromoteEvents::PromoteCompleted _promoteCompleted;
};

}  // namespace sim
