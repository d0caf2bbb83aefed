// Cheats that have nothing to do with the inn.
#include "devtools/cheats/CheatDefinition.h"
#include "devtools/cheats/CheatsManager.h"
#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/save/KeysFile.h"
#include "framework/texts/Localization.h"
#include "framework/tools/Tovra.h"
#include "monetisation/AdsManager.h"
#include "monetisation/codes/PasswordController.h"
#include "services/CCPA.h"
#include "toolkit/debug/PointerInput.h"

namespace devtools {
namespace {

using engine::DeviceServices;
using framework::Localization;
using framework::Tovra;

DeviceServices& Device() {
  return engine::Platform::Current().device;
}

// The popups are closed first; in the other order CloseAll could take the menu away with them.
void OpenCheatsPopup() {
  Tovra::PopUp()->CloseAll();
  Tovra::CheatsManager()->OpenCheatsMenu();
}

// Passes both texts on as they are, as the code and parameters of a request. The name isn't looked
// up among the cheats declared below.
void RunCheat(std::string cheat, std::string parameter) {
  monetisation::HttpPasswordRequest::CallTovraCheat({.code = cheat, .parameters = parameter});
}

// The tester sees `why` on the screen, while the log gets a text of its own that can say where it
// came from.
void Refuse(const std::string& why, const std::string& logged) {
  Device().toasts->Show(why);
  engine::Log::Error(logged);
}

// Accepts a bare user name as well as a full address: "Tester1" becomes "tester1", then gets "@"
// and MailDomain. An address that has an "@" keeps its own domain. The lower case is made first,
// so the added domain stays as it is written in KeysFile.
void SubscribeUser(std::string email) {
  email = engine::ToLower(email);
  if (email.find('@') == std::string::npos) {
    email += std::string("@") + DazozEvuvazade::KeysFile::MailDomain;
  }
  // Checked only after the domain has been added, as a bare name alone would be no address.
  if (monetisation::PasswordController::IsValidEmail(email))
    return CheatsManager::SubscribeMe(email);
  Refuse("SubscribeMe: Not subscribed (Invalid email address: " + email + ")",
         "ñJoinTheHerd - Invalid email address: " + email);
}

// Keys are numbers of six characters.
void WithKey(const char* cheat, const std::string& key, void (*run)(const std::string&)) {
  // Both tests must hold: "12345" is too short, and "ABCDEF" has the length but is no number.
  // `cheat` serves only the message, as in "VerifyUser - Invalid key: 12345". The key is passed on
  // as text, so leading zeros reach `run`.
  if (key.size() == 6 && engine::ParseInt(key)) return run(key);
  std::string why = std::string(cheat) + " - Invalid key: " + key;
  Refuse(why, why);
}
void VerifyUser(std::string key) {
  // VerifyMe also takes two callbacks and so doesn't fit the pointer that WithKey expects. A
  // lambda without captures converts to one. DownloadSnapshot has the right form and is passed
  // directly.
  WithKey("VerifyUser", key, [](const std::string& sound) { CheatsManager::VerifyMe(sound); });
}
void DownloadSnapshot(std::string key) {
  WithKey("DownloadSnapshot", key, &CheatsManager::DownloadSnapshot);
}

// The player has to open the game anew for it to count everywhere.
void CloseGame() {
  // There is no cancel button, and the callback ignores its argument, so the game quits however
  // the dialog is closed.
  Device().dialogs->Show({.message = Localization::Get("Closing_App"),
                          .accept = Localization::Get("GenericOk"),
                          .closed = [](bool) { Device().app->Quit(); }});
}

// Shared by both privacy popups. `heading` and `body` are keys for Localization, not the texts
// themselves. Accepting means opting out, so `out` is true for the GDPR_OptOut button.
void Ask(const char* heading, const char* body, void (*optOut)(bool)) {
  Device().dialogs->Show({.title = Localization::Get(heading),
                          .message = Localization::Get(body),
                          .accept = Localization::Get("GDPR_OptOut"),
                          .cancel = Localization::Get("GDPR_Return"),
                          .closed = [optOut](bool out) {
                            // Called with either answer, so going back reports false and doesn't
                            // merely leave things as they were. It comes before CloseGame, so that
                            // the choice has been handed over before the game can quit.
                            optOut(out);
                            if (out) CloseGame();
                          }});
}
// Differs from the GDPR popup only in its texts and in the function that receives the answer.
void OpenCCPAPopup() {
  Ask("CCPA_Heading", "CCPA_Body", &services::CCPA::CCPAOptOut);
}
void OpenGDPRPopup() {
  Ask("GDPR_Heading", "GDPR_Body", &services::CCPA::GDPROptOut);
}

void DoSomethingA() {
  engine::Log::Error("AAA");
}
void DoSomethingB() {
  engine::Log::Error("BBB");
}
// Takes two parameters of different types, which makes it a trial of how typed arguments reach a
// cheat. Like its two neighbours it only writes to the log.
void DoSomethingWithParametersA(int32_t number, std::string text) {
  engine::Log::Error("AAA with parameters int: {}, string: {}", number, text);
}

void OpenIronsourceTestSuite() {
  monetisation::AdsManager::OpenTestSuite();
}

// The last value of each entry in s_framework; the entries of s_tests leave it out and get the
// default.
constexpr bool kInternal = true;

// Nothing refers to this object by name: its work is done by its constructor, which runs while the
// program's static objects are set up. An entry holds, by position, name, id, description,
// function, parameter names and the internal flag. A cheat without parameters therefore still
// needs the empty braces before kInternal. Parameter names stand in the order of the function's
// own parameters, and "withCross" comes with a value of its own. A new cheat in this group needs
// an entry here.
const CheatClass s_framework("DazozevuvazadeCheats", "9D99A232-12D2-4E5C-B411-698E98A24CE7",
                             "Contains the cheats for any Dazozevuvazade based game",
                             {{"OpenCheatsPopup",
                               "C6189084-7BD0-4E3C-9FCC-7B7E8B67E6C4",
                               "ñWarmPebble: Snapshots, GodMode...",
                               &OpenCheatsPopup,
                               {},
                               kInternal},
                              {"RunCheat",
                               "6C9C9D04-B4DB-47E5-8701-D0FB6A007882",
                               "Run a cheat",
                               &RunCheat,
                               {"cheat", "parameter"},
                               kInternal},
                              {"SubscribeUser",
                               "BBA2DE0D-49D3-41B4-8624-6407988B71D5",
                               "Subscribe a user to cheats system",
                               &SubscribeUser,
                               {"email"},
                               kInternal},
                              {"VerifyUser",
                               "FAAC838E-BC28-468F-9750-78F4275EDF6B",
                               "Validate device to use cheats system",
                               &VerifyUser,
                               {"key"},
                               kInternal},
                              {"DownloadSnapshot",
                               "E0CDC787-6BB0-4C13-9543-D3C2858D0830",
                               "Download Snapshot",
                               &DownloadSnapshot,
                               {"key"},
                               kInternal},
                              {"ShowPointers",
                               "4EC3BB66-D2A3-46C4-B4E5-90176608AC5F",
                               "Show touch points in screen. Param: With cross = true",
                               &toolkit::PointerInput::Toggle,
                               {{"withCross", true}},
                               kInternal},
                              {"OpenCCPAPopup",
                               "4ED13DC3-8578-436B-B207-66BEDFF9606B",
                               "Open CCPA Popup",
                               &OpenCCPAPopup,
                               {},
                               kInternal},
                              {"OpenGDPRPopup",
                               "F306C6F4-969E-459F-86F0-293556639FA0",
                               "Open GDPR Popup",
                               &OpenGDPRPopup,
                               {},
                               kInternal},
                              {"OpenIronsourceTestSuite",
                               "0A97D69C-45AB-4A94-AEA8-93023DA4ACBC",
                               "Open Ironsource TestSuite",
                               &OpenIronsourceTestSuite,
                               {},
                               kInternal}});

// Entries may stop early: the first two have no parameters and end with the function. The names
// "int" and "string" belong to the function's two parameters by position.
const CheatClass s_tests("TestCheatsDefinition", "F95DD097-01B6-49FE-9173-C8303DAE263C",
                         "Test Cheats Class Description",
                         {{"DoSomethingA", "8416BA85-7998-49ED-A2A2-C4D50A981F28",
                           "Do Something A Description", &DoSomethingA},
                          {"DoSomethingB", "FF902D69-69D3-4F5C-A259-EF62DD380F1A",
                           "Do Something B Description", &DoSomethingB},
                          {"DoSomethingWithParametersA",
                           "224A15E3-1B11-46D4-A023-470ACC06A238",
                           "Do Something With Parameters A Description",
                           &DoSomethingWithParametersA,
                           {"int", "string"}}});

}  // namespace
}  // namespace devtools
