#pragma once

#include <string>

#include "services/AnalyticsService.h"

namespace online {

// Where every analytics event ends. Nothing is told about minors.
class FirebaseManager {
 public:
  using Parameters = decltype(services::AnalyticsEvent::parameters);

  static void SendEvents(const std::string& eventName, Parameters parameters = {});
  static void SetUserProperty(const std::string& property, const std::string& value);
};

}  // namespace online
