#include "monetisation/TapJoyOfferwall.h"

#include "engine/core/GameRun.h"
#include "monetisation/CCPA.h"
#include "services/OfferwallService.h"

namespace monetisation {

ENGINE_TYPE(TapJoyOfferwall) {}

void TapJoyOfferwall::OnCreate() {
  auto& service = engine::State<services::OfferwallService>();
  service.onCredit.Add(this, &TapJoyOfferwall::OnCredit);
  service.onLoaded.Add(this, &TapJoyOfferwall::OnLoaded);
}

void TapJoyOfferwall::ShowOfferwall() {
  if (!CCPA::isMinor()) engine::State<services::OfferwallService>().Open();
}

}  // namespace monetisation
