/*
 * Decides at start whether to announce the kept list of games or download a new one. The answer
 * goes to CrossPromotionState, which stores it and informs listeners, so nothing is returned here.
 */
#include "monetisation/cross_promo/TovraCrossActions.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "monetisation/cross_promo/CrossPromotionState.h"
#include "monetisation/cross_promo/TovraCrossInterstatial.h"
#include "online/http/HttpRequestCore.h"
#include "services/MakersServices.h"

namespace monetisation {

ENGINE_TYPE(TovraCrossActions) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_hInsertitial, downloadOnEnable);
}

namespace {
constexpr double kListenersReady = 0.2;
}

TovraCrossActions* TovraCrossActions::instance() {
  struct Live {
    engine::Ref<TovraCrossActions> found;
  };
  auto& live = engine::State<Live>().found;
  // Searched for only while no instance is remembered.
  if (!live) live = engine::FindFirst<TovraCrossActions>();
  return live;
}

std::string TovraCrossActions::GameName() const {
  if (_hInsertitial) return _hInsertitial->GameName();
  engine::Log::Warning("CrossInstertitial was not Assigned.");
  return {};
}

void TovraCrossActions::OnStart() {
  engine::GameRun::Current().scenes.Persist(Owner());
  bool isKept = CrossPromotionState::games().has_value();
  // Without downloadOnEnable there is no request even when no list is kept; the announcement then
  // carries none.
  if (isKept || !downloadOnEnable) {
    StartRoutine(OnCacheWasFound());
  } else {
    GetGames();
  }
}

engine::Routine TovraCrossActions::OnCacheWasFound() {
  // Gives other components time to subscribe, since the event reaches only those already
  // listening.
  co_await engine::Seconds(kListenersReady);
  CrossPromotionState::OnCacheFound();
}

void TovraCrossActions::GetGames() {
  auto* web = online::HttpRequestCore::Instance();
  if (!web) return;
  // The callback captures nothing, so it doesn't depend on this component still existing when the
  // answer comes.
  web->HTTPPOST(engine::State<services::MakersServices>().GamesUrl(),
                online::HttpRequestCore::Fields{}, [](const engine::HttpReply& reply) {
                  if (reply.result == engine::HttpResult::Success) {
                    CrossPromotionState::SuccesfullCall(reply.body);
                  } else {
                    CrossPromotionState::FailedCall(reply.error);
                  }
                });
}

}  // namespace monetisation
