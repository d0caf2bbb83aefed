#include "screens/ads/OfferwallConfirmationView.h"

#include "framework/tools/ToolAdsManager.h"
#include "framework/tools/Tovra.h"
#include "monetisation/CCPA.h"
#include "screens/PopUps.h"

namespace screens {

ENGINE_TYPE(OfferwallConfirmationView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(IsMinor);
  ENGINE_METHODS(OnOpenOfferwallClicked);
}

void OfferwallConfirmationView::OnEnable() {
  if (monetisation::CCPA::isMinor()) IsMinor.Invoke();
}

void OfferwallConfirmationView::OnOpenOfferwallClicked() {
  PopUps::Close(Owner());
  if (auto* ads = framework::Tovra::Ads()) ads->ShowOfferwall();
}

}  // namespace screens
