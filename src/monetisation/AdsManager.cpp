#include "monetisation/AdsManager.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/world/AudioSource.h"

namespace monetisation {

ENGINE_TYPE(AdsManager) {}

namespace {

// A video that has not opened by then never will.
constexpr double kVideoPatience = 10;
constexpr double kAfterClosing = 0.25;

services::AdNetwork& Network() {
  return engine::State<services::AdNetwork>();
}

}  // namespace

bool AdsManager::adReady() const {
  return Network().IsVideoReady();
}
bool AdsManager::interstitialReady() const {
  return Network().IsInterstitialReady();
}
void AdsManager::CreateSegment(int) {}

void AdsManager::OnEnable() {
  services::AdNetwork& network = Network();
  network.onVideoOpened.Add(this, &AdsManager::OnVideoOpened);
  network.onVideoRewarded.Add(this, &AdsManager::OnVideoRewarded);
  network.onVideoClosed.Add(this, &AdsManager::OnVideoClosed);
  network.onVideoShowFailed.Add(this, &AdsManager::OnVideoFailed);
  network.onInterstitialReady.Add(this, &AdsManager::OnInterstitialReady);
  network.onInterstitialLoadFailed.Add(this, &AdsManager::OnInterstitialLoadFailed);
  network.onInterstitialShowFailed.Add(this, &AdsManager::OnInterstitialShowFailed);
  network.onInterstitialOpened.Add(this, &AdsManager::OnInterstitialOpened);
  network.onInterstitialClicked.Add(this, &AdsManager::OnInterstitialClicked);
  network.onInterstitialClosed.Add(this, &AdsManager::OnInterstitialEnded);
}

void AdsManager::OnStart() {
  LoadInterstitial();
}

void AdsManager::OnDisable() {
  services::AdNetwork& network = Network();
  network.onVideoOpened.Remove(this, &AdsManager::OnVideoOpened);
  network.onVideoRewarded.Remove(this, &AdsManager::OnVideoRewarded);
  network.onVideoClosed.Remove(this, &AdsManager::OnVideoClosed);
  network.onVideoShowFailed.Remove(this, &AdsManager::OnVideoFailed);
  network.onInterstitialReady.Remove(this, &AdsManager::OnInterstitialReady);
  network.onInterstitialLoadFailed.Remove(this, &AdsManager::OnInterstitialLoadFailed);
  network.onInterstitialShowFailed.Remove(this, &AdsManager::OnInterstitialShowFailed);
  network.onInterstitialOpened.Remove(this, &AdsManager::OnInterstitialOpened);
  network.onInterstitialClicked.Remove(this, &AdsManager::OnInterstitialClicked);
  network.onInterstitialClosed.Remove(this, &AdsManager::OnInterstitialEnded);
  if (_adPlaying) EndVideo();
}

// --- Rewarded videos -----------------------------------------------------------------------------

void AdsManager::ShowVideo(const std::string& placement) {
  if (_adPlaying) return;
  if (!adReady()) {
    onVideoAdHasEnded.Invoke({}, false, "AdNotReady", "");
    onAdAvaible.Invoke(false);
    return;
  }
  _placementName = placement;
  _adPlaying = true;
  _videoOpened = _videoClosed = _rewarded = false;
  _audioVolume = engine::AudioListener::Volume();
  engine::AudioListener::SetVolume(0);
  StartRoutine(GiveUpUnopened());
  Network().ShowVideo(placement);
}

engine::Routine AdsManager::GiveUpUnopened() {
  double start = engine::Time::SinceStartup();
  while (_adPlaying && !_videoOpened) {
    if (engine::Time::SinceStartup() - start > kVideoPatience) {
      OnVideoFailed("Timeout");
      co_return;
    }
    co_await engine::NextFrame();
  }
}

void AdsManager::EndVideo() {
  _adPlaying = false;
  engine::AudioListener::SetVolume(_audioVolume);
}

void AdsManager::OnVideoRewarded(Placement placement) {
  engine::Log::Info("AdFinished");
  _rewarded = true;
  _reward = std::move(placement);
  StartRoutine(Reward());
}

engine::Routine AdsManager::Reward() {
  while (!_videoClosed) co_await engine::NextFrame();
  co_await engine::RealSeconds(kAfterClosing);
  onVideoAdHasEnded.Invoke(_reward, true, _placementName, "");
}

void AdsManager::OnVideoClosed() {
  if (!_adPlaying) return;
  _videoClosed = true;
  EndVideo();
  if (!_rewarded) onVideoAdHasEnded.Invoke({}, false, _placementName, "");
}

void AdsManager::OnVideoFailed(std::string error) {
  if (!_adPlaying) return;
  EndVideo();
  onVideoAdHasEnded.Invoke({}, false, _placementName, error);
}

// --- Interstitials -------------------------------------------------------------------------------

void AdsManager::ShowInsterstitial(const std::string& placement) {
  if (interstitialReady()) {
    Network().ShowInterstitial(placement);
  } else {
    LoadInterstitial();
  }
}

void AdsManager::LoadInterstitial() {
  Network().LoadInterstitial();
}

void AdsManager::OnInterstitialReady() {
  _timeoutInterstitial = 1;
  onInterstitialLoaded.Invoke();
}

void AdsManager::OnInterstitialLoadFailed(std::string error) {
  engine::Log::Info("InterstitialAdLoadFailedEvent");
  onInterstitialClosed.Invoke(false, error);
  _timeoutInterstitial *= 2;
  StartRoutine(LoadAgain(_timeoutInterstitial));
}

engine::Routine AdsManager::LoadAgain(double seconds) {
  co_await engine::RealSeconds(seconds);
  LoadInterstitial();
}

void AdsManager::OnInterstitialShowFailed(std::string error) {
  onInterstitialClosed.Invoke(false, error);
  LoadInterstitial();
}

void AdsManager::OnInterstitialEnded() {
  onInterstitialClosed.Invoke(true, "");
  LoadInterstitial();
}

}  // namespace monetisation
