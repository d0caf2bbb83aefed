/*
 * Fills a fixed row of slots from a reward. DisplayProperty finds the reward data of a product,
 * and LoadRewardData hides the whole row, then hands a slot to each payout and each character in
 * turn until the reward or the row runs out. A product that is not rewardable is logged and leaves
 * the slots as they were.
 */
#include "screens/rewards/RewardableView.h"

#include "engine/core/SceneObject.h"
#include "engine/platform/Log.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "inn/economy/RewardData.h"
#include "screens/rewards/RewardPayoutView.h"

namespace screens {

ENGINE_TYPE(RewardableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_rewards, _showSpecialGuests);
}

void RewardableView::DisplayProperty(inn::ICatalogable* product) {
  auto* rewardable = dynamic_cast<inn::IRewardable*>(product);
  if (!rewardable) {
    engine::Log::Info("Rewardable not found");
    return;
  }
  LoadRewardData(&rewardable->RewardableData().RewardData());
}

void RewardableView::LoadRewardData(const inn::RewardData* reward) {
  for (RewardPayoutView* slot : _rewards) slot->Owner()->SetActive(false);
  if (!reward) return;
  size_t used = 0;
  // Hands out the slots in order and shows each as it goes; null tells the caller to stop. With
  // two slots and three payouts, the third payout and the characters are left out.
  auto nextSlot = [&]() -> RewardPayoutView* {
    if (used == _rewards.size()) return nullptr;
    RewardPayoutView* slot = _rewards[used++];
    slot->Owner()->SetActive(true);
    return slot;
  };
  for (const auto& payout : reward->Payouts()) {
    RewardPayoutView* slot = nextSlot();
    if (!slot) return;
    slot->SetCurrencyPayout(payout);
  }
  // The casts give the braced list one element type, which the loop needs to deduce it. An absent
  // character is null and uses up no slot.
  for (const inn::CharacterData* character :
       {static_cast<const inn::CharacterData*>(reward->NormalGuest()),
        static_cast<const inn::CharacterData*>(reward->UnlockedManager()),
        static_cast<const inn::CharacterData*>(_showSpecialGuests ? reward->SpecialGuest()
                                                                  : nullptr)}) {
    if (!character) continue;
    RewardPayoutView* slot = nextSlot();
    if (!slot) return;
    slot->SetCharacterReward(*character);
  }
}

}  // namespace screens
