/*
 * Connects the buttons of a test scene to the ad manager and logs what its callbacks report. The
 * callbacks capture nothing, so they don't depend on this component still existing when an ad
 * answers. Close destroys the whole object that carries it.
 */
#include "monetisation/test.h"

#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/tools/Tovra.h"
#include "monetisation/ToolAdsManager.h"

namespace monetisation {

using engine::Log::Info;
using framework::Tovra;

ENGINE_TYPE(test) {
  type.Base<engine::Component>();
  ENGINE_METHODS(onClickRewarded, onClickInstertitial, Close);
}

void test::onClickRewarded(std::string placementName) {
  Tovra::Ads()->ShowVideoAd(
      [](const PlacementReward&, bool completed) {
        Info("Video Reward: {}", engine::ToText(completed));
      },
      placementName);
}

// Requests a load only, and hands over the reward and close callbacks along with it.
void test::onClickInstertitial() {
  Tovra::Ads()->LoadInterstitial([] { Info("Interstitial Loaded!"); },
                                 [] { Info("Interstitial Reward!"); },
                                 [](bool) { Info("Interstitial Closed!"); });
}

void test::Close() {
  engine::Destroy(Owner());
}

}  // namespace monetisation
