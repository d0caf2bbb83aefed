/*
 * Raises IsMinor when enabled for a minor; a click closes the pop-up first and then opens the
 * offerwall, or does nothing more if there is no ads manager.
 */
#include "screens/ads/OfferwallConfirmationView.h"

#include "framework/tools/Tovra.h"
#include "monetisation/ToolAdsManager.h"
#include "screens/PopUps.h"
#include "services/CCPA.h"

namespace screens {

ENGINE_TYPE(OfferwallConfirmationView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(IsMinor);
  ENGINE_METHODS(OnOpenOfferwallClicked);
}

void OfferwallConfirmationView::OnEnable() {
  if (services::CCPA::isMinor()) IsMinor.Invoke();
}

void OfferwallConfirmationView::OnOpenOfferwallClicked() {
  PopUps::Close(Owner());
  if (auto* ads = framework::Tovra::Ads()) ads->ShowOfferwall();
}

}  // namespace screens
