#pragma once

#include <vector>

#include "framework/popups/ModalPopup.h"

namespace framework {

// Shows hard currency that the player got, and pays it as soon as it goes away.
class RewardPopUpModal final : public ModalPopup {
 public:
  void SetReward(int amount);
  void SetonClose(OpenCloseEvent onClose) { _onCloseButton = std::move(onClose); }
  void OnCloseButton();

  void OnStart() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(RewardPopUpModal);
  engine::Ref<engine::Button> _closeButton;
  std::vector<engine::Ref<engine::Label>> _rewardText;
  OpenCloseEvent _onCloseButton;
  int _amountToPay = 0;
};

}  // namespace framework
