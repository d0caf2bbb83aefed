/*
 * Packs a name and its parameters into one event for the shared service; for a minor it returns
 * before that.
 */
#include "monetisation/TNAnalyticsAdapter.h"

#include "engine/core/GameRun.h"
#include "monetisation/CCPA.h"

namespace monetisation {

void TNAnalyticsAdapter::SendEvent(const std::string& name, Parameters parameters) {
  if (CCPA::isMinor()) return;
  engine::State<services::AnalyticsService>().Send({name, std::move(parameters)});
}

}  // namespace monetisation
