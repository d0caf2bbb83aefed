#include "toolkit/records/AnalyticsHelper.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "services/AnalyticsService.h"

namespace toolkit {

void AnalyticsHelper::CustomEvent(const std::string& customEventName) {
  auto& analytics = engine::State<services::AnalyticsService>();
  if (!analytics.engineEvents || !analytics.Collects()) return;
  analytics.Send({customEventName, {}});
  engine::Log::Info("{} - {}", customEventName, "Ok");
}

}  // namespace toolkit
