#pragma once

#include <string>

#include "engine/core/Math.h"
#include "online/FirebaseManager.h"

namespace online {

// Starts the analytics and sends on what had to wait for them.
class FirebaseAnalyticsManager {
 public:
  // Sets the flag once they run. They never do for a minor.
  void InitializeAnalytics(bool& analyticsInitialized);
  static void SendPendingEvents();
  static void SendPendingUserProperties();

  // To the engine's own analytics, of adults only.
  static void SendVantorAnalitics(const std::string& eventName,
                                  FirebaseManager::Parameters data = {});
  static void SendVantorAnalitics(const std::string& eventName, engine::Vec3 data);
};

}  // namespace online
