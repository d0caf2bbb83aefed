#pragma once

#include <string>

#include "services/AnalyticsService.h"

namespace toolkit {

struct AnalyticsHelper {
  // Nothing is sent while the engine's own analytics are off.
  static void CustomEvent(const std::string& customEventName,
                          decltype(services::AnalyticsEvent::parameters) data = {});
};

}  // namespace toolkit
