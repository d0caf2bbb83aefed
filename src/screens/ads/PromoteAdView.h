#pragma once

#include "engine/core/Component.h"
#include "inn/economy/IAdButton.h"

namespace screens {

// On the pop-up that fills the inn for an ad.
class PromoteAdView final : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(PromoteAdView);
  inn::AdType _adType = inn::AdType::Megaphone;
  engine::Ref<inn::IAdButton> _adButton;
};

}  // namespace screens
