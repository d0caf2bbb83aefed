#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "services/AdNetwork.h"

namespace monetisation {

// Shows the ad network's videos and interstitials and tells how they ended. One interstitial is
// kept loaded. The game asks the framework's ToolAdsManager, never this.
class AdsManager final : public engine::Component {
 public:
  using Placement = services::AdPlacement;

  engine::Event<bool> onAdAvaible;
  // The placement, whether it was watched to the end, the name asked for, and the error or "".
  engine::Event<Placement, bool, std::string, std::string> onVideoAdHasEnded;
  engine::Event<> onInterstitialClicEvent, onInterstitialLoaded, onInterstitialOpened;
  // Whether it was shown, and the error or "".
  engine::Event<bool, std::string> onInterstitialClosed;

  bool adReady() const;
  bool interstitialReady() const;

  // Ignored while one plays.
  void ShowVideo(const std::string& placement);
  // Loads one instead when none is ready.
  void ShowInsterstitial(const std::string& placement);
  void LoadInterstitial();
  void GetOfferWallCredits() {}
  static void CreateSegment(int level);

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  void OnVideoOpened() { _videoOpened = true; }
  void OnVideoRewarded(Placement placement);
  void OnVideoClosed();
  void OnVideoFailed(std::string error);
  void OnInterstitialReady();
  void OnInterstitialLoadFailed(std::string error);
  void OnInterstitialShowFailed(std::string error);
  void OnInterstitialOpened() { onInterstitialOpened.Invoke(); }
  void OnInterstitialClicked() { onInterstitialClicEvent.Invoke(); }
  void OnInterstitialEnded();
  engine::Routine GiveUpUnopened();
  engine::Routine Reward();
  engine::Routine LoadAgain(double seconds);
  void EndVideo();

  bool _adPlaying = false, _videoOpened = false, _videoClosed = false, _rewarded = false;
  std::string _placementName;
  Placement _reward;
  float _audioVolume = 1;
  double _timeoutInterstitial = 1;
};

}  // namespace monetisation
