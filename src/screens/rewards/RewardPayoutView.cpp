/*
 * Switches one slot between two looks: a payout uses the reward icon and the amount labels, a
 * character uses the solo icon alone. Each setter shows its own parts and hides those of the
 * other, so a slot can be reused in either order. Parts that are not assigned are skipped.
 */
#include "screens/rewards/RewardPayoutView.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inn/catalog/CharacterData.h"
#include "inn/economy/RewardsManager.h"
#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_TYPE(RewardPayoutView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_rewardIcon, _soloIcon, _txtAmount, _txtAmountExtras, _prefix);
}

namespace {

void Show(engine::Graphic* graphic, bool shown) {
  if (graphic) graphic->Owner()->SetActive(shown);
}

}  // namespace

void RewardPayoutView::SetCurrencyPayout(const inn::RewardData::RewardPayout& payout) {
  Show(_rewardIcon, true);
  Show(_soloIcon, false);
  Show(_txtAmount, true);
  if (_rewardIcon) _rewardIcon->sprite = payout.Icon();
  // Built once for all labels: a prefix of "+" and a displayed number of "50" make each of them
  // read "+50".
  std::string amount =
      _prefix + toolkit::Extensions::DisplayNumber(inn::RewardsManager::GetRewardAmount(payout));
  if (_txtAmount) _txtAmount->SetText(amount);
  for (engine::Label* extra : _txtAmountExtras) {
    Show(extra, true);
    if (extra) extra->SetText(amount);
  }
}

void RewardPayoutView::SetCharacterReward(const inn::CharacterData& character) {
  Show(_rewardIcon, false);
  Show(_txtAmount, false);
  for (engine::Label* extra : _txtAmountExtras) Show(extra, false);
  Show(_soloIcon, true);
  if (_soloIcon) _soloIcon->sprite = character.HappySprite();
}

}  // namespace screens
