#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/platform/DateTime.h"

namespace monetisation {

// One of the makers' games, as their service tells of it. Pictures and links are addresses.
struct TovraGame {
  engine::Color ColorBG() const;
  engine::Color ColorFG() const;
  // In this device's store.
  const std::string& StoreLink() const;

  int pk = 0;
  int order = 0;
  int cross_promotion = 0;  // above 0 it may be promoted, above 1 it is featured
  std::string name, slug;
  std::string colorBG, colorFG;
  std::string logo, storeIcon, socialImage, crossPromo, intersitial;
  std::string description;
  std::string androidLink, iOSLink;
};

struct TovraGames {
  std::optional<std::vector<TovraGame>> games;
};

// The list of the makers' games. It stays fresh for one day of the game clock, also over a restart.
class CrossPromotionState {
 public:
  using Games = std::optional<std::vector<TovraGame>>;

  // Whoever comes later reads `games`.
  static engine::Event<const Games&>& SuccessGamesEvent();
  static engine::Event<const std::string&>& FailedGameEvent();

  static std::optional<engine::DateTime> lastUpdated();
  static void SetlastUpdated(std::optional<engine::DateTime> date);
  // None without a fresh list.
  static Games games();
  static void Setgames(Games games);

  static void SuccesfullCall(const std::string& response);
  static void FailedCall(const std::string& error);
  // Tells of the list that is kept.
  static void OnCacheFound();
};

}  // namespace monetisation
