/*
 * Shows the winnings of a finished play and passes them to the game's data, which does the paying.
 * Each way out goes through OnCloseClicked, which clears _game, so the mini-game is left once and
 * a second click does nothing.
 */
#include "house_activities/minigames/MiniGameScoreView.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/ui/Label.h"
#include "house_activities/minigames/MiniGameData.h"
#include "house_activities/minigames/MiniGameRunner.h"
#include "house_activities/minigames/MinigameView.h"
#include "inn/economy/GameSound.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/screens/UIScreen.h"

namespace house_activities {

ENGINE_TYPE(MiniGameScoreView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_adButton, _softCurrencyReward, _hardCurrencyReward, _txtSoftCurrency,
                _txtHardCurrency, _screen);
  ENGINE_METHODS(OnClaimClicked, OnCloseClicked);
}

// A currency without a payout has its whole row hidden.
static void ShowPayout(const inn::RewardData& reward, inn::CurrencyType currency,
                       engine::SceneObject* shown, engine::Label* text) {
  const auto& payouts = reward.Payouts();
  auto payout = std::ranges::find(payouts, currency, &inn::RewardData::RewardPayout::CurrencyType);
  shown->SetActive(payout != payouts.end());
  if (payout != payouts.end()) {
    text->SetText(" = " + toolkit::Extensions::DisplayNumber(payout->Amount));
  }
}

void MiniGameScoreView::Open(MiniGameRunner* runner) {
  inn::PlaySfx("New_Guest_SFX");
  _game = runner->Data();
  inn::RewardData reward = runner->GetFinalReward();
  _game->SetFinalReward(reward, _softCurrencyReward->Position().XY());
  ShowPayout(reward, inn::CurrencyType::SoftCurrency, _softCurrencyReward, _txtSoftCurrency);
  ShowPayout(reward, inn::CurrencyType::HardCurrency, _hardCurrencyReward, _txtHardCurrency);
  _adButton->Initialize(
      {.preAdStarted =
           [this, game = _game] {
             // Closing clears _game, so the callbacks keep references of their own. The second
             // doesn't touch the view, which is closed by then. Securing before the ad keeps the
             // single reward even if the ad breaks off.
             OnCloseClicked();
             game->SecureReward();
           },
       .adCompleted = [game = _game](bool completed) { game->ClaimReward(completed ? 2 : 1); }},
      _game->RewardedAd(), inn::AdCategory::Rewarded);
  OpenPanel(_screen);
}

void MiniGameScoreView::OnClaimClicked() {
  // Copied first, because closing clears the field.
  engine::Ref<MiniGameData> game = _game;
  OnCloseClicked();
  if (game) game->ClaimReward(1);
}

void MiniGameScoreView::OnCloseClicked() {
  engine::Ref<MiniGameData> game = std::exchange(_game, nullptr);
  if (game) LeaveMiniGame(*game, *this);
}

void MiniGameScoreView::OnDestroy() {
  // A view destroyed in mid-game still leaves the mini-game, but not while the whole run is
  // ending.
  if (!engine::GameRun::Current().IsEnding()) OnCloseClicked();
}

}  // namespace house_activities
