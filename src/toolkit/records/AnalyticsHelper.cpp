/*
 * Passes a named event with its parameters to the analytics service, provided that engine events
 * are on and the service collects; otherwise it returns without a log line.
 */
#include "toolkit/records/AnalyticsHelper.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace toolkit {

void AnalyticsHelper::CustomEvent(const std::string& customEventName,
                                  decltype(services::AnalyticsEvent::parameters) data) {
  auto& analytics = engine::State<services::AnalyticsService>();
  if (!analytics.engineEvents || !analytics.Collects()) return;
  analytics.Send({customEventName, std::move(data)});
  engine::Log::Info("{} - {}", customEventName, "Ok");
}

}  // namespace toolkit
