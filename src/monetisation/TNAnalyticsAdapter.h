#pragma once

#include <string>

#include "services/AnalyticsService.h"

namespace monetisation {

// The way of game events to the analytics. Nothing is told about minors.
class TNAnalyticsAdapter {
 public:
  using Parameters = decltype(services::AnalyticsEvent::parameters);

  static void SendEvent(const std::string& name, Parameters parameters = {});
};

}  // namespace monetisation
