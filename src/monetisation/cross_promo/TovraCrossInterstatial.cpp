/*
 * Promotes one of the other games with a picture that is downloaded if possible and otherwise
 * taken from the copy kept in the preferences. Enabling listens for the list of games and also
 * takes the one already there; a game is drawn from it and its picture asked for through
 * WebPicture, which calls DownloadImg here. Meanwhile TryShowPromo polls the flag that DownloadImg
 * sets, and turns the interface on once there are both a picture and a game.
 */
#include "monetisation/cross_promo/TovraCrossInterstatial.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/PictureFile.h"
#include "engine/platform/Base64.h"
#include "engine/platform/Log.h"
#include "engine/ui/Picture.h"
#include "services/AnalyticsService.h"
#include "services/MakersServices.h"
#include "services/ServiceThread.h"

namespace monetisation {

namespace Log = engine::Log;

ENGINE_TYPE(TovraCrossInterstatial) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(background, uiGO, gameName, tutorialFinishedPreferenceKey, loadingTimeLogo);
  ENGINE_METHODS(ClickPromo, ClickBanner);
}

namespace {

constexpr const char* kPictureKey = "ImgIntersitial";
// With pauses of 0.2 s, 52 checks last about 10.4 s; after the default loadingTimeLogo of 2.1 s,
// that gives the picture some 12.5 s to arrive.
constexpr int kChecks = 52;
constexpr double kCheckPause = 0.2;

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

struct Unpacked {
  std::optional<engine::Image> picture;
  std::string kept;  // as a PNG in Base64
};

// Works on its argument alone, so it can run beside the game. Bytes without the PNG signature, a
// JPEG for example, are encoded anew, so that the kept text holds a PNG whatever came. Bytes that
// can't be decoded give neither picture nor text.
Unpacked Unpack(const std::string& bytes) {
  auto picture = engine::DecodePicture(bytes);
  if (!picture) return {};
  std::string png = bytes;
  if (!bytes.starts_with("\x89PNG")) {
    auto encoded = engine::EncodePng(*picture);
    png.assign(encoded.begin(), encoded.end());
  }
  return {std::move(picture), engine::ToBase64(png)};
}

void Send(const char* event, const std::string& game) {
  auto& analytics = engine::State<services::AnalyticsService>();
  if (analytics.engineEvents) analytics.Send({event, {{"Game Name", game}}});
}

}  // namespace

// Looks at both fields before it answers, so that one run logs everything that is missing.
bool TovraCrossInterstatial::CheckDependencies() const {
  if (gameName.empty()) Log::Error("TovraCrossInterstatial:: Add a Game Name!");
  if (tutorialFinishedPreferenceKey.empty()) {
    Log::Error("TovraCrossInterstatial:: There should be a Tutorial preference!");
  }
  return !gameName.empty() && !tutorialFinishedPreferenceKey.empty();
}

void TovraCrossInterstatial::OnCreate() {
  // Must be set before image() is first used, which looks for the object's own picture only while
  // _image is empty.
  if (background) _image = background->Get<engine::Picture>();
}

void TovraCrossInterstatial::OnEnable() {
  // Has to come before a game is set: until the base is running, SetPicture only notes the
  // address.
  WebPicture::OnEnable();
  if (!CheckDependencies()) return;
  CrossPromotionState::SuccessGamesEvent().Add(WhileEnabled(this),
                                               &TovraCrossInterstatial::OnGamesAreReady);
  // The list may have come before this began to listen, and the event alone would then miss it.
  OnGamesAreReady(CrossPromotionState::games());
  if (uiGO) StartRoutine(TryShowPromo());
}

void TovraCrossInterstatial::OnDisable() {
  WebPicture::OnDisable();
  cancelLoad = true;
}

void TovraCrossInterstatial::OnGamesAreReady(const CrossPromotionState::Games& games_list) {
  Log::Info("OnGames Ready");
  if (!games_list) return;
  // Featured games if there are any, else all that may be promoted.
  for (int priority : {2, 1}) {
    // With priorities 1, 1 and 2 the first pass finds only the 2. If that one is this game itself,
    // the pass finds nothing and the next draws from the two others. The pointers need to last
    // only for this call, as Setgame copies the game.
    std::vector<const TovraGame*> games;
    for (const TovraGame& game : *games_list) {
      if (game.cross_promotion >= priority && game.name != gameName) games.push_back(&game);
    }
    if (games.empty()) continue;
    auto drawn = engine::Random::Range(0, static_cast<int>(games.size()));
    return Setgame(*games[static_cast<size_t>(drawn)]);
  }
}

void TovraCrossInterstatial::Setgame(const TovraGame& game) {
  _game = game;
  Refresh();
}

void TovraCrossInterstatial::Refresh() {
  // Once the kept picture is on show it stays, and no further download is asked for.
  if (!_game || usingMemory) return;
  SetPicture(_game->intersitial, true);
  Stored().SetText("WebLink", _game->StoreLink());
}

engine::Routine TovraCrossInterstatial::DownloadImg(std::string url) {
  // Cleared first, so that TryShowPromo doesn't take an earlier picture for the one now asked for.
  hasBeenLoaded = false;
  engine::HttpReply reply;
  co_await services::Fetch(engine::HttpRequest::Get(url), &reply);
  if (reply.result == engine::HttpResult::Success) {
    Unpacked got;
    co_await services::Beside([bytes = std::move(reply.body)] { return Unpack(bytes); }, &got);
    if (_shown.Show(*image(), std::move(got.picture))) {
      usingMemory = false;
      hasBeenLoaded = true;
      // Stored only after the picture was shown, so a broken download doesn't replace the last
      // good copy.
      Stored().SetText(kPictureKey, got.kept);
      co_return;
    }
  }
  Log::Info("No internet conection or couldn't download the image");
  auto kept = engine::FromBase64(Stored().GetText(kPictureKey));
  if (!kept) co_return;
  std::optional<engine::Image> picture;
  co_await DownloadedPicture::Decode(std::move(*kept), &picture);
  // A kept picture counts as loaded too, so TryShowPromo needn't know where it came from.
  if (_shown.Show(*image(), std::move(picture))) usingMemory = hasBeenLoaded = true;
}

engine::Routine TovraCrossInterstatial::TryShowPromo() {
  // Clears what an earlier OnDisable set, or the loop below would end before its first check.
  cancelLoad = false;
  co_await engine::Seconds(loadingTimeLogo);
  for (int i = 0; i < kChecks && !cancelLoad; ++i) {
    if (hasBeenLoaded && _game) {
      uiGO->SetActive(true);
      ShowCrossPromo(_game->name);
      co_return;
    }
    co_await engine::Seconds(kCheckPause);
  }
}

void TovraCrossInterstatial::ClickPromo() {
  if (!_game) return;
  // The click is counted even if the address is then refused.
  ClickCrossPromo(_game->name);
  if (services::IsStoreOrWebAddress(_game->StoreLink())) {
    engine::Platform::Current().device.urls->Open(_game->StoreLink());
  }
}

void TovraCrossInterstatial::ClickCrossPromo(const std::string& gameName) {
  Send("Cross Promo Click", gameName);
}

void TovraCrossInterstatial::ShowCrossPromo(const std::string& gameName) {
  Send("Cross Promo Show", gameName);
}

}  // namespace monetisation
