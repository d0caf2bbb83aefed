/*
 * Runs the start of the game from the splash animation to the merged game scene. Load is the main
 * routine: it starts LoadScene beside itself, runs the questions, lets FinishLoading activate and
 * merge the scene, counts the session and fades the splash image. With showPopupsInNextScene the
 * questions are left to a LoadSplashPopupsController, which calls LoadPopups on this object later.
 * The steps share _load, _startingTime and _progress: Fill raises _progress and OnFrame moves the
 * bar towards it.
 */
#include "monetisation/start/SplashScreenController.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"
#include "engine/world/AudioSource.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/start/BasicSetupData.h"
#include "framework/start/Invitation.h"
#include "monetisation/GDPRPopUp.h"
#include "monetisation/cross_promo/CrossPromoManager.h"
#include "monetisation/start/LoadSplashPopupsController.h"
#include "online/TNAnalyticsAdapter.h"
#include "services/AnalyticsService.h"
#include "services/AttributionService.h"
#include "services/CCPA.h"
#include "services/ConsentPlatform.h"
#include "toolkit/tweens/AnimationEnd.h"

namespace monetisation {

using online::TNAnalyticsAdapter;
using services::CCPA;
namespace Log = engine::Log;
using engine::NextFrame;
using engine::SceneObject;
using engine::Seconds;
using services::ConsentPlatform;

ENGINE_TYPE(SplashScreenController) {
  type.Field("canvasAnimation", &SplashScreenController::_canvasAnimation);
  type.Field("animationAudioSource", &SplashScreenController::_animationAudioSource);
  type.Field("progressBar", &SplashScreenController::_progressBar);
  type.Field("gameSplashBackground", &SplashScreenController::_gameSplashBackground);
  type.Field("gameSplashImage", &SplashScreenController::_gameSplashImage);
  type.Field("splashAnimation", &SplashScreenController::_splashAnimation);
  type.Field("TNLogo", &SplashScreenController::_tnLogo);
  type.Field("fullscreenpopup", &SplashScreenController::_fullscreenpopup);
  type.Field("animationEnd", &SplashScreenController::_animationEnd);
  type.Field("eventSystem", &SplashScreenController::_eventSystem);
  type.Field("sceneToLoad", &SplashScreenController::_sceneToLoad);
}

namespace {

// Read when PlayerAge is missing, so a stored 999 would count as unknown too.
constexpr int kNoAge = 999;
constexpr int kAgeOfGlobalAudience = 36;
constexpr double kPollSeconds = 0.3;
constexpr float kSecondsToFull = 10.01f;
constexpr float kBarSpeed = 1.5f;
constexpr float kBackgroundSecondsLeft = 3;
// The animation fades after it has told its end.
constexpr float kAnimationSecondsLeft = 0.5f;
// However fast the game loads.
constexpr double kTitleSeconds = 1;
constexpr int kSessionsBetweenPromotions = 3;
// A consent form that has not come by then never will.
constexpr double kConsentPatience = 8;

struct SplashState {
  engine::Event<> startLoading;
};

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

// The device's, in whole hours.
int UtcOffset() {
  const engine::Clock& clock = *engine::Platform::Current().clock;
  // The cast cuts towards zero: +5:30 gives 5, and -2:30 gives -2, which IsAroundEurope still
  // accepts.
  return static_cast<int>((clock.LocalNow() - clock.UtcNow()).TotalHours());
}

bool IsAroundEurope() {
  // Goes by the clock alone, so other places with these offsets count as well.
  int offset = UtcOffset();
  return offset >= -2 && offset <= 3;
}

}  // namespace

engine::Event<>& SplashScreenController::OnStartLoading() {
  return engine::State<SplashState>().startLoading;
}

void SplashScreenController::OnCreate() {
  _data = engine::Assets::Load<framework::BasicSetupData>("BasicPackage/BasicSetupData");
  if (_animationAudioSource) _animationAudioSource->volume = Stored().GetFloat("MUSIC", 1);
  engine::GameRun::Current().scenes.Persist(Owner());
}

void SplashScreenController::OnStart() {
  framework::InventoryDatabase::InitializeStoredData();
  CCPA::LimitTrackingOfMinors();
  CCPA::SetVantorAnalytics();
  StartRoutine(Load());
}

bool SplashScreenController::DefersPopups() const {
  return _data && _data->showPopupsInNextScene;
}

void SplashScreenController::ShowLogo() {
  // Does nothing when the questions are deferred, as they then run over the game scene.
  if (_tnLogo && !DefersPopups()) _tnLogo->SetActive(true);
}

void SplashScreenController::Fill(float from, float to) {
  float time = static_cast<float>(engine::Time::Now() - _startingTime) / kSecondsToFull;
  // The smaller of the scene's progress and the share of kSecondsToFull that has passed, held
  // between the marks. With the load at 0.9 after 2 seconds, time gives about 0.2, so Fill(0.25f,
  // 0.55f) yields 0.25. Before there is a load the result is `from`.
  float done = std::min(_load ? _load->Progress() : 0, time);
  // A lower result is ignored, so the bar does not run backwards.
  _progress = std::max(_progress, std::clamp(done, from, to));
}

void SplashScreenController::OnFrame() {
  if (!_progressBar) return;
  // Limits the step, not the goal: a frame of 0.02 seconds adds at most 0.03, and the bar stops at
  // _progress.
  _progressBar->fillAmount = std::min(
      _progress, _progressBar->fillAmount + kBarSpeed * static_cast<float>(engine::Time::Delta()));
}

engine::Routine SplashScreenController::Load() {
  if (!_data) {
    Log::Warning(
        "BasicSetupData not found in Resources/BasicPackage. Please create one using the "
        "Tovrane/BasicPackage/Create Basic Setup Data menu");
  } else if (_data->hideProgressBar && _progressBar) {
    _progressBar->color = {1, 1, 1, 0};
  }
  bool isEurope = IsAroundEurope();
  if (_tnLogo) _tnLogo->SetActive(false);
  co_await NextFrame();

  if (_splashAnimation) _splashAnimation->SetActive(true);
  // Fill counts from here, so the time of the animation is part of the bar.
  _startingTime = engine::Time::Now();
  while (_animationEnd && !_animationEnd->animationEnded) co_await NextFrame();

  // Not awaited, so the scene loads while the questions run. LoadScene sets _load before its first
  // wait, and FinishLoading relies on that.
  StartRoutine(LoadScene());
  double titleFrom = engine::Time::Now();
  if (_data && _data->gameSplashPrefab && _gameSplashBackground) {
    engine::Instantiate(_data->gameSplashPrefab.Get(), _gameSplashBackground->Owner());
    if (_tnLogo) _tnLogo->SetActive(true);
  }
  Fill(0, 0.3f);
  engine::Ref<LoadSplashPopupsController> deferred;
  if (DefersPopups()) {
    deferred = (new SceneObject("LoadPopups"))->Add<LoadSplashPopupsController>();
    // Has to come before the event is sent below, or the new controller would miss it.
    deferred->Init(this);
  }
  Stored().SetText("UserType", isEurope ? "EU" : "WW");
  Fill(0.1f, 0.4f);

  if (DefersPopups()) {
    OnStartLoading().Invoke();
  } else {
    co_await LoadPopups();
  }
  co_await FinishLoading();
  // Comes after LoadPopups on the direct path, so the promotion test there saw the old count;
  // deferred questions see the raised one.
  CountSession();
  while (engine::Time::Now() - titleFrom < kTitleSeconds) co_await NextFrame();
  while (_gameSplashImage && _gameSplashImage->alpha > 0) {
    co_await engine::FixedStep();
    // A delta of 0.02 takes 0.06 off, so 17 such steps clear a full image.
    _gameSplashImage->alpha -= 3 * static_cast<float>(engine::Time::Delta());
  }
  if (deferred) {
    // The splash object lives on for the questions, and its image must not keep the pointer from
    // the game scene.
    if (_gameSplashImage) _gameSplashImage->blocksPointer = false;
    // Runs on the deferred controller, because the routine destroys the splash before its own
    // object.
    deferred->StartRoutine(deferred->WaitToShowPopups());
  } else {
    engine::Destroy(Owner());
  }
}

engine::Routine SplashScreenController::LoadScene() {
  _load = engine::GameRun::Current().scenes.Load(_sceneToLoad, engine::LoadMode::Additive);
  // Deferred questions let the scene come up as soon as it is loaded; otherwise it is held back
  // until FinishLoading allows it.
  _load->AllowActivation(DefersPopups());
  while (!_load->IsDone()) co_await NextFrame();
}

engine::Routine SplashScreenController::FinishLoading() {
  _load->AllowActivation(true);
  if (_gameSplashBackground) {
    engine::Destroy(_gameSplashBackground->Owner(), kBackgroundSecondsLeft);
  }
  while (!_load->IsDone()) {
    Fill(0.65f, 1);
    co_await NextFrame();
  }
  _progress = 1;
  if (_progressBar) _progressBar->fillAmount = 1;
  // Removed a frame before the merge, so it is not carried into the game scene.
  if (_eventSystem) engine::Destroy(_eventSystem);
  co_await NextFrame();
  MergeScenes();
}

void SplashScreenController::MergeScenes() {
  engine::SceneManager& scenes = engine::GameRun::Current().scenes;
  engine::Scene* game = scenes.Find(_sceneToLoad);
  engine::Scene* splash = scenes.Find(0);
  if (!game) return;
  scenes.SetActive(game);
  // With _sceneToLoad at 0 both are the same scene, and there is nothing to merge.
  if (splash && splash != game) scenes.Merge(splash, game);
}

void SplashScreenController::CountSession() {
  // A missing count reads as 1, so the first start stores 2.
  Stored().SetInt("MySessions", Stored().GetInt("MySessions", 1) + 1);
  TNAnalyticsAdapter::SessionStart();
}

// --- The questions -------------------------------------------------------------------------------

engine::Routine SplashScreenController::LoadPopups() {
  co_await ShowPrivacyNotice();
  Fill(0.25f, 0.55f);
  // The age comes before consent and attribution, since both branch on CCPA::isMinor.
  co_await AskAge();
  Fill(0.33f, 0.7f);
  co_await GatherConsent();
  co_await StartAttribution();
  Fill(0.5f, 0.95f);
  co_await PromoteOtherGames();
  if (_canvasAnimation) engine::Destroy(_canvasAnimation, kAnimationSecondsLeft);
}

engine::Routine SplashScreenController::ShowPrivacyNotice() {
  // HasShownGDPR is read but not written here; the notice comes up at each start around Europe
  // until it is set.
  if (!IsAroundEurope() || Stored().GetInt("HasShownGDPR") != 0) co_return;
  SceneObject* object =
      _data && _data->GDPR ? engine::Instantiate(_data->GDPR.Get(), Owner()) : nullptr;
  engine::Ref<GDPRPopUp> notice = object ? object->GetInChildren<GDPRPopUp>(true) : nullptr;
  if (!notice) {
    Log::Error("There is no privacy notice to show");
    co_return;
  }
  notice->SetGDPRStatus(true);
  // Ends when the notice reports that it is off, or when its object is destroyed.
  while (notice && notice->IsGDPROn()) {
    co_await Seconds(kPollSeconds);
    Fill(0.2f, 0.5f);
  }
  if (notice) notice->Owner()->SetActive(false);
}

engine::Routine SplashScreenController::AskAge() {
  // Replaces any stored age at each start, so the gate below is skipped for a global audience.
  if (_data && _data->isGlobalAudience) Stored().SetInt("PlayerAge", kAgeOfGlobalAudience);
  auto isUnknown = [] { return Stored().GetInt("PlayerAge", kNoAge) == kNoAge; };
  if (!isUnknown()) co_return;
  engine::Ref<SceneObject> gate = _data && _data->NumericAgeGate
                                      ? engine::Instantiate(_data->NumericAgeGate.Get(), Owner())
                                      : nullptr;
  // Without a gate the start goes on with the age unknown instead of waiting for an answer that
  // can't come.
  if (!gate) {
    Log::Error("There is no age gate to show");
    co_return;
  }
  co_await Seconds(1);
  ShowLogo();
  // Only an age ends it.
  while (gate && (gate->IsActive() || isUnknown())) {
    // A gate that was closed without an age is switched on again. The loop ends when PlayerAge is
    // stored and the gate is off, or when the gate is destroyed.
    gate->SetActive(true);
    co_await Seconds(kPollSeconds);
    Fill(0.3f, 0.65f);
  }
}

engine::Routine SplashScreenController::GatherConsent() {
  if (CCPA::isMinor()) co_return;
  auto& platform = engine::State<ConsentPlatform>();
  // Set before GatherConsent, so that call already finds the right value.
  platform.required = IsAroundEurope();
  platform.GatherConsent(Owner());
  double waitedFrom = engine::Time::SinceStartup();
  while (platform.State() != ConsentPlatform::Status::Settled) {
    bool isLate = engine::Time::SinceStartup() - waitedFrom > kConsentPatience;
    // The limit holds just for a form that is still loading. In other unsettled states the wait
    // goes on, so a player reading the form is not cut off after 8 seconds.
    if (isLate && platform.State() == ConsentPlatform::Status::Loading) {
      Log::Warning("The consent form does not answer");
      platform.GiveUp();
      break;
    }
    co_await NextFrame();
  }
}

engine::Routine SplashScreenController::StartAttribution() {
  ShowLogo();
  auto& attribution = engine::State<services::AttributionService>();
  attribution.Initialise();
  // Both cases make a call, so tracking follows the player's age at this start and not what was
  // set before.
  if (CCPA::isMinor()) {
    attribution.StopAllTracking();
  } else {
    attribution.ResumeAllTracking();
  }
  co_await NextFrame();
}

engine::Routine SplashScreenController::PromoteOtherGames() {
  // A count of 3 or 6 passes, 4 does not. LoadSplashPopupsController decides by the same test
  // whether to wait for the event, so the two must stay alike: this return sends none.
  if (Stored().GetInt("TutorialFinished") != 1 ||
      Stored().GetInt("MySessions", 1) % kSessionsBetweenPromotions != 0) {
    co_return;
  }
  co_await Seconds(1);
  SceneObject* parent = _fullscreenpopup ? _fullscreenpopup.Get() : Owner();
  auto* promotions = CrossPromoManager::Instance();
  bool isShown = promotions && promotions->ShowFullscreen(parent);
  // Sent even if nothing could be shown, so a listener is not left waiting.
  OnStartLoading().Invoke();
  if (!isShown || parent->ChildCount() == 0) co_return;
  framework::HadInvitation() = true;
  // ShowFullscreen gives back just a yes or no, so the parent's last child is taken to be the
  // promotion.
  engine::Ref<SceneObject> promotion = parent->Children().back();
  while (promotion && promotion->IsActive()) {
    co_await Seconds(kPollSeconds);
    Fill(0.6f, 1);
  }
  // Sent again once the promotion is closed; listeners must cope with hearing it more than once in
  // a start.
  OnStartLoading().Invoke();
}

}  // namespace monetisation
