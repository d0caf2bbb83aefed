#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "services/Answers.h"

namespace services {

// What a rewarded video at some point of the game pays. Empty when none was shown.
struct AdPlacement {
  std::string placementName;
  std::string rewardName;
  int rewardAmount = 0;
  bool capped = false;
};

// The placements that the network knows: services/AdPlacements.
class AdPlacements : public engine::DataAsset {
 public:
  std::vector<AdPlacement> placements;
};

// Tells the network about the player, in broad terms.
struct AdSegment {
  std::string name;
  int level = 0;
  int age = 0;
};

// Rewarded videos and interstitials; `State<AdNetwork>()`. What it must know of the player's
// privacy comes before `Start`; until then there are no ads. This stand-in has sponsors of its own:
// a card with a countdown over everything, which keeps all touches to itself. A video is paid for
// when its countdown ends; an interstitial can be closed at once.
class AdNetwork {
 public:
  Answers answers = Answers::Normally;
  float delay = 0;  // seconds before a card opens
  float videoSeconds = 5;
  // Tests take them away.
  bool hasVideos = true, hasInterstitials = true;

  // What it was told.
  std::vector<std::pair<std::string, std::string>> metaData;
  std::optional<bool> consent;
  AdSegment segment;
  std::string userId;

  engine::Event<> onStarted;
  void Start(const std::string& appKey);
  bool IsStarted() const { return _started; }
  // The app went to the background or came back. A countdown waits for the player.
  void OnPause(bool paused) { _isPaused = paused; }
  bool IsPaused() const { return _isPaused; }
  // For testers: a card that pays nothing.
  void OpenTestSuite() { Open(false, ""); }

  engine::Event<> onVideoUnavailable;
  engine::Event<> onVideoOpened, onVideoClosed;
  engine::Event<AdPlacement> onVideoRewarded;  // before it is closed
  engine::Event<std::string> onVideoShowFailed;
  engine::Event<> onInterstitialReady, onInterstitialOpened, onInterstitialClicked;
  engine::Event<> onInterstitialClosed;
  engine::Event<std::string> onInterstitialLoadFailed, onInterstitialShowFailed;

  bool IsVideoReady() const { return _started && hasVideos && !IsShowing(); }
  void ShowVideo(const std::string& placement);
  bool IsInterstitialReady() const { return _interstitialLoaded && !IsShowing(); }
  void LoadInterstitial();
  void ShowInterstitial(const std::string& placement);

  // A card is open or about to be.
  bool IsShowing() const { return _card != nullptr; }
  // None for a placement that it doesn't know.
  const AdPlacement* Placement(const std::string& name) const;

 private:
  void Open(bool pays, const std::string& placement);

  engine::Ref<engine::SceneObject> _card;
  bool _started = false;
  bool _isPaused = false;
  bool _interstitialLoaded = false;
};

}  // namespace services
