/*
 * Waits for the economy, subscribes to level changes, then queues the levels that went unnoticed
 * and offers them once nothing else is in the way. A level change queues its level and presents at
 * once. The screen shows one total over the due levels, while a claim pays level by level and
 * takes each off the pending list that both sides share.
 */
#include "screens/levelup/LevelUpView.h"

#include <algorithm>

#include "engine/platform/TextForm.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/PopUps.h"
#include "screens/levelup/PendingLevels.h"
#include "screens/popups/PopUpUtilities.h"

namespace screens {

using inn::EconomyManager;
using inn::RewardsManager;

ENGINE_TYPE(LevelUpView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _txtCurrentLevel, _rewardableView);
  ENGINE_METHODS(OnClaimClicked);
}

void LevelUpView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  StartRoutine(Begin());
}

engine::Routine LevelUpView::Begin() {
  if (!EconomyManager::IsInstanceAvailable()) {
    co_await engine::Until([] { return EconomyManager::IsInstanceAvailable(); });
  }
  EconomyManager* economy = EconomyManager::Instance();
  economy->Progression().LevelUpdated.Add(this, &LevelUpView::OnLevelUpdated);
  // The level counts only once the reputation is loaded; CatchUp would miss levels if it read a
  // lower one before that.
  co_await engine::Until([] { return EconomyManager::Instance()->ReputationLoaded(); });
  PendingLevels::CatchUp(economy->Progression().CurrentLevel());
  co_await OfferLater();
}

engine::Routine LevelUpView::OfferLater() {
  co_await engine::Until([] { return PopUpUtilities::CanOpenPopUp(true); });
  // Asked after the wait, since the rewards may have been claimed in the meantime.
  if (!PendingLevels::Due().empty()) Present();
}

void LevelUpView::OnLevelUpdated(inn::ProgressionData& progression) {
  PendingLevels::Add(progression.CurrentLevel());
  online::TNAnalyticsAdapter::SendGameEvent("LevelUp",
                                            {{"PlayerLevel", progression.CurrentLevel() + 1}});
  Present();
}

void LevelUpView::Present() {
  int level = EconomyManager::Instance()->Progression().CurrentLevel();
  // Levels count from zero inside and from one for the player, so level 3 is shown as 4.
  _txtCurrentLevel->SetText(engine::ToText(level + 1));
  ShowReward();
  auto* popUp = _screen->Get<framework::ModalWithClosePopup>();
  // A popup on its way out is offered again once it is gone. One that is open and stays open only
  // needed the new texts set above.
  if (popUp && popUp->IsClosing()) {
    StartRoutine(OfferLater());
  } else if (!_screen->IsActive()) {
    PopUps::Present("LevelUpScreen");
  }
}

void LevelUpView::ShowReward() {
  std::vector<inn::RewardData::RewardPayout>& shown = _finalReward.Payouts();
  shown.clear();
  for (int level : PendingLevels::Due()) {
    const inn::RewardData* reward = EconomyManager::Instance()->GetRewardByLevel(level);
    if (!reward) continue;
    for (const auto& payout : reward->Payouts()) {
      double amount = RewardsManager::GetRewardAmount(payout);
      // One entry for each currency: 100 from one level and 150 of the same from the next are
      // shown as 250.
      auto same = std::ranges::find(shown, payout.CurrencyType,
                                    &inn::RewardData::RewardPayout::CurrencyType);
      if (same == shown.end()) {
        shown.emplace_back(payout.CurrencyType, amount);
      } else {
        same->Amount += amount;
      }
    }
  }
  _rewardableView->LoadRewardData(&_finalReward);
}

void LevelUpView::OnClaimClicked() {
  PopUps::Close(_screen);
  for (int level : PendingLevels::Due()) {
    const inn::RewardData* reward = EconomyManager::Instance()->GetRewardByLevel(level);
    // Take runs before the test for a reward, so a level without one leaves the list too. A second
    // click finds nothing left to take and pays nothing.
    if (!PendingLevels::Take(level) || !reward) continue;
    RewardsManager::Instance()->ClaimReward(*reward, _screen->Position().XY(), true, 1);
  }
}

}  // namespace screens
