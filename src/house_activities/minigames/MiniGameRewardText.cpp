/*
 * Fills the floating text with an amount and its currency's icon, or with words of praise when
 * nothing was paid.
 */
#include "house_activities/minigames/MiniGameRewardText.h"

#include "engine/ui/Label.h"
#include "engine/world/SpriteRenderer.h"
#include "framework/texts/Localization.h"
#include "toolkit/core/Extensions.h"

namespace house_activities {

ENGINE_TYPE(MiniGameRewardText) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtReward, _renderer, _hardCurrencySprite, _softCurrencySprite);
}

void MiniGameRewardText::SetReward(const inn::RewardData::RewardPayout& payout) {
  // An amount of zero, as tips can round down to, hides the icon and shows the praise. Other
  // currencies leave the picture as it was.
  bool isPaid = payout.Amount > 0;
  _renderer->Owner()->SetActive(isPaid);
  _txtReward->SetText(isPaid ? "+" + toolkit::Extensions::DisplayNumber(payout.Amount)
                             : framework::Localization::Get("MINIGAME_WELL_DONE"));
  if (payout.CurrencyType == inn::CurrencyType::HardCurrency) {
    _renderer->SetPicture(_hardCurrencySprite);
  } else if (payout.CurrencyType == inn::CurrencyType::SoftCurrency) {
    _renderer->SetPicture(_softCurrencySprite);
  }
}

}  // namespace house_activities
