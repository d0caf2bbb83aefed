/*
 * Fills up to three banners with pictures of other games and reports clicks on them. A list of
 * games comes from the event or, on enabling, from the shared state; this game is left out, the
 * rest is shuffled, and each banner starts its own download. Banner, name and downloaded picture
 * share one index, which is also the number that a click passes in.
 */
#include "monetisation/cross_promo/TovraCrossPromo.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/ui/Picture.h"
#include "services/AnalyticsService.h"
#include "services/MakersServices.h"
#include "toolkit/core/ListExtensionMethods.h"

namespace monetisation {

ENGINE_TYPE(TovraCrossPromo) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(banners, gameName);
  ENGINE_METHODS(ClickBannerPromo);
}

void TovraCrossPromo::OnCreate() {
  CrossPromotionState::SuccessGamesEvent().Add(this, &TovraCrossPromo::HandleGames);
}

void TovraCrossPromo::OnEnable() {
  // Only a message: the work goes on, and with an empty name this game isn't told apart from the
  // others.
  if (gameName.empty()) engine::Log::Error("TovraCrossInterstatial:: Add a Game Name!");
  HandleGames(CrossPromotionState::games());
}

void TovraCrossPromo::HandleGames(const CrossPromotionState::Games& games) {
  if (!games || games->empty()) return;
  // From A, B and C with B as this game, A and C remain and A keeps the first place. With A as
  // this game, B and C are both shuffled.
  std::vector<const TovraGame*> others;
  for (const TovraGame& game : *games) {
    if (game.name != gameName) others.push_back(&game);
  }
  // The list's first game has the first banner, unless it is this one.
  toolkit::Shuffle(others, games->front().name == gameName ? 0 : 1);
  // kBanners has to be among the limits because gameNames and _shown have just that many places,
  // however many banners are authored.
  for (size_t i = 0; i < std::min({others.size(), banners.size(), kBanners}); ++i) {
    SetGame(i, *others[i]);
  }
}

void TovraCrossPromo::SetGame(size_t banner, const TovraGame& game) {
  // Set before the download, so a click is reported under the new name even if the picture never
  // comes.
  gameNames[banner] = game.name;
  StartRoutine(DownloadAndSetImg(banner, game.crossPromo));
}

engine::Routine TovraCrossPromo::DownloadAndSetImg(size_t banner, std::string url) {
  engine::Log::Info(url);
  engine::HttpReply reply;
  co_await services::Fetch(engine::HttpRequest::Get(url), &reply);
  if (reply.result != engine::HttpResult::Success) co_return;
  std::optional<engine::Image> picture;
  co_await DownloadedPicture::Decode(std::move(reply.body), &picture);
  // A banner is enabled only when its new picture could be shown; after a failed download it stays
  // as it was.
  if (_shown[banner].Show(*banners[banner], std::move(picture))) banners[banner]->SetEnabled(true);
}

void TovraCrossPromo::ClickBannerPromo(int value) {
  // Only 0 to 2 are indices of gameNames. An empty name below means that the banner was given no
  // game, and nothing is sent.
  if (value < 0 || static_cast<size_t>(value) >= kBanners) return;
  const std::string& game = gameNames[static_cast<size_t>(value)];
  auto& analytics = engine::State<services::AnalyticsService>();
  if (analytics.engineEvents && !game.empty()) {
    analytics.Send({"Banner Promo Click", {{"Game Name", game}}});
  }
}

}  // namespace monetisation
