/*
 * Shows a reward and settles it when the pop-up goes away. Setting the reward records it as owed
 * at once, and disabling the pop-up pays it out from the pop-up's position.
 */
#include "framework/RewardPopUpModal.h"

#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/OwedRewards.h"

namespace framework {

ENGINE_TYPE(RewardPopUpModal) {
  type.Base<ModalPopup>();
  type.Field("_closeButton", &RewardPopUpModal::_closeButton);
  type.Field("rewardText", &RewardPopUpModal::_rewardText);
  type.Method("OnCloseButton", &RewardPopUpModal::OnCloseButton);
}

void RewardPopUpModal::OnStart() {
  if (_closeButton) _closeButton->onClick.Add(this, &RewardPopUpModal::OnCloseButton);
  ModalPopup::OnStart();
}

void RewardPopUpModal::SetReward(int amount) {
  OwedRewards::Promise(amount);
  _amountToPay = amount;
  for (engine::Label* text : _rewardText) {
    if (text) text->SetText(engine::FormatNumber(amount, "###,###"));
  }
}

void RewardPopUpModal::OnCloseButton() {
  if (!Animating()) std::exchange(_onCloseButton, nullptr)();
}

void RewardPopUpModal::OnDisable() {
  // Taking the amount out first makes a second disabling pay nothing.
  int amount = std::exchange(_amountToPay, 0);
  // What a game that ends can't pay any more, the next one does.
  if (amount == 0 || engine::GameRun::Current().IsEnding()) return;
  engine::Vec3 place = Owner()->Position();
  // If no payer is found the amount is still owed in the preferences, although `_amountToPay` is
  // already zero.
  OwedRewards::Pay(amount, {place.x, place.y});
}

}  // namespace framework
