#include "services/MakersServices.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Files.h"
#include "engine/platform/Utf8.h"
#include "framework/save/KeysFile.h"

namespace services {

using DazozEvuvazade::KeysFile;
using engine::HttpReply;
using engine::HttpRequest;

namespace {

const std::string kStandIn = "http://makers.invalid";

std::string Answer(const std::string& path) {
  if (path == "/graphql") {
    return engine::Assets::LoadText("services/makers/promotion").value_or("");
  }
  if (path == "/api/game/") return engine::Assets::LoadText("services/makers/games").value_or("");
  // Only the last part of the path counts: "/icons/a.png" is read from data/services/makers/a.png.
  // Send passes a path that begins with a slash, so rfind finds one.
  std::string file =
      engine::Assets::Root() + "/data/services/makers" + path.substr(path.rfind('/'));
  return engine::ReadFile(file).value_or("");
}

// A makersServer that is set wins over the build's own address; the path brings its own leading
// slash.
std::string AddressOf(const char* own, const char* path) {
  const std::string& server = engine::Platform::Current().makersServer;
  return server.empty() ? own : server + path;
}

std::shared_ptr<engine::HttpCall> Answered(engine::HttpReply reply) {
  auto call = std::make_shared<engine::HttpCall>();
  call->Complete(std::move(reply));
  return call;
}

// `scheme` must be in lower case, since only the url is lowered. A url shorter than it just
// doesn't match.
bool StartsWith(const std::string& url, std::string_view scheme) {
  return engine::ToLower(url.substr(0, scheme.size())) == scheme;
}

}  // namespace

MakersServices::MakersServices()
    : crossPromotionUrl(KeysFile::CrossPromotionURL),
      gamesUrl(KeysFile::GamesURL),
      rewardsUrl(AddressOf(KeysFile::RewardsURL, "/api/claimV2/")),
      promoUrl(AddressOf(KeysFile::PromoURL, "/api/claim-reward")),
      accountsUrl(AddressOf(KeysFile::AccountsURL, "/account/graphql")),
      cheatsUrl(AddressOf(KeysFile::CheatsURL, "/api/v2/cheats")) {}

std::string MakersServices::CrossPromotionUrl() const {
  return crossPromotionUrl.empty() ? kStandIn + "/graphql" : crossPromotionUrl;
}

std::string MakersServices::GamesUrl() const {
  return gamesUrl.empty() ? kStandIn + "/api/game/" : gamesUrl;
}

std::shared_ptr<engine::HttpCall> MakersServices::Send(HttpRequest request) {
  if (request.url.starts_with(kStandIn + "/")) {
    return Answered({.result = engine::HttpResult::Success,
                     .status = 200,
                     .body = Answer(request.url.substr(kStandIn.size())),
                     .url = request.url});
  }
  if (!IsWebAddress(request.url)) {
    return Answered({.result = engine::HttpResult::ConnectionError, .error = "No address"});
  }
  return engine::Platform::Current().http->Send(std::move(request));
}

engine::Routine Fetch(HttpRequest request, HttpReply* reply) {
  auto call = engine::State<MakersServices>().Send(std::move(request));
  while (!call->Done()) co_await engine::NextFrame();
  *reply = call->Reply();
}

bool IsWebAddress(const std::string& url) {
  return StartsWith(url, "https://") || StartsWith(url, "http://");
}

bool IsStoreOrWebAddress(const std::string& url) {
  return IsWebAddress(url) || StartsWith(url, "market://");
}

}  // namespace services
