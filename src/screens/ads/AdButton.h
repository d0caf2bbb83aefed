#pragma once

#include "engine/core/Component.h"
#include "inn/economy/IAdButton.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class Button;
}

namespace screens {

// Bind its Button to `OnClicked`. A player with ad tickets is asked for one first. What
// `adCompleted` pays is paid even when the button's screen is gone by then.
class AdButton final : public engine::Component,
                       public inn::IAdButton,
                       public toolkit::IEventPublisher {
 public:
  void Initialize(Calls calls, inn::AdType type, inn::AdCategory category) override;
  void SetInteractable(bool interactable) override;
  void OnClicked();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(AdButton);
  void WatchAd();
  void OnAdTicketsChanged(double amount);

  inn::AdCategory _adCategory = inn::AdCategory::Rewarded;
  inn::AdType _adType = inn::AdType::Megaphone;
  engine::Ref<engine::Button> _button;
  engine::Ref<engine::SceneObject> _ticketsIndicator, _adIndicator;
  Calls _calls;
};

}  // namespace screens
