/*
 * Decides when to ask for a rating and carries out the player's answer. Its state lives in the
 * preferences: the hours to wait, a first-time flag, a launch count, the date of the last prompt
 * and a refusal flag. OnCreate counts the launch; afterwards the end of the first frame and each
 * return from a pause run AskForReview, unless the game picks its own moments. CanAskForReview
 * weighs the stored values, ShowDialog opens the popup, and the button handlers write back what
 * the next check reads.
 */
#include "monetisation/RateMeManager.h"

#include <regex>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/save/KeysFile.h"
#include "framework/texts/Localization.h"
#include "framework/tools/Tovra.h"
#include "monetisation/OutAppMessage.h"
#include "services/CCPA.h"

namespace monetisation {

using framework::PopupNavigationController;
using framework::Tovra;
using services::CCPA;

// The described names start with a small letter, unlike the members, so they are given by hand.
// Renaming a member leaves the described name alone.
ENGINE_TYPE_AS(RateMeManager::Settings, RateMeSettings) {
  using Settings = RateMeManager::Settings;
  type.Field("showFirstPromptAfterHours", &Settings::ShowFirstPromptAfterHours);
  type.Field("successivePromptAfterHours", &Settings::SuccessivePromptAfterHours);
  type.Field("successivePromptAfterLaunches", &Settings::SuccessivePromptAfterLaunches);
}

ENGINE_TYPE(RateMeManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_settings, _rateMeUI, _hasCustomProjectBehaviour, _rateMePopupName,
                _outAppPopupRoute, _outAppMessage);
}

namespace {

constexpr const char* kHoursKey = "RateManager_ShowPrompAfter";  // as it is stored
constexpr const char* kFirstTimeKey = "RateManager_IsFirstTimeLaunch";
constexpr const char* kLaunchesKey = "RateManager_AppUsageCount";
constexpr const char* kLastShownKey = "RateManager_PromptLastShown";
constexpr const char* kDontShowKey = "RateManager_DontShow";
constexpr const char* kVersionKey = "RateManager_VersionLastRated";
// Marks a wait that was never stored. 0 would not do, as it is a possible setting that means no
// wait at all.
constexpr int kNeverChecked = -1;

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}
// UTC, so a change of time zone neither shortens nor lengthens the wait.
engine::DateTime Now() {
  return engine::Platform::Current().clock->UtcNow();
}

}  // namespace

// The search isn't anchored and stops at the first match, so "v10.12.3" gives "10.12".
std::string RateMeManager::MajorMinor(const std::string& version) {
  static const std::regex kForm(R"((\d+\.\d+)\.)");
  std::smatch found;
  return std::regex_search(version, found, kForm) ? found[1].str() : "";
}

std::string RateMeManager::CurrentVersion() {
  return engine::Assets::LoadText("GameVersion").value_or("");
}

void RateMeManager::OnCreate() {
  if (!_rateMeUI) _rateMeUI = engine::FindFirst<framework::RateMeUI>(true);
  // The hours are stored at the first check, so from the second launch on only the flag can say
  // that the first prompt is still to come. It stays 1 until a check finds the prompt due.
  bool isFirst = Stored().GetInt(kHoursKey, kNeverChecked) == kNeverChecked ||
                 Stored().GetInt(kFirstTimeKey) == 1;
  Stored().SetInt(kFirstTimeKey, isFirst);
  Stored().SetInt(kLaunchesKey, Stored().GetInt(kLaunchesKey) + 1);
  Stored().Flush();
}

void RateMeManager::OnStart() {
  StartRoutine(AskAtStart());
}

// Lets the frame in which the component starts run out before a popup may open.
engine::Routine RateMeManager::AskAtStart() {
  co_await engine::EndOfFrame();
  if (!_hasCustomProjectBehaviour) AskForReview();
}

void RateMeManager::OnPause(bool paused) {
  if (!paused && !_hasCustomProjectBehaviour) AskForReview();
}

bool RateMeManager::CanAskForReview() {
  std::string rated = Stored().GetText(kVersionKey);
  if (!rated.empty() && MajorMinor(rated) == MajorMinor(CurrentVersion())) {
    Stored().SetInt(kDontShowKey, 0);
  }
  if (Stored().GetInt(kDontShowKey) == 1) return false;
  // The first check only starts the clock. With the default of 2 hours, a first check at 10:00
  // can't be due before 12:00.
  if (Stored().GetInt(kHoursKey, kNeverChecked) == kNeverChecked) {
    Stored().SetInt(kHoursKey, _settings.ShowFirstPromptAfterHours);
    Stored().SetText(kLastShownKey, engine::ToText(Now()));
  }
  // A date that can't be read counts as now: the wait begins anew.
  auto last = engine::ParseDate(Stored().GetText(kLastShownKey));
  if (!last) Stored().SetText(kLastShownKey, engine::ToText(Now()));
  // Hours are cut to whole ones: 1 hour 59 minutes counts as 1 and fails a wait of 2. The stored
  // wait is the first-prompt setting until the player picks "remind me later".
  bool waited =
      static_cast<int>((Now() - last.value_or(Now())).TotalHours()) >= Stored().GetInt(kHoursKey);
  // The first prompt needs only the wait. Later ones also need more launches than the setting:
  // with 5, the count that was reset to 0 must reach 6.
  bool isDue = waited && (Stored().GetInt(kFirstTimeKey) == 1 ||
                          Stored().GetInt(kLaunchesKey) > _settings.SuccessivePromptAfterLaunches);
  // A positive answer changes the state, so a second call right after it starts counting again.
  // Call this only when a prompt will follow.
  if (isDue) {
    Stored().SetInt(kFirstTimeKey, 0);
    Stored().SetInt(kLaunchesKey, 0);
    Stored().SetText(kLastShownKey, engine::ToText(Now()));
  }
  Stored().Flush();
  return isDue;
}

void RateMeManager::AskForReview() {
  if (CanAskForReview()) ShowDialog();
}

// Skips the wait and the launch count and leaves both as they are; only the refusal flag holds it
// back.
void RateMeManager::AskForNextReview() {
  if (Stored().GetInt(kDontShowKey) != 1) ShowDialog();
}

void RateMeManager::ShowDialog() {
  auto* navigation = Tovra::PopUp();
  // A popup that is already open keeps its listeners and isn't pushed a second time.
  if (!navigation || (_rateMeUI && _rateMeUI->Owner()->IsActive())) return;
  _rateMeUI = navigation->GetPopup<framework::RateMeUI>(_rateMePopupName);
  if (!_rateMeUI) return;
  // One that is kept in the scene has its buttons from the last time.
  _ofDialog.End();
  // A template may lack some of the buttons; a missing one is passed over. The listeners hang on
  // _ofDialog, so ending it drops them together.
  auto answer = [this](engine::Button* button, void (RateMeManager::*action)()) {
    if (button) button->onClick.Add(While(_ofDialog, this), action);
  };
  answer(_rateMeUI->RemindMeLaterButton(), &RateMeManager::OnRemindLater);
  answer(_rateMeUI->RateItButton(), &RateMeManager::OnRate);
  answer(_rateMeUI->DontShowAgainButton(), &RateMeManager::OnDontShowAgain);
  answer(_rateMeUI->LeaveFeedback(), &RateMeManager::OnRate);
  _rateMeUI->SetOnAccept({this, &RateMeManager::ClosePopUp});
  _rateMeUI->SetonClose({this, &RateMeManager::ClosePopUp});
  navigation->PushNavigationItem(_rateMeUI);
}

void RateMeManager::ClosePopUp() {
  if (_rateMeUI) _rateMeUI->Dismiss();
}

void RateMeManager::OnRemindLater() {
  // From now on the longer wait applies, 6 hours by default. The date itself was already set when
  // the prompt became due.
  Stored().SetInt(kHoursKey, _settings.SuccessivePromptAfterHours);
  ClosePopUp();
}

void RateMeManager::OnDontShowAgain() {
  Stored().SetInt(kDontShowKey, 1);
  ClosePopUp();
}

void RateMeManager::OnRate() {
  // The warning needs a minor, a route and a message. If one is missing, or Show finds no
  // template, the rating goes on at once; otherwise Rate waits for the player to accept.
  bool warns = CCPA::isMinor() && !_outAppPopupRoute.empty() && !_outAppMessage.empty();
  if (!warns ||
      !OutAppMessage::Show(_outAppPopupRoute, framework::Localization::Get(_outAppMessage),
                           {this, &RateMeManager::Rate})) {
    Rate();
  }
}

void RateMeManager::Rate() {
  // The version is stored before the store page opens, as the game may lose the screen at that
  // point.
  Stored().SetText(kVersionKey, CurrentVersion());
  ClosePopUp();
  engine::Platform::Current().device.urls->Open(std::string("market://details?id=") +
                                                DazozEvuvazade::KeysFile::ApplicationId);
}

}  // namespace monetisation
