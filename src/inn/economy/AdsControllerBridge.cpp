/*
 * Plays a rewarded or an interstitial ad and reports how it ended. Whichever way a request goes,
 * bypassed, unavailable or played, it ends in OnGeneralAdFinished, which updates the statistics or
 * shows the warning and then calls the caller back.
 */
#include "inn/economy/AdsControllerBridge.h"

#include "engine/platform/Log.h"
#include "framework/popups/PopUps.h"
#include "framework/tools/Tovra.h"
#include "monetisation/ToolAdsManager.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {

using framework::Tovra;

void AdsControllerBridge::ShowGeneralAd(Callback callback, const std::string& placementName,
                                        AdCategory category, bool bypass) {
  // Skips the ads service altogether, yet still raises the watch counts.
  if (bypass) {
    OnGeneralAdFinished(callback, true);
  } else if (category == AdCategory::Interstitial) {
    ShowInterstitialAd(std::move(callback), placementName);
  } else {
    ShowRewardedAd(std::move(callback), placementName);
  }
}

void AdsControllerBridge::ShowRewardedAd(Callback callback, const std::string& placementName) {
  engine::Log::Info("Playing Rewarded: " + placementName);
  auto* ads = Tovra::Ads();
  // With no ad to play the callback runs before this call returns, so callers must be ready for an
  // immediate answer.
  if (!ads || !ads->IsAdAvaible()) return OnGeneralAdFinished(callback, false);
  ads->ShowVideoAd(
      [callback = std::move(callback)](const monetisation::PlacementReward&, bool completed) {
        OnGeneralAdFinished(callback, completed);
      },
      placementName);
}

void AdsControllerBridge::ShowInterstitialAd(Callback callback, const std::string& placementName) {
  engine::Log::Info("Playing interstitial");
  auto* ads = Tovra::Ads();
  if (!ads || !ads->IsInterstitialAvaible()) return OnGeneralAdFinished(callback, false);
  ads->ShowInterstitial(
      [callback = std::move(callback)](bool shown) { OnGeneralAdFinished(callback, shown); },
      placementName);
}

void AdsControllerBridge::OnGeneralAdFinished(const Callback& callback, bool completed) {
  if (completed) {
    auto* statistics = toolkit::StatisticsController::Instance();
    statistics->ReportStatistic("WatchAds", 1);
    statistics->ReportPersistentStatistic("DailyAds", 1);
    statistics->ReportPersistentStatistic("AchievementAds", 1);
  } else {
    framework::PopUps::Present("WarningAdNotAvailable");
  }
  // An empty callback is allowed, for callers that don't need the result.
  if (callback) callback(completed);
}

}  // namespace inn
