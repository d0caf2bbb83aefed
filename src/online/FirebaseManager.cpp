#include "online/FirebaseManager.h"

#include "engine/core/GameRun.h"
#include "monetisation/CCPA.h"

namespace online {

void FirebaseManager::SendEvents(const std::string& eventName, Parameters parameters) {
  if (monetisation::CCPA::isMinor()) return;
  engine::State<services::AnalyticsService>().Send({eventName, std::move(parameters)});
}

void FirebaseManager::SetUserProperty(const std::string& property, const std::string& value) {
  if (monetisation::CCPA::isMinor()) return;
  engine::State<services::AnalyticsService>().SetUserProperty(property, value);
}

}  // namespace online
