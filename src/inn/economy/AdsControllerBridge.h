#pragma once

#include <functional>
#include <string>

#include "inn/economy/AdType.h"

namespace inn {

// Shows the game's ads, counts those that were watched, and tells the player when there is none.
class AdsControllerBridge {
 public:
  // `true`: the ad was seen to its end.
  using Callback = std::function<void(bool completed)>;

  // Only the latest caller hears how it ended. With `bypass` no ad is shown and it counts as seen.
  static void ShowGeneralAd(Callback callback, const std::string& placementName,
                            AdCategory category, bool bypass = false);

 private:
  static void ShowRewardedAd(const std::string& placementName);
  static void ShowInterstitialAd(const std::string& placementName);
  static void OnGeneralAdFinished(bool completed);
  static void ShowAdFailed();
  static void Answer(bool completed);
};

}  // namespace inn
