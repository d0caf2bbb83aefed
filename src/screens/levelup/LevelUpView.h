#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "inn/economy/ProgressionData.h"
#include "inn/economy/RewardData.h"
#include "screens/rewards/RewardableView.h"

namespace screens {

// Celebrates a new level of the inn and pays its reward, together with those of earlier levels that
// the player has yet to claim. What wasn't claimed is offered again at the next start.
class LevelUpView final : public engine::Component {
 public:
  void OnLevelUpdated(inn::ProgressionData& progression);
  void OnClaimClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(LevelUpView);
  engine::Routine Begin();
  // Once nothing else is open.
  engine::Routine OfferLater();
  void Present();
  void ShowReward();

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<engine::Label> _txtCurrentLevel;
  engine::Ref<RewardableView> _rewardableView;
  inn::RewardData _finalReward;
};

}  // namespace screens
