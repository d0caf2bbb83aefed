/*
 * Leads the player back to the privacy choices, through the consent platform's form or the
 * Californian opt-out. Which button shows depends on whether the form was answered, and for the
 * opt-out also on age and stored currency. The choices themselves are kept by the services; the
 * components here only read them, pass them on and, after an opt-out made in the dialog, end the
 * game.
 */
#include "monetisation/privacy/PrivacyOptions.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "framework/save/KeysFile.h"
#include "services/CCPA.h"
#include "services/ConsentPlatform.h"

namespace monetisation {

using services::CCPA;
using services::ConsentPlatform;

ENGINE_TYPE(ShowCCPAOrUMP) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_doNotSellMyDataButton, _privacyOptionsButton);
  ENGINE_METHODS(OpenPrivacyOptionsSettings, OpenDoNotSellMyDataSettings);
}
ENGINE_TYPE(SetPrivacyPreferences) {
  type.Base<engine::Component>();
  ENGINE_METHODS(EnableGDPRTracking, DisableGDPRTracking, EnableCCPATracking, DisableCCPATracking);
}
ENGINE_TYPE(ConsentSettings) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(button);
  ENGINE_METHODS(OpenConsentSettings);
}
ENGINE_TYPE(PrivacySettingsUMP) {
  type.Base<engine::Component>();
}

namespace {

// Only a consent that was obtained counts; every other status hides the way to the form.
bool HasAnsweredForm() {
  return engine::State<ConsentPlatform>().ConsentStatus() == ConsentPlatform::Consent::Obtained;
}
void OpenForm() {
  engine::State<ConsentPlatform>().ShowPrivacyOptions();
}

}  // namespace

void ShowCCPAOrUMP::OnEnable() {
  const engine::Preferences& stored = engine::Platform::Current().preferences;
  std::string currency = stored.GetText("CountryCurrencyCode", "nan");
  engine::Log::Info("CCPA {}", currency);
  bool isMinor = CCPA::isMinor();
  // The currency stands in for the place. If none is stored it reads "nan" and the opt-out is
  // offered too, rather than withheld from somebody entitled to it.
  bool mayBeCalifornian =
      stored.GetInt("IsQAPlaying") == 1 || currency == "USD" || currency == "nan";
  // The form goes before the opt-out, so the two buttons never show together. A player with USD
  // who answered the form sees only the privacy options, one who didn't sees the opt-out, and one
  // with EUR and no form sees neither, unless IsQAPlaying is 1. Minors see none.
  bool hasForm = !isMinor && HasAnsweredForm();
  _privacyOptionsButton->SetActive(hasForm);
  _doNotSellMyDataButton->SetActive(!hasForm && !isMinor && mayBeCalifornian);
}

void ShowCCPAOrUMP::OpenPrivacyOptionsSettings() {
  OpenForm();
}

void ShowCCPAOrUMP::OpenDoNotSellMyDataSettings() {
  // The answer is turned round on its way: "Opt Out" gives SetCCPATracking(false), which records
  // CCPAOptOut(true). The callback captures nothing, so it doesn't depend on this component still
  // being there.
  engine::Platform::Current().device.dialogs->Show(
      {.title = "Are you a resident of California?",
       .message = std::string("The CCPA provides that California residents may opt out of the sale "
                              "of their personal information by tapping the “Opt Out” button "
                              "below. Opting out will deactivate in-game advertisements. Please "
                              "review our Privacy Policy ") +
                  DazozEvuvazade::KeysFile::PolicyURL + " for more information.",
       .accept = "Opt Out",
       .cancel = "Return to Settings",
       .closed = [](bool optsOut) { SetCCPATracking(!optsOut); }});
}

void ShowCCPAOrUMP::SetCCPATracking(bool value) {
  CCPA::CCPAOptOut(!value);
  if (value) return;
  // The choice is already recorded at this point. The game quits however this dialog is closed.
  engine::Platform::Current().device.dialogs->Show(
      {.message = "In order to apply your privacy choices, the game will now reset.",
       .accept = "Ok",
       .closed = [](bool) { QuitApp(); }});
}

void ShowCCPAOrUMP::QuitApp() {
  engine::Platform::Current().device.app->Quit();
}

// The names speak of tracking and the services of opting out, so enabling passes false. These four
// methods call the services directly, without the dialog and the quitting of SetCCPATracking.
void SetPrivacyPreferences::EnableGDPRTracking() {
  CCPA::GDPROptOut(false);
}
void SetPrivacyPreferences::DisableGDPRTracking() {
  CCPA::GDPROptOut(true);
}
void SetPrivacyPreferences::EnableCCPATracking() {
  CCPA::CCPAOptOut(false);
}
void SetPrivacyPreferences::DisableCCPATracking() {
  CCPA::CCPAOptOut(true);
}

void ConsentSettings::OnCreate() {
  // Looked at once, on creation; a form answered later doesn't bring the button back by itself.
  if (!HasAnsweredForm()) button->SetActive(false);
}

void ConsentSettings::OpenConsentSettings() {
  OpenForm();
}

void PrivacySettingsUMP::OnCreate() {
  _button = Get<engine::Button>();
  if (!HasAnsweredForm()) return Owner()->SetActive(false);
  // Leaves OnClick as the button's only listener, so that a click opens nothing else.
  _button->onClick.RemoveAll();
  _button->onClick.Add(this, &PrivacySettingsUMP::OnClick);
}

void PrivacySettingsUMP::OnClick() {
  OpenForm();
}

}  // namespace monetisation
