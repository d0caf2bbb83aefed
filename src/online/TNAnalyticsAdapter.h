#pragma once

#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/Component.h"

namespace online {

enum class AnalyticProviders { Vantor, Firebase, IronSource };

// The way of all events to the analytics:
//
//   TNAnalyticsAdapter::SendEvent("ZoneUnlocked", {{"Zone", name}, {"Level", 3}});
//
// Needs its component in a scene; the first one stays for good. Values are sent as texts.
class TNAnalyticsAdapter final : public engine::Component {
 public:
  using Value = std::variant<std::string, int64_t, double, bool>;
  using Parameters = std::vector<std::pair<std::string, Value>>;
  using Properties = std::vector<std::pair<std::string, std::string>>;

  // Nothing is told about minors.
  static void SendEvent(const std::string& eventName, const Parameters& data = {});
  // With the player's day and session.
  static void SendGameEvent(const std::string& eventName, Parameters data = {});
  static void SendEventTo(const std::string& eventName, const Parameters& data,
                          const std::vector<AnalyticProviders>& providers);
  static void SetUserProperty(const std::string& property, const std::string& value);
  // Counts the session and describes the player.
  static void SessionStart(const Properties& gameSpecificUserProperties = {});
  static void TrackAdImpressionEvent(const std::string& adSource, const std::string& placementName,
                                     const std::string& adFormat, double revenue,
                                     const std::string& adName);
  static void TrackCurrencyEarnedEvent(const std::string& currencyName, int amount,
                                       const std::string& source);
  static void TrackCurrencySpentEvent(const std::string& currencyName, int amount,
                                      const std::string& sink);
  static bool IsEnabled();
  static bool IsEventNameValid(const std::string& eventName) { return eventName.size() < 40; }

  void OnCreate() override;

 private:
  void OnTrackingAnswered(const std::string& event) { SendEvent(event); }
  ENGINE_DESCRIBED(TNAnalyticsAdapter);
  static void SendFirebase(const std::string& eventName, const Parameters& data);
  static bool UsesFirebase();

  bool _usesFirebaseAnalytics = false;
};

}  // namespace online
