/*
 * Fills the labels of the support screen and opens a mail link with address, subject and body
 * filled in. SendEmail opens it directly for adults; for minors it shows a popup that gets
 * SendMailTo as its callback. OnStart has to run before a mail is sent, because the subject uses
 * the version text read there. Address and body are worked out anew for each mail.
 */
#include "monetisation/support/ContactHelp.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Label.h"
#include "framework/save/KeysFile.h"
#include "framework/texts/LanguageDetect.h"
#include "framework/texts/Localization.h"
#include "monetisation/OutAppMessage.h"
#include "monetisation/support/OutOfAppPopup.h"
#include "monetisation/support/TimeTravelerController.h"
#include "services/CCPA.h"

namespace monetisation {

using DazozEvuvazade::KeysFile;
using framework::Localization;
using services::CCPA;

ENGINE_ENUM(EInquiryHelp, None, Bug, Purchase, Suggestion, Other);

ENGINE_TYPE(ContactHelp) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(userIDText, gameVersionText, mailTitle, popup, outAppPopupRoute, outAppMessage,
                outAppTitle);
  ENGINE_METHODS(SetInquiry, SendEmail);
}

namespace {

// Decides only the sign written in Body. The address and the popup depend on CCPA::isMinor
// instead.
constexpr int kAdultAge = 16;

const char* Address() {
  return CCPA::isMinor() ? KeysFile::SupportMailMinors : KeysFile::SupportMail;
}

}  // namespace

void ContactHelp::OnStart() {
  versionToShow = engine::Trim(engine::Assets::LoadText("GameVersion").value_or(""));
  userID = MixedId(engine::Platform::Current().device.info->Facts().id);
  if (userIDText) userIDText->SetText("ID: " + userID);
  if (gameVersionText) gameVersionText->SetText(versionToShow);
}

// Set at each enabling, so the label follows a change of the minor status since the last time.
void ContactHelp::OnEnable() {
  if (mailTitle) mailTitle->SetText(Address());
}

// Takes out one character per step, at the step number modulo the length that remains. "abcd"
// gives a, then c from "bcd", b from "bd" and at last d: "acbd". Dashes are dropped but still use
// up a step. The same id gives the same result each time, and an empty one stays empty.
std::string ContactHelp::MixedId(std::string identifier) {
  std::string mixed;
  for (size_t step = 0; !identifier.empty(); ++step) {
    size_t place = step % identifier.size();
    if (identifier[place] != '-') mixed += identifier[place];
    identifier.erase(place, 1);
  }
  return mixed;
}

void ContactHelp::SendEmail() {
  if (CCPA::isMinor()) {
    ShowOutAppPopup();
  } else {
    SendMailTo();
  }
}

void ContactHelp::ShowOutAppPopup() {
  // An authored popup, or one made earlier, is used again. A new one needs both a route and a
  // message.
  if (!popup && !outAppPopupRoute.empty() && !outAppMessage.empty()) {
    auto* source = engine::Assets::Load<engine::SceneObject>(outAppPopupRoute);
    if (source) popup = engine::Instantiate(source);
  }
  if (auto* message = popup ? popup->Get<OutAppMessage>() : nullptr) {
    message->SetMessageSimple(Localization::Get(outAppMessage), {this, &ContactHelp::SendMailTo},
                              outAppTitle.empty() ? "" : Localization::Get(outAppTitle));
    message->Owner()->SetActive(true);
  } else if (auto* question = popup ? popup->Get<OutOfAppPopup>() : nullptr) {
    question->Show({this, &ContactHelp::SendMailTo});
  } else {
    // With neither kind of popup at hand, the mail opens without a question.
    SendMailTo();
  }
}

// Version "1.2" and Bug give the project name followed by " - :1.2 - BUG"; with None the last part
// is left out.
std::string ContactHelp::Subject() const {
  std::string subject = std::string(KeysFile::ProjectName) + " - :" + versionToShow;
  if (inquiryType == EInquiryHelp::None) return subject;
  return subject + " - " + engine::ToUpper(engine::EnumName(inquiryType));
}

// The sign after the battery level is "+" from the age of 16 on and "-" below. The clock mark
// follows the memory size directly, so two set-backs end that line in "-(2)*".
std::string ContactHelp::Body() {
  engine::Platform& platform = engine::Platform::Current();
  engine::DeviceFacts device = platform.device.info->Facts();
  bool isAdult = platform.preferences.GetInt("PlayerAge") >= kAdultAge;
  return "The next information will help us understand your issue. You can delete any information "
         "that you don't feel comfortable sharing.\r\n\r\n"
         "System: " +
         device.model + " - " + device.operatingSystem +
         "\r\nLanguage: " + framework::LanguageDetect::GetISODevice() +
         "::" + framework::LanguageDetect::GetISODetected(*Localization::Instance()) +
         "::" + platform.preferences.GetText("Lexora.SelectedLanguage") +
         "\r\nBattery Level: " + engine::PlainNumber(device.battery * 100) +
         (isAdult ? " +" : " -") + "\r\nMemory: " + engine::ToText(device.memoryMegabytes) +
         TimeTravelerController::Mark() +
         "\r\n\r\nPlease make sure to check your Spam folder in case you don\u2019t hear from us "
         "soon.";
}

// Each part is escaped by itself, so that an "&" or a line break in the text can't end a field,
// while the link's own "?" and "&" keep their meaning.
void ContactHelp::SendMailTo() {
  engine::Platform::Current().device.urls->Open("mailto:" + MyEscapeURL(Address()) +
                                                "?subject=" + MyEscapeURL(Subject()) +
                                                "&body=" + MyEscapeURL(Body()));
}

std::string ContactHelp::MyEscapeURL(std::string_view url) {
  return engine::PercentEncode(url);
}

}  // namespace monetisation
