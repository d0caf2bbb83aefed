/*
 * Starts the ad network with the player's privacy settings, then runs videos and interstitials as
 * two separate flows. A video goes from ShowVideo to FollowVideo, a routine that watches what the
 * network's event handlers record and announces a normal end, so that reward and closing may
 * arrive in either order. An interstitial is driven by its events directly, with a routine only
 * for the timeout. Both flows share one remembered screen orientation.
 */
#include "monetisation/AdsManager.h"

#include <algorithm>

#include "devtools/cheats/CheatsManager.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/world/AudioSource.h"
#include "framework/save/KeysFile.h"
#include "framework/save/SaveManager.h"
#include "framework/start/BasicSetupData.h"
#include "monetisation/TenjinManager.h"
#include "online/FirebaseManager.h"
#include "online/TNAnalyticsAdapter.h"
#include "services/AttributionService.h"
#include "services/CCPA.h"
#include "services/ConsentPlatform.h"

namespace monetisation {

using online::TNAnalyticsAdapter;
using services::CCPA;
namespace Log = engine::Log;
using framework::AdmobContentRating;
using framework::SaveManager;

ENGINE_TYPE(AdsManager) {}

namespace {

// An ad that has not opened by then never will.
constexpr double kOpeningPatience = 10;
// Networks may tell the reward after the video has closed.
constexpr double kRewardPatience = 2;
constexpr double kAfterClosing = 0.25;
constexpr double kReadinessPause = 5;
constexpr int kUnknownAge = 99;
// This network's number in the consent platform's list.
constexpr std::string_view kConsentNumber = "2878";
constexpr const char* kTestSuite = "is_test_suite";

// What the networks call a child; each wants its own word.
constexpr const char* kChildFlags[] = {"do_not_sell",
                                       "is_deviceid_optout",
                                       "is_child_directed",
                                       "VantorAds_COPPA",
                                       "Google_Family_Self_Certified_SDKS",
                                       "AdMob_TFCD",
                                       "AdMob_TFUA"};
constexpr const char* kMoreChildFlags[] = {
    "Meta_Mixed_Audience", "AppLovin_AgeRestrictedUser", "BidMachine_COPPA",     "Chartboost_Coppa",
    "DT_IsChild",          "HyprMX_ageRestricted",       "InMobi_AgeRestricted", "Vungle_coppa",
    "Mintegral_COPPA",     "LevelPlay_ChildDirected",    "Moloco_COPPA"};

services::AdNetwork& Network() {
  return engine::State<services::AdNetwork>();
}

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

// Only appends, so a key told twice leaves two entries.
void Tell(const char* key, const char* value) {
  Network().metaData.emplace_back(key, value);
}

// Teen is the answer for missing data, for an audience that isn't global and for minors, whatever
// rating is configured. The configured one counts only for the rest.
const char* Rating(const framework::BasicSetupData* data) {
  if (data && data->isGlobalAudience && !CCPA::isMinor()) {
    switch (data->admobRating) {
      case AdmobContentRating::ParentalGuidance:
        return "MAX_AD_CONTENT_RATING_PG";
      case AdmobContentRating::MatureAudience:
        return "MAX_AD_CONTENT_RATING_MA";
      case AdmobContentRating::General:
        return "MAX_AD_CONTENT_RATING_G";
      case AdmobContentRating::Teen:
        break;
    }
  }
  return "MAX_AD_CONTENT_RATING_T";
}

// Anybody, and another one at each launch.
std::string RandomUserId() {
  std::string id;
  // Seven numbers joined by these separators. With four digits each, the groups have 4, 4, 12 and
  // 8 digits.
  for (const char* separator : {"-", "-", "", "", "-", "", ""}) {
    id += engine::ToText(engine::Random::Range(1000, 10000)) + separator;
  }
  return id;
}

// Numbers separated by dots.
bool Lists(std::string_view numbers, std::string_view wanted) {
  // Compares whole numbers, so "12878" doesn't count as "2878". For "12.2878" the first pass
  // compares "12" and drops three characters, and the second one matches. The last number has no
  // dot; there both minimums stop at the length and the view becomes empty, which ends the loop.
  while (!numbers.empty()) {
    size_t dot = std::min(numbers.find('.'), numbers.size());
    if (numbers.substr(0, dot) == wanted) return true;
    numbers.remove_prefix(std::min(dot + 1, numbers.size()));
  }
  return false;
}

void Toast(const char* text) {
  engine::Platform::Current().device.toasts->Show(text);
}

}  // namespace

bool AdsManager::adReady() const {
  return Network().IsVideoReady();
}
bool AdsManager::interstitialReady() const {
  return Network().IsInterstitialReady();
}

void AdsManager::OnEnable() {
  auto me = WhileEnabled(this);
  services::AdNetwork& network = Network();
  network.onStarted.Add(me, &AdsManager::OnStarted);
  engine::State<services::AdImpressions>().onImpression.Add(me, &AdsManager::OnImpression);
  network.onVideoUnavailable.Add(me, &AdsManager::OnVideoUnavailable);
  network.onVideoOpened.Add(me, &AdsManager::OnVideoOpened);
  network.onVideoRewarded.Add(me, &AdsManager::OnVideoRewarded);
  network.onVideoClosed.Add(me, &AdsManager::OnVideoClosed);
  network.onVideoShowFailed.Add(me, &AdsManager::OnVideoFailed);
  network.onInterstitialReady.Add(me, &AdsManager::OnInterstitialReady);
  network.onInterstitialLoadFailed.Add(me, &AdsManager::OnInterstitialLoadFailed);
  network.onInterstitialShowFailed.Add(me, &AdsManager::OnInterstitialShowFailed);
  network.onInterstitialOpened.Add(me, &AdsManager::OnInterstitialOpened);
  network.onInterstitialClicked.Add(me, &AdsManager::OnInterstitialClicked);
  network.onInterstitialClosed.Add(me, &AdsManager::OnInterstitialEnded);
}

void AdsManager::OnStart() {
  StartRoutine(SetUp());
}

void AdsManager::OnDisable() {
  // A video cut off here would otherwise leave the game silent, since ShowVideo sets the volume to
  // 0. With the flag cleared, a late reward or closing is ignored.
  if (_adPlaying) EndVideo();
  _adPlaying = _interstitialPlaying = false;
}

void AdsManager::OnPause(bool paused) {
  Network().OnPause(paused);
}

// --- Starting the network ------------------------------------------------------------------------

engine::Routine AdsManager::SetUp() {
  co_await engine::NextFrame();
  auto* data = engine::Assets::Load<framework::BasicSetupData>("BasicPackage/BasicSetupData");
  if (!data) {
    Log::Warning(
        "BasicSetupData not found in Resources/BasicPackage. Please create one using the "
        "Tovrane/BasicPackage/Create Basic Setup Data menu");
  }
  // Read here as well as in ShowVideo, because an interstitial can reach RestoreOrientation before
  // any video was shown.
  _originalScreenOrientation = engine::Platform::Current().device.info->Facts().orientation;
  std::map<std::string, int> cheats;
  // The key goes two ways: to the network as metadata, and into the global variables, where
  // OpenTestSuite looks for it.
  if (devtools::CheatsManager::CheckSubscribeMe(cheats)) {
    SaveManager::SetGlobalVar(kTestSuite, true);
    Tell(kTestSuite, "enable");
  }
  // Privacy, consent, user id and segment are all written before Start, so that the network has
  // them from the beginning. Keep new settings above that call too.
  TellPrivacy(data);
  CreateSegment(1);
  Tell("Facebook_IS_CacheFlag", "IMAGE");
#ifdef __ANDROID__
  Network().Start(DazozEvuvazade::KeysFile::Ironsource_AndroidNormal);
#else
  Network().Start(DazozEvuvazade::KeysFile::Ironsource_IOSNormal);
#endif
  // The watch has no end, so nothing placed after this line would run.
  co_await WatchReadiness();
}

void AdsManager::TellPrivacy(const framework::BasicSetupData* data) {
  bool isMinor = CCPA::isMinor();
  const char* flag = isMinor ? "true" : "false";
  for (const char* key : kChildFlags) Tell(key, flag);
  Tell("AdMob_MaxContentRating", Rating(data));
  Tell("Meta_IS_CacheFlag", "ALL");
  for (const char* key : kMoreChildFlags) Tell(key, flag);
  Tell("Pangle_COPPA", isMinor ? "1" : "0");
  Tell("Yandex_COPPA", flag);
  // For a minor neither consent nor a user id is passed on, and the stored "ADID" stays as it is.
  if (isMinor) return;
  TellConsent();
  Network().userId = RandomUserId();
  Stored().SetText("ADID", "");
}

void AdsManager::TellConsent() {
  using Consent = services::ConsentPlatform::Consent;
  std::string text = Stored().GetText("IABTCF_AddtlConsent");
  size_t separator = text.find('~');
  if (separator != std::string::npos) {
    std::string version = text.substr(0, separator);
    // Another version, like an unknown status further down, leaves the network's consent as it was
    // instead of writing false.
    if (version != "1" && version != "2") return;
    std::string numbers = text.substr(separator + 1);
    // The text has the form version~numbers, perhaps with another part behind a second separator.
    // From "2~12.2878~dv.5" only "12.2878" is searched, which gives consent. Without a second
    // separator the whole rest is searched. The temporary from substr lives until the end of the
    // statement, long enough for the view that Lists takes.
    Network().consent = Lists(numbers.substr(0, numbers.find('~')), kConsentNumber);
    return;
  }
  Consent status = engine::State<services::ConsentPlatform>().ConsentStatus();
  if (status == Consent::Unknown) return;
  // Without a list of networks only a player who need not be asked agrees.
  bool consent = status == Consent::NotRequired;
  Log::Info("{} {}", consent ? "true" : "false", text.empty() ? 1 : 0);
  Network().consent = consent;
}

// Replaces the whole segment. The age is the one that AgeGateNumpad stores, or 99 when there is
// none yet.
void AdsManager::CreateSegment(int level) {
  Network().segment = {CCPA::isMinor() ? "minorUsers" : "adultUsers", level,
                       Stored().GetInt("PlayerAge", kUnknownAge)};
}

// Announces a video when readiness goes from false to true, which may be noticed about five
// seconds late. A drop seen here is only recorded; OnVideoUnavailable is what announces it.
// Handlers also set _adLastCheckedReady to false, so that the next check announces a video even if
// the network looked ready at every check.
engine::Routine AdsManager::WatchReadiness() {
  co_await engine::RealSeconds(0.1);
  while (true) {
    if (adReady() != _adLastCheckedReady) {
      _adLastCheckedReady = adReady();
      if (_adLastCheckedReady) {
        Log::Info("AdAvailable");
        onAdAvaible.Invoke(true);
      }
    }
    co_await engine::RealSeconds(kReadinessPause);
  }
}

void AdsManager::OpenTestSuite() {
  if (SaveManager::GetGlobalVar<bool>(kTestSuite)) {
    if (Network().IsStarted()) {
      Network().OpenTestSuite();
    } else {
      Log::Info("OpenTestSuite: Ironsource isn't initialized");
      Toast("Ironsource isn't initialized");
    }
    return;
  }
  Log::Info("OpenTestSuite: Ironsource isn't in debug mode");
  Toast("Ironsource isn't in debug mode");
  // The redeemed cheats are logged only where this preference exists; elsewhere the toast is all
  // that happens.
  if (!Stored().Has("CEMS")) {
    Log::Info("OpenTestSuite: the preference CEMS dont exist");
    return;
  }
  std::map<std::string, int> cheats;
  devtools::CheatsManager::CheckSubscribeMe(cheats);
  Log::Info("------------------");
  for (const auto& [name, count] : cheats) {
    Log::Info("The cheat \"{}\" has been redeemed {} time(s)", name, count);
  }
  Log::Info("------------------");
}

// --- Rewarded videos -----------------------------------------------------------------------------

void AdsManager::ShowVideo(const std::string& placement) {
  if (_adPlaying) return;
  if (!adReady()) {
    // A caller that waits for the end gets one even when nothing could be shown.
    onVideoAdHasEnded.Invoke({}, false, "AdNotReady", "");
    onAdAvaible.Invoke(false);
    return;
  }
  _placementName = placement;
  _adPlaying = true;
  // All state is reset and the routine started before the network is asked, so that events raised
  // during that call already meet the new video's state.
  _videoOpened = _videoClosed = false;
  _reward.reset();
  _originalScreenOrientation = engine::Platform::Current().device.info->Facts().orientation;
  // Has to be read before muting, or EndVideo would restore 0.
  _audioVolume = engine::AudioListener::Volume();
  engine::AudioListener::SetVolume(0);
  // After a failure the old routine notices the cleared flag only when it next resumes. If another
  // video starts before that, it would take the new one for its own, so it is stopped first.
  StopRoutine(_following);
  _following = StartRoutine(FollowVideo());
  Network().ShowVideo(placement);
}

// Waits three times: up to ten seconds for the opening, without limit for the closing, and up to
// two seconds more for the reward. An end told elsewhere clears _adPlaying, which lets the waits
// fall through to the bare co_return.
engine::Routine AdsManager::FollowVideo() {
  double start = engine::Time::SinceStartup();
  // Closing counts too, in case the network never reported the opening.
  while (_adPlaying && !_videoOpened && !_videoClosed) {
    // OnVideoFailed clears _adPlaying, so the loop ends after this pass and the timeout is
    // reported once.
    if (engine::Time::SinceStartup() - start > kOpeningPatience) OnVideoFailed("Timeout");
    co_await engine::NextFrame();
  }
  while (_adPlaying && !_videoClosed) co_await engine::NextFrame();
  double closed = engine::Time::SinceStartup();
  // A reward that came before the closing skips this wait. If the video closes at 40 seconds, a
  // reward at 41.5 still counts; with none by 42 it ends as not watched.
  while (_adPlaying && !_reward && engine::Time::SinceStartup() - closed < kRewardPatience) {
    co_await engine::NextFrame();
  }
  if (!_adPlaying) co_return;
  if (!_reward) {
    // Cleared before the event, as ShowVideo ignores calls while it is set and a listener may ask
    // for the next video.
    _adPlaying = false;
    onVideoAdHasEnded.Invoke({}, false, _placementName, "");
    co_return;
  }
  co_await engine::RealSeconds(kAfterClosing);
  _adPlaying = false;
  if (onVideoAdHasEnded.IsEmpty()) co_return;
  // Copied because a listener that shows another video resets _reward, while the amount is still
  // needed after the event.
  Placement reward = *_reward;
  onVideoAdHasEnded.Invoke(reward, true, _placementName, "");
  online::FirebaseManager::SendEvents("AdRevenue", {{"Micros", reward.rewardAmount}});
}

void AdsManager::EndVideo() {
  RestoreOrientation();
  engine::AudioListener::SetVolume(_audioVolume);
}

// The order matters: the first call turns the screen back, the second lets it rotate again.
// Swapped, it would stay fixed.
void AdsManager::RestoreOrientation() {
  engine::DeviceInfo& device = *engine::Platform::Current().device.info;
  device.SetOrientation(_originalScreenOrientation);
  device.SetOrientation(engine::ScreenOrientation::AutoRotation);
}

// The watch over the network tells when there is one again.
void AdsManager::OnVideoUnavailable() {
  _adLastCheckedReady = false;
  onAdAvaible.Invoke(false);
}

void AdsManager::OnVideoOpened() {
  Log::Info("RewardedVideoAdOpenedEvent");
  _videoOpened = true;
}

void AdsManager::OnVideoRewarded(Placement placement) {
  if (!_adPlaying) return;
  Log::Info("AdFinished");
  // Makes WatchReadiness announce the next ready video, though the network may not have reported a
  // gap.
  _adLastCheckedReady = false;
  // Only kept here. FollowVideo announces it after the closing, whichever of the two came first.
  _reward = std::move(placement);
}

void AdsManager::OnVideoClosed() {
  if (!_adPlaying || _videoClosed) return;
  Log::Info("IronSourceVideoClosed");
  // _adPlaying stays set on purpose of the reward: OnVideoRewarded would drop a late one
  // otherwise. Sound and screen are restored at once, without waiting for it.
  _videoClosed = true;
  EndVideo();
}

void AdsManager::OnVideoFailed(std::string error) {
  if (!_adPlaying) return;
  Log::Info("IronSourceVideoFailedEnd");
  // Cleared first, so that this is the only end told: a later reward, closing or failure returns
  // early, and so does FollowVideo.
  _adPlaying = false;
  EndVideo();
  onVideoAdHasEnded.Invoke({}, false, _placementName, error);
}

// --- Earnings ------------------------------------------------------------------------------------

static std::string Text(const std::optional<double>& amount) {
  return amount ? engine::ToText(*amount) : "";
}

void AdsManager::ImpressionSuccessEventIronSourceAnalytics(
    const services::AdImpression& impression) {
  // An unknown revenue is reported as 0, while the log below shows it as an empty text.
  double revenue = impression.revenue.value_or(0);
  TNAnalyticsAdapter::TrackAdImpressionEvent(impression.adNetwork, impression.placement,
                                             impression.adUnit, revenue, impression.instanceName);
  Log::Info("Ad Scene cost: {} __ {}", Text(impression.revenue), Text(impression.lifetimeRevenue));
  Log::Info("QA::Ad_Platform: {} Unit_Name: {}", impression.adNetwork, impression.instanceName);
  engine::State<services::AttributionService>().ReportAdRevenue(
      {.platform = "IronSource",
       .currency = "USD",
       .revenue = revenue,
       .adUnitId = impression.instanceId,
       .adUnitName = impression.instanceName,
       .impressionId = impression.auctionId,
       .networkName = impression.adNetwork,
       .placementName = impression.placement,
       .adType = impression.adUnit});
  SKANValueUpdater::AdWatched();
}

// --- Interstitials -------------------------------------------------------------------------------

void AdsManager::ShowInsterstitial(const std::string& placement) {
  Log::Info("{}, ShowInsterstitial", Owner()->Name());
  if (interstitialReady()) {
    _interstitialPlaying = true;
    _interstitialOpened = false;
    // Drops the timeout of an earlier interstitial. With one shown at 0 and the next at 8 seconds,
    // the first timeout would fire at 10, only two seconds into the second.
    StopRoutine(_awaiting);
    // Started before the network is asked, and after the flags are set, since the opening may be
    // reported during the call.
    _awaiting = StartRoutine(AwaitInterstitial());
    Network().ShowInterstitial(placement);
  } else {
    LoadInterstitial();
  }
}

engine::Routine AdsManager::AwaitInterstitial() {
  co_await engine::RealSeconds(kOpeningPatience);
  // Takes the same path as a failure told by the network, so listeners hear of it and another one
  // is loaded. An interstitial that opened or ended in time is left alone.
  if (_interstitialPlaying && !_interstitialOpened) OnInterstitialShowFailed("Timeout");
}

void AdsManager::LoadInterstitial() {
  Log::Info("{}, LoadInterstitial", Owner()->Name());
  Network().LoadInterstitial();
}

void AdsManager::OnInterstitialReady() {
  // A successful load ends the row of failures, so the next retry starts from the short pause
  // again.
  _timeoutInterstitial = 1;
  onInterstitialLoaded.Invoke();
}

void AdsManager::OnInterstitialLoadFailed(std::string error) {
  Log::Info("InterstitialAdLoadFailedEvent");
  // While one is on the screen, a failure to load another must not pass for its closing, nor turn
  // the screen under it.
  if (!_interstitialPlaying) {
    onInterstitialClosed.Invoke(false, error);
    RestoreOrientation();
  }
  // Starting from 1, failures in a row wait 2, 4 and then 8 seconds before the next try.
  _timeoutInterstitial *= 2;
  StartRoutine(LoadAgain(_timeoutInterstitial));
}

engine::Routine AdsManager::LoadAgain(double seconds) {
  co_await engine::RealSeconds(seconds);
  LoadInterstitial();
}

void AdsManager::OnInterstitialShowFailed(std::string error) {
  Log::Info("InterstitialAdShowFailedEvent");
  _interstitialPlaying = false;
  onInterstitialClosed.Invoke(false, error);
  LoadInterstitial();
}

void AdsManager::OnInterstitialOpened() {
  Log::Info("InterstitialAdShowSucceededEvent");
  _interstitialOpened = true;
  onInterstitialOpened.Invoke();
}

void AdsManager::OnInterstitialClicked() {
  Log::Info("InterstitialAdClickedEvent");
  onInterstitialClicEvent.Invoke();
}

void AdsManager::OnInterstitialEnded() {
  Log::Info("InterstitialAdClosedEvent");
  // Cleared before the listeners run, so that IsShowingInterstitial is already false for them, and
  // before loading, so that a failure of the next load is told.
  _interstitialPlaying = false;
  onInterstitialClosed.Invoke(true, "");
  RestoreOrientation();
  LoadInterstitial();
}

}  // namespace monetisation
