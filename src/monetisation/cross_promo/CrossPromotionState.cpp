/*
 * Keeps the downloaded list of games in memory and in the preferences, and tells listeners when it
 * arrives or fails. An answer is stored as text with a time stamp, then parsed and announced.
 * Readers go through games(), which first checks the stamp and parses the stored text only when
 * memory holds no list. The events, the stamp and the list share one State.
 */
#include "monetisation/cross_promo/CrossPromotionState.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "engine/text/RichText.h"
#include "framework/time/NTimeManager.h"

namespace monetisation {

namespace Log = engine::Log;

ENGINE_TYPE(TovraGame) {
  ENGINE_FIELDS(pk, order, cross_promotion, name, slug, colorBG, colorFG, logo, storeIcon,
                socialImage, crossPromo, intersitial, description, androidLink, iOSLink);
}
ENGINE_TYPE(TovraGames) {
  ENGINE_FIELDS(games);
}

namespace {

// Stops at minutes, so the seconds are lost in storage: a list received at 10:15:42 counts as
// received at 10:15 after a restart.
constexpr const char* DATE_FORMAT = "yyyy-MM-dd HH:mm";
constexpr const char* LAST_UPDATED_KEY = "TOVRA_CROSS_PROMOTION_LAST_UPDATED";
constexpr const char* JSON_STRING_KEY = "TOVRA_CROSS_PROMOTION_JSON_STRING";
constexpr engine::TimeSpan kFresh(1, 0, 0, 0);
constexpr size_t kLargestList = 1 << 20;

struct State {
  engine::Event<const CrossPromotionState::Games&> succeeded;
  engine::Event<const std::string&> failed;
  std::optional<engine::DateTime> lastUpdated;
  CrossPromotionState::Games games;
};
State& Current() {
  return engine::State<State>();
}
engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

// None for a parse error and for an answer without a list of games. A list with no entries is
// still a list.
CrossPromotionState::Games Read(const std::string& text) {
  try {
    return engine::json::FromFields<TovraGames>(text).value_or(TovraGames()).games;
  } catch (const engine::json::Error& error) {
    Log::Warning("The list of games can't be read: {}", error.what());
    return std::nullopt;
  }
}

// As in a web page: "#f7b733" or a colour's name; white otherwise.
engine::Color ReadColor(const std::string& text) {
  // Borrows the rich text parser, which already knows both ways to write a colour. The "x" gives
  // the tag some text to colour, so there is a span to read from.
  engine::RichText rich;
  rich.Parse("<color=" + text + ">x</color>");
  return rich.spans.front().color.value_or(engine::Color());
}

std::string Text(const std::optional<engine::DateTime>& date) {
  return date ? engine::ToText(*date) : "";
}

}  // namespace

engine::Color TovraGame::ColorBG() const {
  return ReadColor(colorBG);
}
engine::Color TovraGame::ColorFG() const {
  return ReadColor(colorFG);
}

const std::string& TovraGame::StoreLink() const {
#ifdef __ANDROID__
  return androidLink;
#else
  return iOSLink;
#endif
}

engine::Event<const CrossPromotionState::Games&>& CrossPromotionState::SuccessGamesEvent() {
  return Current().succeeded;
}
engine::Event<const std::string&>& CrossPromotionState::FailedGameEvent() {
  return Current().failed;
}

std::optional<engine::DateTime> CrossPromotionState::lastUpdated() {
  // Read from the preferences on first need. While no date can be parsed, each call tries again.
  if (!Current().lastUpdated) {
    Current().lastUpdated = engine::ParseDateExact(Stored().GetText(LAST_UPDATED_KEY), DATE_FORMAT);
  }
  return Current().lastUpdated;
}

void CrossPromotionState::SetlastUpdated(std::optional<engine::DateTime> date) {
  Current().lastUpdated = date;
  if (!date) return;
  std::string text = engine::FormatDate(*date, DATE_FORMAT);
  Stored().SetText(LAST_UPDATED_KEY, text);
  Log::Info("Last updated: {}", text);
}

CrossPromotionState::Games CrossPromotionState::games() {
  auto updated = lastUpdated();
  Log::Info("Last updated: {0}", Text(updated));
  // A list exactly one day old still counts as fresh. The check comes first, so a stale list isn't
  // returned even when it is in memory.
  if (!updated || framework::NTimeManager::CurrentTime() - *updated > kFresh) return std::nullopt;
  if (!Current().games) Current().games = Read(Stored().GetText(JSON_STRING_KEY));
  return Current().games;
}

void CrossPromotionState::Setgames(Games games) {
  Current().games = std::move(games);
}

void CrossPromotionState::SuccesfullCall(const std::string& response) {
  // Tested before anything is stored, so an answer that is too large leaves the kept list and its
  // stamp alone.
  if (response.size() > kLargestList) return FailedCall("The answer is too large");
  Log::Info("WWW Succes: {0}", response);
  Stored().SetText(JSON_STRING_KEY, response);
  // Has to come before games() is called below, which would otherwise judge the new list by the
  // old stamp and could pass on none.
  SetlastUpdated(framework::NTimeManager::CurrentTime());
  Games received = Read(response);
  if (!received) return;
  Current().games = std::move(received);
  SuccessGamesEvent().Invoke(games());
}

void CrossPromotionState::FailedCall(const std::string& error) {
  Log::Info("WWW Error: {0}", error);
  FailedGameEvent().Invoke(error);
}

void CrossPromotionState::OnCacheFound() {
  // Passes on whatever games() gives, so listeners must expect none when no fresh list is kept.
  SuccessGamesEvent().Invoke(games());
}

}  // namespace monetisation
