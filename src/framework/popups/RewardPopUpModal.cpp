/*
 * Promises the amount to OwedRewards when it is set and pays it when the pop-up is disabled,
 * however that came about. The close button merely runs the callback; it doesn't pay by itself.
 */
#include "framework/popups/RewardPopUpModal.h"

#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/tools/OwedRewards.h"

namespace framework {

ENGINE_TYPE(RewardPopUpModal) {
  type.Base<ModalPopup>();
  ENGINE_FIELDS(_closeButton);
  type.Field("rewardText", &RewardPopUpModal::_rewardText);
  ENGINE_METHODS(OnCloseButton);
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
  // The callback is taken out before it runs, so a second click finds an empty event, which does
  // nothing.
  if (!Animating()) std::exchange(_onCloseButton, nullptr)();
}

void RewardPopUpModal::OnDisable() {
  // Reset in the same step, so disabling it again doesn't pay twice.
  int amount = std::exchange(_amountToPay, 0);
  // What a game that ends can't pay any more, the next one does.
  if (amount == 0 || engine::GameRun::Current().IsEnding()) return;
  engine::Vec3 place = Owner()->Position();
  OwedRewards::Pay(amount, {place.x, place.y});
}

}  // namespace framework
