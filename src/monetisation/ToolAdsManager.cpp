/*
 * Stands between the game and the ad sources. A request parks its callbacks in members, and the
 * events of AdsManager and TapJoyOfferwall, wired up in Init, later take them out and call them.
 * Loading and showing an interstitial have separate callbacks, so one can be prepared while
 * another is in use. Offerwall credits go another way: they are added to a persistent variable,
 * and OnFrame hands them out once somebody listens.
 */
#include "monetisation/ToolAdsManager.h"

#include <utility>

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "online/FirebaseManager.h"
#include "online/TNAnalyticsAdapter.h"
#include "services/CCPA.h"

namespace monetisation {

using framework::NTimeManager;
using framework::SaveManager;
using framework::VariableBase;
using online::FirebaseManager;
using online::TNAnalyticsAdapter;
using services::CCPA;

namespace {
constexpr const char* kCredit = "Economy:OfferwallCredit";
}

ENGINE_TYPE(ToolAdsManager) {
  type.Base<framework::TovraToolManager>();
  ENGINE_FIELDS(_adsManager, _offerwallManager);
  type.Field("loaderObject", &ToolAdsManager::_loaderObject);
}

// Old listeners are ended first, so running Init again doesn't make each event arrive twice. The
// new ones last while the component is enabled.
void ToolAdsManager::Init() {
  EndListening();
  auto me = WhileEnabled(this);
  if (_adsManager) {
    _adsManager->onAdAvaible.Add(me, &ToolAdsManager::OnAdStatusChanged);
    _adsManager->onVideoAdHasEnded.Add(me, &ToolAdsManager::OnVideoHasFinished);
    _adsManager->onInterstitialClicEvent.Add(me, &ToolAdsManager::OnInterstitialClicked);
    _adsManager->onInterstitialLoaded.Add(me, &ToolAdsManager::OnInterstitialLoaded);
    _adsManager->onInterstitialOpened.Add(me, &ToolAdsManager::OnInterstitialShowed);
    _adsManager->onInterstitialClosed.Add(me, &ToolAdsManager::OnInterstitialClosed);
  }
  if (_offerwallManager) {
    _offerwallManager->onOfferwallCreditAvaible.Add(me, &ToolAdsManager::OnOfferwallCreditReceived);
  }
  _isShowingAds = false;
}

// --- Rewarded videos -----------------------------------------------------------------------------

void ToolAdsManager::ShowVideoAd(VideoEnd ended, const std::string& placement) {
  // The refusal comes before _videoEnd is touched; otherwise the second caller would replace the
  // callback of the video that is still running.
  if (_adsManager && _adsManager->IsShowingVideo()) return ended({placement, "", 0}, false);
  _videoEnd = std::move(ended);
  _isShowingAds = true;
  if (!_adsManager) return;
  SaveManager::SetGlobalVar("LastVideoAdShown", NTimeManager::CurrentTime());
  // The loader stays visible until OnVideoHasFinished hides it.
  if (_loaderObject) _loaderObject->SetActive(true);
  _adsManager->ShowVideo(placement);
}

void ToolAdsManager::OnVideoHasFinished(services::AdPlacement placement, bool completed,
                                        std::string name, std::string error) {
  // The default placement takes the name that came with the event: "DefaultRewardedVideo" with the
  // name "DoubleTip" is reported as "DoubleTip". Other placements keep their own name.
  PlacementReward reward{
      placement.placementName == "DefaultRewardedVideo" ? name : placement.placementName,
      placement.rewardName, static_cast<double>(placement.rewardAmount)};
  engine::Log::Info("Tovra OnVideoHasFinished");
  if (_loaderObject) _loaderObject->SetActive(false);
  bool failed = !error.empty();
  // An error outranks the completed flag: with an error text the status is "Error" and "-1", even
  // if completed is true. Without one it is "1" for a completed video and "0" for a cancelled one.
  FirebaseManager::SendEvents("AdPlacement_Video", {{"PlacementName", reward.PlacementName},
                                                    {"Error", failed ? error : "0"},
                                                    {"Status", failed      ? "Error"
                                                               : completed ? "Completed"
                                                                           : "Cancelled"},
                                                    {"StatusID", failed      ? "-1"
                                                                 : completed ? "1"
                                                                             : "0"}});
  // The callback may ask for the next video.
  _isShowingAds = false;
  // The member is emptied before the call, so a callback that starts another video can store a new
  // one there without it being wiped afterwards.
  std::exchange(_videoEnd, nullptr)(reward, completed);
  AdsManager::CreateSegment(2);
  if (completed) TNAnalyticsAdapter::SendEvent("AdWatched", {{"placement", reward.PlacementName}});
}

int ToolAdsManager::GetRewardVideoAd(const std::string& placement) const {
  auto* known = engine::State<services::AdNetwork>().Placement(placement);
  return known ? known->rewardAmount : -1;
}

bool ToolAdsManager::IsAdAvaible() const {
  return _adsManager && _adsManager->adReady();
}

bool ToolAdsManager::IsAdCappedAvailable(const std::string& placement) const {
  auto* known = engine::State<services::AdNetwork>().Placement(placement);
  // A placement that the network doesn't know counts as not capped. Whether an ad is ready is a
  // separate question, answered by IsAdAvaible.
  return !known || !known->capped;
}

// --- Interstitials -------------------------------------------------------------------------------

void ToolAdsManager::ShowInterstitial(Closed closed, const std::string& placement) {
  // As with videos, the refusal leaves the callbacks of the interstitial on the screen untouched.
  if (CCPA::isMinor() || (_adsManager && _adsManager->IsShowingInterstitial())) {
    closed(false);
    return;
  }
  _closed = std::move(closed);
  // The callback given at loading moves on to this showing, and _shown is free for the next load.
  // The load's own end callback is dropped, as from here on the end belongs to _closed.
  _opened = std::exchange(_shown, nullptr);
  _notLoaded = nullptr;
  if (_adsManager) _adsManager->ShowInsterstitial(placement);
}

void ToolAdsManager::LoadInterstitial(Callback loaded, Callback shown, Closed closed) {
  if (CCPA::isMinor() || !_adsManager) return;
  // The callbacks are stored before the load begins, so even an answer that comes during the call
  // finds them. They replace those of an earlier load that were not called yet.
  _loaded = std::move(loaded);
  _shown = std::move(shown);
  _notLoaded = std::move(closed);
  _adsManager->LoadInterstitial();
}

bool ToolAdsManager::IsInterstitialAvaible() const {
  return _adsManager && _adsManager->interstitialReady();
}

void ToolAdsManager::OnInterstitialClicked() {
  // A click action serves once and must be set again for the next interstitial. An empty one is
  // simply silent.
  std::exchange(_clicked, nullptr)();
}
void ToolAdsManager::OnInterstitialLoaded() {
  std::exchange(_loaded, nullptr)();
}
void ToolAdsManager::OnInterstitialShowed() {
  std::exchange(_opened, nullptr)();
}
void ToolAdsManager::OnInterstitialClosed(bool shown, std::string) {
  // Who waits for one to be shown comes before who wanted it loaded.
  std::exchange(_closed ? _closed : _notLoaded, nullptr)(shown);
}

// --- Offerwall -----------------------------------------------------------------------------------

void ToolAdsManager::ShowOfferwall(Callback opened) {
  _offerwallOpened = std::move(opened);
  if (!_offerwallManager) return;
  // Removing before adding keeps a single subscription, however often the wall is asked for.
  _offerwallManager->onOfferwallLoadedS.Remove(this, &ToolAdsManager::OnOfferwallOpen);
  _offerwallManager->onOfferwallLoadedS.Add(this, &ToolAdsManager::OnOfferwallOpen);
  if (_adsManager) _offerwallManager->ShowOfferwall();
}

void ToolAdsManager::CheckOfferwallCredits() {
  if (_adsManager) _adsManager->GetOfferWallCredits();
}

void ToolAdsManager::OnOfferwallCreditReceived(int amount) {
  // Credits add up while nobody takes them: 50 waiting and 20 new make 70. Zero and negative
  // amounts are ignored.
  if (amount <= 0) return;
  SaveManager::SetPersistentVariable(kCredit,
                                     SaveManager::GetPersistentVariable<int>(kCredit) + amount);
  SaveManager::SaveThisFrame();
  // Tries to hand the credit out at once instead of in the next frame.
  OnFrame();
}

// A credit waits in the save until somebody takes it.
void ToolAdsManager::OnFrame() {
  if (onOfferwallCreditAvaible.IsEmpty()) return;
  int amount = SaveManager::GetPersistentVariable<int>(kCredit);
  if (amount <= 0) return;
  // Cleared before the listeners run. If one of them led back here, the same credit would
  // otherwise be paid twice.
  SaveManager::SetPersistentVariable(kCredit, 0);
  onOfferwallCreditAvaible.Invoke(&ToolAdsManager::Paid, amount);
}

// Listeners receive this as an action and call it with the variable to be paid: 100 and an amount
// of 20 give 120. With a null variable the credit is only reported.
void ToolAdsManager::Paid(VariableBase* variable, int amount) {
  FirebaseManager::SendEvents("Ad_Offerwall", {{"RewardAmount", amount}});
  if (variable) variable->SetValue(variable->GetValue<int>() + amount);
}

}  // namespace monetisation
