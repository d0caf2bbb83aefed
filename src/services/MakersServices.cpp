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
  std::string file =
      engine::Assets::Root() + "/data/services/makers" + path.substr(path.rfind('/'));
  return engine::ReadFile(file).value_or("");
}

bool StartsWith(const std::string& url, std::string_view scheme) {
  return engine::ToLower(url.substr(0, scheme.size())) == scheme;
}

}  // namespace

MakersServices::MakersServices()
    : crossPromotionUrl(KeysFile::CrossPromotionURL), gamesUrl(KeysFile::GamesURL) {}

std::string MakersServices::CrossPromotionUrl() const {
  return crossPromotionUrl.empty() ? kStandIn + "/graphql" : crossPromotionUrl;
}

std::string MakersServices::GamesUrl() const {
  return gamesUrl.empty() ? kStandIn + "/api/game/" : gamesUrl;
}

std::shared_ptr<engine::HttpCall> MakersServices::Send(HttpRequest request) {
  if (!request.url.starts_with(kStandIn + "/")) {
    return engine::Platform::Current().http->Send(std::move(request));
  }
  auto call = std::make_shared<engine::HttpCall>();
  call->Complete({.result = engine::HttpResult::Success,
                  .status = 200,
                  .body = Answer(request.url.substr(kStandIn.size())),
                  .url = request.url});
  return call;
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
