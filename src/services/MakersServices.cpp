#include "services/MakersServices.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/Image.h"
#include "engine/platform/AssetPaths.h"
#include "engine/platform/Utf8.h"
#include "framework/save/KeysFile.h"

namespace services {

using DazozEvuvazade::KeysFile;
using engine::HttpReply;
using engine::HttpRequest;

namespace {

const std::string kStandIn = "http://makers.invalid";

// One picture of an atlas, as a file.
std::string PictureFile(const std::string& atlas, const std::string& name) {
  auto folder = engine::BuiltAssetsDir() / "atlases";
  std::ifstream file(folder / (atlas + ".json"));
  auto index = nlohmann::json::parse(file, nullptr, false);
  if (index.is_discarded() || !index["sprites"].contains(atlas + "/" + name)) return {};
  const auto& entry = index["sprites"][atlas + "/" + name];
  auto page = engine::LoadPng(folder / index["pages"][entry["page"].get<size_t>()]);
  if (!page) return {};
  std::array<int, 4> rect = entry["rect"];  // of the page, from its top left
  std::array<int, 2> size = entry["size"], offset = entry["offset"];
  engine::Image picture(size[0], size[1]);
  int top = size[1] - offset[1] - rect[3];
  for (int y = 0; y < rect[3]; ++y) {
    const uint8_t* from = page->At(rect[0], rect[1] + y);
    std::copy_n(from, size_t(4) * rect[2], picture.At(offset[0], top + y));
  }
  std::vector<uint8_t> bytes = engine::EncodePng(picture);
  return {bytes.begin(), bytes.end()};
}

std::string Answer(const std::string& path) {
  if (path == "/graphql") {
    return engine::Assets::LoadText("services/makers/promotion").value_or("");
  }
  if (path == "/api/game/") return engine::Assets::LoadText("services/makers/games").value_or("");
  size_t slash = path.rfind('/'), dot = path.rfind(".png");
  return dot == path.npos ? "" : PictureFile("makers", path.substr(slash + 1, dot - slash - 1));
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
