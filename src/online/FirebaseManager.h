#pragma once

#include <string>

#include "engine/core/GameRun.h"
#include "services/AnalyticsService.h"

namespace online {

// Where every analytics event ends. Nothing is told about minors.
class FirebaseManager {
 public:
  using Parameters = decltype(services::AnalyticsEvent::parameters);

  static void SendEvents(const std::string& eventName, Parameters parameters = {});
  static void SetUserProperty(const std::string& property, const std::string& value);

  // Push messages. The token is "" until the first has arrived; it is never to be logged.
  static bool MessagingInitialized() { return false; }
  static std::string tokenCM() { return {}; }
  static void SubscribeNotification(const std::string& topic) {}
  static FirebaseManager* Instance() { return &engine::State<FirebaseManager>(); }
  void GetCMToken(bool showToast) {}
};

}  // namespace online
