/*
 * Redeems a typed code by asking two servers in turn. RedeemCheat cuts the text into a code and
 * parameters, and CallSafeCodeCheat posts the code to the rewards service. An answer with bundles
 * ends the matter there; a readable one without them passes the request on to the cheats' server,
 * whose bundle CheatsManager redeems. Each request is copied into its reply callback, so it
 * outlives the call that sent it. Fail is the shared way out when something goes wrong.
 */
#include "monetisation/codes/HttpPasswordRequest.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "devtools/cheats/CheatsManager.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "framework/save/KeysFile.h"
#include "online/http/HttpRequestCore.h"
#include "services/CCPA.h"
#include "services/MakersServices.h"

namespace monetisation {

using online::HttpRequestCore;
namespace Log = engine::Log;
using devtools::CheatsManager;

ENGINE_TYPE(RewardResponseData) {
  ENGINE_FIELDS(reply, quantity, reward_type, reward_name);
}
ENGINE_TYPE(RewardResponse) {
  ENGINE_FIELDS(success, reply, message, game, bundles);
}
ENGINE_TYPE(HttpPasswordRequest) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_acceptButton, _inputField);
}

namespace {

// Kept in the engine's shared state rather than in a component, so listeners don't depend on which
// component sent the code.
struct Events {
  engine::Event<const CodeRequest&, const RewardResponse&> succeeded;
  engine::Event<const CodeRequest&> failed;
};

// For paths and queries. Commas stay: the cheats' server splits parameters at them.
std::string Escape(const std::string& typed) {
  // Encoding turns "3,5" into "3%2C5", and the replacement makes it "3,5" again.
  return engine::ReplaceAll(engine::PercentEncode(typed), "%2C", ",");
}

// Letters, digits and "-_@".
bool IsCommand(const std::string& text) {
  // The test goes byte by byte, and "ñ" takes two bytes in UTF-8, so it is replaced by "n" for the
  // test. The code itself keeps its "ñ".
  return std::ranges::all_of(engine::ReplaceAll(engine::ToLower(text), "ñ", "n"), [](char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '_' || c == '@';
  });
}

std::string DeviceId() {
  return engine::Platform::Current().device.info->Facts().id;
}

}  // namespace

engine::Event<const CodeRequest&, const RewardResponse&>& HttpPasswordRequest::OnSuccessCheat() {
  return engine::State<Events>().succeeded;
}
engine::Event<const CodeRequest&>& HttpPasswordRequest::OnFailCheat() {
  return engine::State<Events>().failed;
}

std::string HttpPasswordRequest::inputText() const {
  return _inputField ? _inputField->Text() : "";
}
void HttpPasswordRequest::SetinputText(const std::string& text) {
  if (_inputField) _inputField->SetText(text);
}

void HttpPasswordRequest::OnCreate() {
  if (_acceptButton) _acceptButton->onClick.Add(this, &HttpPasswordRequest::OnButtonClick);
}

void HttpPasswordRequest::OnButtonClick() {
  // The component goes along as the sender, so it can be told when the answer is there.
  if (!inputText().empty()) RedeemCheat(inputText(), this);
}

CodeRequest HttpPasswordRequest::Split(const std::string& text) {
  std::string typed(engine::Trim(text));
  // Without a blank the search finds nothing and the end is the whole length, which leaves the
  // parameters empty.
  size_t end = std::min(typed.find_first_of(" \t\r\n"), typed.size());
  std::string code = typed.substr(0, end);
  // "gold 3,5" becomes the code "gold" with the parameters "3,5". When the first word has other
  // characters, as in "what's new", the whole text is the code and there are no parameters.
  if (!IsCommand(code)) return {.code = typed};
  return {.code = code, .parameters = std::string(engine::Trim(typed.substr(end)))};
}

void HttpPasswordRequest::RedeemCheat(const std::string& text, HttpPasswordRequest* sender) {
  CodeRequest request = Split(text);
  // Takes the raw parameters out, so that CleanParameters gets them apart from the field, which is
  // empty by then.
  std::string typed = std::exchange(request.parameters, "");
  CheatsManager::CleanParameters(typed, request.parameters);
  // Capitals make no difference: "GOLD" and "gold" are the same code.
  request.code = engine::ToLower(request.code);
  request.sender = sender;
  CallSafeCodeCheat(request);
}

// --- The rewards service -------------------------------------------------------------------------

void HttpPasswordRequest::CallSafeCodeCheat(const CodeRequest& request) {
  HttpRequestCore* web = HttpRequestCore::Instance();
  // Without the web object, or for a minor, nothing is sent and the request fails right away.
  if (!web || services::CCPA::isMinor()) return Fail(request);
  web->HTTPPOST(engine::State<services::MakersServices>().rewardsUrl,
                HttpRequestCore::Fields{{"uuid", DeviceId()},
                                        {"reward", engine::PercentEncode(request.code)}},
                [request](const engine::HttpReply& reply) { OnSuccess(reply, request); });
}

void HttpPasswordRequest::OnSuccess(const engine::HttpReply& reply, CodeRequest request) {
  std::optional<RewardResponse> response;
  try {
    response = engine::json::FromFields<RewardResponse>(reply.body);
  } catch (const engine::json::Error&) {
    Log::Error("The rewards service's answer can't be read");
    // An unreadable answer ends the request; the cheats' server isn't asked.
    return Fail(request);
  }
  if (response && response->bundles) {
    Log::Info("Success");
    if (request.sender) request.sender->OnAnswered();
    return OnSuccessCheat().Invoke(request, *response);
  }
  if (!response) Log::Info("Cheats server response invalid");
  // Records whether the rewards service gave a usable answer before the request moves on.
  request.wasAnswered = response.has_value();
  CallTovraCheat(std::move(request));
}

// --- The cheats' server --------------------------------------------------------------------------

void HttpPasswordRequest::CallTovraCheat(CodeRequest request) {
  HttpRequestCore* web = HttpRequestCore::Instance();
  if (!web || services::CCPA::isMinor()) return Fail(request);
  request.code = engine::ToLower(request.code);
  HttpRequestCore::Fields query;
  // The device id goes along only when this preference is 1.
  if (engine::Platform::Current().preferences.GetInt("dUIToServer") == 1) {
    query.emplace_back("dui", DeviceId());
  }
  query.emplace_back("bundleName", DazozEvuvazade::KeysFile::ApplicationId);
  query.emplace_back("version", Escape(engine::Assets::LoadText("GameVersion").value_or("")));
  query.emplace_back("lrc", engine::ToText(CheatsManager::GetCheatUses(request.code)));
  if (!request.parameters.empty()) query.emplace_back("params", Escape(request.parameters));
  // The code becomes part of the path, and one that is a whole phrase may hold blanks, so it is
  // escaped too.
  web->HTTPGET(CheatsManager::Domain() + "/game/redeem/" + Escape(request.code), query,
               [request](const engine::HttpReply& reply) { OnSuccessNew(reply, request); });
}

void HttpPasswordRequest::OnSuccessNew(const engine::HttpReply& reply, const CodeRequest& request) {
  std::optional<devtools::CheatResponse> response;
  try {
    response = engine::json::FromFields<devtools::CheatResponse>(reply.body);
  } catch (const engine::json::Error&) {
    Log::Error("The cheats' server's answer can't be read");
  }
  // An unreadable body leaves the response empty, so it fails here together with an answer whose
  // success isn't 1.
  if (!response || response->success != 1) return Fail(request);
  Log::Info("Success");
  // The sender is told before the cheat runs, so an exception in it can't leave the sender
  // waiting.
  if (request.sender) request.sender->OnAnswered();
  try {
    CheatsManager::RedeemJSONCheats(response->bundle.json, request.code);
  } catch (const std::exception& e) {
    // The sender has had its answer by now, so an exception is only logged and doesn't lead to
    // Fail.
    Log::Error("The cheat failed: {}", e.what());
  }
}

void HttpPasswordRequest::Fail(const CodeRequest& request) {
  // A request without a sender skips this step, but the failure event still goes out.
  if (request.sender) request.sender->OnAnswered();
  OnFailCheat().Invoke(request);
}

}  // namespace monetisation
