/*
 * A short-lived text over the play, spawned from a pool by MiniGameRunner::OnPointsObtained, which
 * fills it through SetReward.
 */
#pragma once

#include "engine/core/Component.h"
#include "inn/economy/RewardData.h"

namespace engine {
class Label;
class SpriteRenderer;
}  // namespace engine

namespace house_activities {

// Floats up where points were won.
class MiniGameRewardText : public engine::Component {
 public:
  // To be called at each spawn, since a reused text may still show its last payout.
  void SetReward(const inn::RewardData::RewardPayout& payout);

 private:
  ENGINE_DESCRIBED(MiniGameRewardText);
  engine::Ref<engine::Label> _txtReward;
  engine::Ref<engine::SpriteRenderer> _renderer;
  engine::Ref<engine::Sprite> _hardCurrencySprite, _softCurrencySprite;
};

}  // namespace house_activities
