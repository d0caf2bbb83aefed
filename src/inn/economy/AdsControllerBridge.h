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

  // Each caller hears how its own ad ended. With `bypass` none is shown and it counts as seen.
  static void ShowGeneralAd(Callback callback, const std::string& placementName,
                            AdCategory category, bool bypass = false);

 private:
  static void ShowRewardedAd(Callback callback, const std::string& placementName);
  static void ShowInterstitialAd(Callback callback, const std::string& placementName);
  static void OnGeneralAdFinished(const Callback& callback, bool completed);
};

}  // namespace inn
