#pragma once

#include <optional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/platform/DeviceServices.h"
#include "services/AdImpressions.h"
#include "services/AdNetwork.h"

namespace framework {
class BasicSetupData;
}

namespace monetisation {

// Tells the ad network about the player's privacy and starts it, once each launch. Then shows its
// videos and interstitials and tells how they ended; one interstitial is kept loaded. The game asks
// the framework's ToolAdsManager, never this.
class AdsManager final : public engine::Component {
 public:
  using Placement = services::AdPlacement;

  engine::Event<bool> onAdAvaible;
  // The placement, whether it was watched to the end, the name asked for, and the error or "".
  engine::Event<Placement, bool, std::string, std::string> onVideoAdHasEnded;
  engine::Event<> onInterstitialClicEvent, onInterstitialLoaded, onInterstitialOpened;
  // Whether it was shown, and the error or "". Also when one can't be loaded, unless another is on
  // the screen.
  engine::Event<bool, std::string> onInterstitialClosed;

  bool adReady() const;
  bool interstitialReady() const;
  // From the call that shows one until its end was told.
  bool IsShowingVideo() const { return _adPlaying; }
  bool IsShowingInterstitial() const { return _interstitialPlaying; }

  // Ignored until the one before has told its end.
  void ShowVideo(const std::string& placement);
  // Loads one instead when none is ready.
  void ShowInsterstitial(const std::string& placement);
  void LoadInterstitial();
  void GetOfferWallCredits() {}
  static void CreateSegment(int level);
  // Reports what the advertisement earned, and counts it.
  static void ImpressionSuccessEventIronSourceAnalytics(const services::AdImpression& impression);
  // On testers' devices.
  static void OpenTestSuite();

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnPause(bool paused) override;

 private:
  engine::Routine SetUp();
  engine::Routine WatchReadiness();
  void OnImpression(const services::AdImpression& impression) {
    ImpressionSuccessEventIronSourceAnalytics(impression);
  }
  void OnStarted() { LoadInterstitial(); }
  static void TellPrivacy(const framework::BasicSetupData* data);
  static void TellConsent();

  void OnVideoUnavailable();
  void OnVideoOpened();
  void OnVideoRewarded(Placement placement);
  void OnVideoClosed();
  void OnVideoFailed(std::string error);
  engine::Routine FollowVideo();
  void EndVideo();
  void RestoreOrientation();

  void OnInterstitialReady();
  void OnInterstitialLoadFailed(std::string error);
  void OnInterstitialShowFailed(std::string error);
  void OnInterstitialOpened();
  void OnInterstitialClicked();
  void OnInterstitialEnded();
  engine::Routine LoadAgain(double seconds);
  engine::Routine AwaitInterstitial();

  bool _adLastCheckedReady = false;
  bool _adPlaying = false, _videoOpened = false, _videoClosed = false;
  engine::RoutineHandle _following;
  std::string _placementName;
  std::optional<Placement> _reward;
  float _audioVolume = 1;
  engine::ScreenOrientation _originalScreenOrientation = engine::ScreenOrientation::Portrait;
  double _timeoutInterstitial = 1;
  bool _interstitialPlaying = false, _interstitialOpened = false;
  engine::RoutineHandle _awaiting;
};

}  // namespace monetisation
