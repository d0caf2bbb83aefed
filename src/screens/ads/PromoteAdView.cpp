/*
 * Wires the ad button at each enabling: the pop-up closes as the ad starts, and a completed ad
 * publishes FillHotelTriggered.
 */
#include "screens/ads/PromoteAdView.h"

#include "inn/messages/GameplayMessages.h"
#include "screens/PopUps.h"

namespace screens {

ENGINE_TYPE(PromoteAdView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_adType, _adButton);
}

void PromoteAdView::OnEnable() {
  _adButton->Initialize({.preAdStarted = PopUps::Closing(*this),
                         .adCompleted =
                             [](bool completed) {
                               // Captures nothing of this view, whose pop-up has been closed by
                               // now.
                               if (!completed) return;
                               toolkit::EventBus::Instance().PublishEvent(
                                   nullptr, inn::PromoteEvents::FillHotelTriggered{});
                             }},
                        _adType, inn::AdCategory::Rewarded);
}

}  // namespace screens
