/*
 * Drives the game's services by hand from a developer menu and shows the outcome in the log, in a
 * label or in a pop-up. Many handlers are a single call into a manager reached through `Tovra`, so
 * little state lives here: the ids of two adaptive sounds, a timer's due date in the preferences
 * and three variables of the save. The confirmation tests form a chain, in which accepting one
 * dialog fills and pushes the next, until the last one closes them all. The other components try
 * the save, the game clock, a tracker's callbacks and localised text, each on its own.
 */
#include "devtools/menu/ManagersTest.h"

#include "devtools/cheats/CheatMethodInvoker.h"
#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "framework/popups/ConfirmationPopup.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/save/KeysFile.h"
#include "framework/save/PersistentVariable.h"
#include "framework/time/NTimeManager.h"
#include "framework/time/TimeConfiguration.h"
#include "framework/tools/Tovra.h"
#include "inn/reminders/NotificationManager.h"
#include "monetisation/RateMeManager.h"
#include "monetisation/ToolAdsManager.h"
#include "monetisation/share/ShareManager.h"
#include "monetisation/share/SocialShare.h"
#include "monetisation/store_objects/TradingObject.h"
#include "online/FirebaseManager.h"
#include "toolkit/audio/ToolAudioManager.h"
#include "toolkit/debug/PointerInput.h"
#include "toolkit/tweens/ParticleController.h"

namespace devtools {

namespace Log = engine::Log;
using framework::ConfirmationPopup;
using framework::ModalPopup;
using framework::ModalWithClosePopup;
using framework::PopupNavigationController;
using framework::Tovra;

// The two password handlers are not in the method list, because `OnStart` binds them in code.
ENGINE_TYPE(ManagersTest) {
  type.Base<CheatsUISection>();
  ENGINE_FIELDS(videoAdButton, videoAdTitle, targetSprite);
  ENGINE_METHODS(CallRateMePopup, CallNotification, TakeScreenshoot, TakePortionShoot,
                 TakeSecondCameraShoot, PlayBGM, StopAll, PlayAdaptiveSoundOne, PlayAdaptiveTwo,
                 ShowVideoAd, ShowInterstitial, ShowOfferwall, OpenSimpleAlert, OpenConfirmAlert,
                 OpenAlertByName, OpenGeneralPopup, GetCountry, LogLoginEvent, OpenAdsTest,
                 GetMethodsInfo, InvokeMethod, SharePicture, TestPointers, TestSpawnParticles);
}
ENGINE_TYPE(TestSaveManager) {
  type.Base<engine::Component>();
  ENGINE_METHODS(Write);
}
ENGINE_TYPE(TimeTest) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(feedback);
  ENGINE_METHODS(SetTimer, GetPeriodNameByBlock, GetTotalDays, GetArrangedInfo, GetCurrentBlock);
}
ENGINE_TYPE(FacebookTracking) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OnInit, OnHide);
}
ENGINE_TYPE(LocalizationTest) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Text);
  ENGINE_METHODS(ChangeMaterialIndex, ChangeLanguage);
}

// Binds with plain `this`, not with `WhileEnabled` as `OnEnable` does, so the result of a typed
// code is still told while another page is in front.
void ManagersTest::OnStart() {
  Log::Info("{} Play Music", Name());
  monetisation::HttpPasswordRequest::OnSuccessCheat().Add(this, &ManagersTest::OnPasswordSuccess);
  monetisation::HttpPasswordRequest::OnFailCheat().Add(this, &ManagersTest::OnPasswordError);
}

// The present state is read first, since a change that was announced while the page was disabled
// did not reach it. The subscription then covers the changes that come while it is enabled.
void ManagersTest::OnEnable() {
  auto* ads = Tovra::Ads();
  OnVideoAvaible(ads->IsAdAvaible());
  ads->onVideoAdAvaible.Add(WhileEnabled(this), &ManagersTest::OnVideoAvaible);
}

// --- Services ------------------------------------------------------------------------------------

void ManagersTest::CallRateMePopup() {
  Tovra::RateMe()->AskForReviewNow();
}

void ManagersTest::CallNotification() {
  Tovra::Notifications()->CreateNotification(30, "Custom Notification 01", "Dazozevuvazade",
                                             "daily_notify");
}

void ManagersTest::TakeScreenshoot() {
  Tovra::Share()->TakeFullScreenshoot();
}
void ManagersTest::TakePortionShoot() {
  Tovra::Share()->TakeRectTransformScreenshoot();
}
void ManagersTest::TakeSecondCameraShoot() {
  Tovra::Share()->TakeSecondCameraScreenshoot();
}

// The photo arrives in a callback, so `SocialShareActions` is looked up only at that moment. If
// there is none by then, the picture is dropped without a message.
void ManagersTest::SharePicture() {
  monetisation::ScreenTaker::Instance()->CaptureScreen([](monetisation::Photo photo) {
    auto* actions = monetisation::SocialShareActions::Instance();
    if (!actions) return;
    actions->TryShareMedia("", DazozEvuvazade::KeysFile::DefaultShareText, photo);
    actions->ZRKScreenCallBack(photo);
  });
}

void ManagersTest::PlayBGM(std::string clip) {
  Tovra::AudioManager()->PlaySoundOneShotByName(clip);
}
void ManagersTest::StopAll() {
  Tovra::AudioManager()->StopMusic();
}
// The two buttons cross their ids over: each passes the other's sound as the one to replace and
// keeps the new id in its own field. Both start at 0. If One gets id 7, `adaptiveAudio01` is 7,
// and Two then hands 7 over as `replaced` and keeps its own id in `adaptiveAudio02` for the next
// press of One.
void ManagersTest::PlayAdaptive(const char* clip, uint64_t& replaced, uint64_t& playing) {
  playing = Tovra::AudioManager()->PlayAdaptiveSound(clip, replaced);
}

void ManagersTest::OnVideoAvaible(bool available) {
  videoAdButton->SetInteractable(available);
  videoAdTitle->SetText(engine::Format("Reward Avaible : {0}", available));
}

void ManagersTest::ShowVideoAd(std::string placement) {
  // Captures nothing, so it can still run if the page is gone by the time the ad ends. The first
  // argument is ignored; only whether the video was completed gets logged.
  auto tell = [](const auto&, bool completed) {
    Log::Info("Video Reward: {}", engine::ToText(completed));
  };
  Tovra::Ads()->ShowVideoAd(tell, placement);
}

// Asks for a load and logs the three answers as they come. The callbacks hold no reference to this
// page, so they do not depend on it staying alive.
void ManagersTest::ShowInterstitial() {
  Tovra::Ads()->LoadInterstitial([] { Log::Info("Interstitial Loaded!"); },
                                 [] { Log::Info("Interstitial Reward!"); },
                                 [](bool) { Log::Info("Interstitial Closed!"); });
}

void ManagersTest::ShowOfferwall() {
  Tovra::Ads()->ShowOfferwall();
}

void ManagersTest::LogLoginEvent() {
  // `Instance()` is touched only once analytics is up; before that the button does nothing and
  // logs nothing.
  if (online::FirebaseManager::AnalyticsInitialized()) {
    online::FirebaseManager::Instance()->EventLogin();
  }
}

// `bundles` may be null or empty, and then there is nothing to name but the success itself. Of
// several bundles only the first is told: with three of them, the log gets one name and one
// quantity.
void ManagersTest::OnPasswordSuccess(const monetisation::CodeRequest&,
                                     const monetisation::RewardResponse& reward) {
  if (!reward.bundles || reward.bundles->empty()) return Log::Info("Success");
  const monetisation::RewardResponseData& first = reward.bundles->front();
  Log::Info("Success : {}", first.reward_name);
  Log::Info("Quantity : {}", first.quantity);
  NotifyResult("Message : " + first.reply);  // not into the log: it may name the code
}
void ManagersTest::OnPasswordError(const monetisation::CodeRequest&) {
  Log::Info("Password Error");
}

// The pop-ups are closed in either case, so that they do not cover the test buttons. The scene is
// then loaded only if no object called "AdsTest" is found, because an additive load would put a
// second copy beside the first. This relies on the scene holding an object with the scene's own
// name.
void ManagersTest::OpenAdsTest() {
  Tovra::PopUp()->CloseAll();
  if (engine::FindObject("AdsTest")) return;
  engine::GameRun::Current().scenes.Load("AdsTest", engine::LoadMode::Additive);
}

void ManagersTest::GetMethodsInfo() {
  std::string list = CheatMethodInvoker::ExportMethods();
  // Written at error level although nothing has failed, so look for the list among the errors.
  Log::Error(list);
  engine::Platform::Current().device.clipboard->SetText(list);
  NotifyResult("Copied to clipboard");
}

// Goes the same way as `MethodUIElement::OnSave`: a class id, a method id and the values in the
// order of the parameters. The ids have to match those of the cheat, so they must be changed
// together. The texts are spelled as `std::string` because a bare literal is a pointer, which can
// also convert to `bool`, another alternative of the value's variant.
void ManagersTest::InvokeMethod() {
  constexpr const char* kClass = "F95DD097-01B6-49FE-9173-C8303DAE263C";
  constexpr const char* kMethod = "224A15E3-1B11-46D4-A023-470ACC06A238";
  Log::Error(CheatMethodInvoker::ExportMethods());
  CheatMethodInvoker::Invoke({kClass, kMethod, {130, std::string("first")}});
  CheatMethodInvoker::Invoke({kClass, kMethod, {214341, std::string("second")}});
}

void ManagersTest::TestPointers(bool shown) {
  toolkit::PointerInput::SetActive(shown, false);
}

void ManagersTest::TestSpawnParticles() {
  // The bunch is placed one unit along z from this object: from (3, 2, 0) it becomes (3, 2, 1).
  Tovra::ParticleController()->SpawnBunch(
      {.steps = 10,
       .ImagePosition = Owner()->Position() + engine::Vec3{0, 0, 1},
       .iSprite = targetSprite,
       .delay = 0.05f},
      toolkit::ParticleController::coins);
}

// --- Pop-ups -------------------------------------------------------------------------------------

static void Pop() {
  // Kept as a free function so that `&Pop` can serve as a callback for several pop-ups with no
  // object bound to it.
  Tovra::PopUp()->PopNavigationItem();
}

// The callbacks are set before the push, since the push is what opens the alert and its opening
// would otherwise go unlogged.
void ManagersTest::OpenSimpleAlert() {
  auto* alert = Tovra::PopUp()->GetPopup<ModalPopup>("LanguageModalPopup");
  if (!alert) return;
  alert->SetOpenCloseCallbacks([] { Log::Info("On Alert Opened"); },
                               [] { Log::Info("On Alert Closed"); });
  alert->SetOnAccept(&Pop);
  Tovra::PopUp()->PushNavigationItem(alert);
}

// When `GetPopup` finds no `ModalPopup` under the name, nothing is pushed and nothing is told, so
// a mistyped name looks like a dead button.
void ManagersTest::OpenAlertByName(std::string popUp) {
  auto* alert = Tovra::PopUp()->GetPopup<ModalPopup>(popUp);
  if (!alert) return;
  alert->SetOnAccept(&Pop);
  Tovra::PopUp()->PushNavigationItem(alert);
}

// This kind of pop-up can be left in two ways, and both have to pop it; otherwise the navigation
// would still hold an item that the tester has dismissed.
void ManagersTest::OpenGeneralPopup(std::string popUp) {
  auto* general = Tovra::PopUp()->GetPopup<ModalWithClosePopup>(popUp);
  if (!general) return;
  general->SetOnAccept(&Pop);
  general->SetonClose(&Pop);
  Tovra::PopUp()->PushNavigationItem(general);
}

void ManagersTest::OpenConfirmAlert() {
  Ask("Anuncio", "¿Quieres ver un anuncio?");
}
// The country is merely shown as the question's message. Yes and No act as in `OpenConfirmAlert`,
// so Yes leads on to the modal dialog here, too.
void ManagersTest::GetCountry() {
  Ask("Pais", monetisation::StoreContryDetection::GetISOStoreCountry());
}

// Sets both handlers and all four texts each time, because `OnModalConfirm` fills the same type of
// pop-up with others. Leaving one out could show or run what that use left behind.
void ManagersTest::Ask(const std::string& title, const std::string& message) {
  auto* question = Tovra::PopUp()->GetPopup<ConfirmationPopup>();
  if (!question) return;
  question->SetOnAccept({this, &ManagersTest::OnConfirmationAccept});
  question->SetOnCancel({this, &ManagersTest::OnConfirmationCancel});
  question->title()->SetText(title);
  question->message()->SetText(message);
  question->cancelTitle()->SetText("No");
  question->acceptTitle()->SetText("Yes");
  Tovra::PopUp()->PushNavigationItem(question);
}

void ManagersTest::OnConfirmationCancel() {
  Log::Info("Confirmation Cancel");
  Pop();
}

// Does not pop the question: the modal goes on top of it. The whole way makes three pushes
// (question, modal, question) with no pop between them, which is why the last step has to use
// `CloseAll` where a cancel of the first question needs a single `Pop`.
void ManagersTest::OnConfirmationAccept() {
  auto* modal = Tovra::PopUp()->GetPopup<ModalPopup>();
  if (!modal) return;
  modal->SetOpenCloseCallbacks([] { Log::Info("Modal on Open"); },
                               [] { Log::Info("Modal on Close"); });
  modal->SetOnAccept({this, &ManagersTest::OnModalConfirm});
  modal->title()->SetText("Modal Dialog");
  modal->message()->SetText(
      "Lorem ipsum dolor sit amet, consectetur adipiscing elit, sed do eiusmod tempor incididunt "
      "ut labore et dolore magna aliqua. ");
  Tovra::PopUp()->PushNavigationItem(modal);
}

// The end of the chain: accept and cancel are both bound straight to the controller's `CloseAll`,
// so either button clears everything that was pushed on the way.
void ManagersTest::OnModalConfirm() {
  auto* question = Tovra::PopUp()->GetPopup<ConfirmationPopup>();
  if (!question) return;
  question->SetOnAccept({Tovra::PopUp(), &PopupNavigationController::CloseAll});
  question->SetOnCancel({Tovra::PopUp(), &PopupNavigationController::CloseAll});
  question->title()->SetText("From Resources");
  question->message()->SetText("Item dinamicaly instantiated from resources");
  question->acceptTitle()->SetText("OK");
  question->cancelTitle()->SetText("Buuu");
  Tovra::PopUp()->PushNavigationItem(question);
}

// --- The save -----------------------------------------------------------------------------------

static framework::PersistentVariable<std::string> s_name("c3ef3f30-2d12-47bb-824d-eb53d1d46b3a",
                                                         "User", "Name", "");
// The first text is the id by which the save finds the variable, followed by its collection and
// name. With another id, a value stored under the old one would no longer be found.
static framework::PersistentVariable<engine::DateTime> s_date(
    "2b193a9e-4e8b-48db-afc0-2e3c5e04a768", "User", "Date");
static framework::PersistentVariable<int> s_days("3d69df4e-4e87-4b92-b3c0-9a9848945ee3", "User",
                                                 "Days", 0);

// Removing before adding keeps a single subscription however often the button is pressed; without
// it, the third press would log "Remaking File" three times for one change. Only the name is
// watched, not the date.
void TestSaveManager::Write() {
  engine::Event<>& changed = s_name.Body()->ChangeVariableEvent;
  changed.Remove(this, &TestSaveManager::ChangeVar);
  changed.Add(this, &TestSaveManager::ChangeVar);
  // Reads the variables when it is called, not when it is made, so the same lambda tells the
  // values before and after the writes.
  auto tell = [] { Log::Info("{} {}", engine::ToText(s_date.Value()), s_name.Value()); };
  tell();
  s_date.SetValue(engine::Platform::Current().clock->LocalNow());
  s_name.SetValue("John");
  tell();
}

void TestSaveManager::OnFrame() {
  if (engine::Input::KeyDown(engine::Key::Keypad0)) s_days.SetValue(0);
}

void TestSaveManager::ChangeVar() {
  Log::Info("Remaking File");
}

// --- The game clock ------------------------------------------------------------------------------

static constexpr const char* kTimer = "TIME_MANAGER_TEST";

// The configuration maps the block to a period, and the enum value's name is the text shown.
// Renaming a value therefore changes what the tester reads.
static std::string PeriodOf(int block) {
  return engine::EnumName(framework::NTimeManager::Config()->GetPeriobByBlockIndex(block));
}

// Takes up a timer that `SetTimer` left in an earlier run. Without a readable date no task is
// made. A date that has passed meanwhile is scheduled all the same: set at 12:00:00 and started
// again at 12:01:00, the task still gets 12:00:05.
void TimeTest::OnStart() {
  auto due = engine::ParseDate(engine::Platform::Current().preferences.GetText(kTimer));
  if (due) Tovra::TimeManager()->ScheduleNewTask(this, &TimeTest::OnTimeUp, *due);
}

// The date goes into the preferences as text, which `OnStart` must be able to parse back. It is
// stored before the task is made, so `OnTimeUp` has an entry to delete. There is one key, so after
// a second press only the later date survives a restart.
void TimeTest::SetTimer() {
  engine::DateTime due =
      engine::Platform::Current().clock->LocalNow() + engine::TimeSpan::FromSeconds(5);
  engine::Platform::Current().preferences.SetText(kTimer, engine::ToText(due));
  Tovra::TimeManager()->ScheduleNewTask(this, &TimeTest::OnTimeUp, due);
}

void TimeTest::OnTimeUp() {
  feedback->SetText("Time Up");
  // Without this, `OnStart` would find the old date at the next start and tell of the same timer
  // again.
  engine::Platform::Current().preferences.Delete(kTimer);
}

void TimeTest::GetPeriodNameByBlock(int block) {
  feedback->SetText(PeriodOf(block));
}
void TimeTest::GetTotalDays() {
  feedback->SetText(engine::ToText(Tovra::TimeManager()->DayLenght()));
}
void TimeTest::GetArrangedInfo() {
  for (const auto& block : framework::NTimeManager::Config()->GetArrangedTimeDay()) {
    Log::Info(engine::EnumName(block.ownerPeriod));
  }
}
void TimeTest::GetCurrentBlock() {
  // Despite the name, the result is the index of a block, not a period; `PeriodOf` does the second
  // step.
  int block = framework::NTimeManager::Config()->GetCurrentTimePeriod(
      framework::NTimeManager::CurrentTime());
  Log::Info("Current block: {}, {}", block, PeriodOf(block));
}

// --- Tracking ------------------------------------------------------------------------------------

void FacebookTracking::OnInit() {
  // Both lines are only logged; nothing is switched on here.
  Log::Info("FB INITIALIZED AND analitics will be activated");
  Log::Info("FB INITIALIZED");
}

void FacebookTracking::OnHide(bool) {
  Log::Info("NO idea WTF with this");
}

// --- Languages -----------------------------------------------------------------------------------

void LocalizationTest::ChangeMaterialIndex(int index) {
  // `OnLocalize` is called by hand, because no change of language follows that would make the text
  // take up its new material.
  Text->materialId = index;
  Text->OnLocalize();
}

// Acts on the shared `Localization`, so the language changes for the whole game and not just for
// `Text`.
void LocalizationTest::ChangeLanguage(std::string code) {
  framework::Localization::Instance()->SelectLanguage(code);
}

}  // namespace devtools
