#pragma once

#include "engine/core/Component.h"
#include "screens/ads/IAdButton.h"

namespace screens {

// On the pop-up that fills the inn for an ad.
class PromoteAdView final : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(PromoteAdView);
  inn::AdType _adType = inn::AdType::Megaphone;
  engine::Ref<IAdButton> _adButton;
};

}  // namespace screens
