#include "inn/economy/AdsControllerBridge.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/popups/PopUps.h"
#include "framework/tools/Tovra.h"
#include "monetisation/ToolAdsManager.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {

using framework::Tovra;

namespace {

struct Waiting {
  AdsControllerBridge::Callback callback;
};

}  // namespace

void AdsControllerBridge::ShowGeneralAd(Callback callback, const std::string& placementName,
                                        AdCategory category, bool bypass) {
  engine::State<Waiting>().callback = std::move(callback);
  if (bypass) {
    OnGeneralAdFinished(true);
  } else if (category == AdCategory::Interstitial) {
    ShowInterstitialAd(placementName);
  } else {
    ShowRewardedAd(placementName);
  }
}

void AdsControllerBridge::ShowRewardedAd(const std::string& placementName) {
  engine::Log::Info("Playing Rewarded: " + placementName);
  auto* ads = Tovra::Ads();
  if (ads && ads->IsAdAvaible()) {
    ads->ShowVideoAd([](const monetisation::PlacementReward&,
                        bool completed) { OnGeneralAdFinished(completed); },
                     placementName);
    return;
  }
  ShowAdFailed();
  Answer(false);
}

void AdsControllerBridge::ShowInterstitialAd(const std::string& placementName) {
  engine::Log::Info("Playing interstitial");
  auto* ads = Tovra::Ads();
  if (ads && ads->IsInterstitialAvaible()) {
    ads->ShowInterstitial([](bool completed) { OnGeneralAdFinished(completed); }, placementName);
    return;
  }
  ShowAdFailed();
  Answer(false);
}

void AdsControllerBridge::OnGeneralAdFinished(bool completed) {
  if (completed) {
    auto* statistics = toolkit::StatisticsController::Instance();
    statistics->ReportStatistic("WatchAds", 1);
    statistics->ReportPersistentStatistic("DailyAds", 1);
    statistics->ReportPersistentStatistic("AchievementAds", 1);
  } else {
    ShowAdFailed();
  }
  Answer(completed);
}

void AdsControllerBridge::ShowAdFailed() {
  framework::PopUps::Present("WarningAdNotAvailable");
}

void AdsControllerBridge::Answer(bool completed) {
  // It may ask for the next ad.
  Callback callback = engine::State<Waiting>().callback;
  if (callback) callback(completed);
}

}  // namespace inn
