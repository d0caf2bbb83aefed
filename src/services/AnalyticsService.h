#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace services {

struct AnalyticsEvent {
  std::string name;
  std::vector<std::pair<std::string, std::variant<std::string, int64_t, double>>> parameters;
};

// What the game tells about how it is played. This stand-in keeps the latest events on the device
// and sends nothing; `State<AnalyticsService>()`. Who calls it has asked whether the player is a
// minor.
class AnalyticsService {
 public:
  static constexpr size_t kKept = 200;

  void Send(AnalyticsEvent event);
  void SetUserProperty(const std::string& name, const std::string& value) {
    if (_collects) _properties[name] = value;
  }
  void SetCollection(bool enabled) { _collects = enabled; }
  bool Collects() const { return _collects; }

  const std::vector<AnalyticsEvent>& Events() const { return _events; }
  const std::map<std::string, std::string>& UserProperties() const { return _properties; }
  // The latest of that name, or none.
  const AnalyticsEvent* Find(const std::string& name) const;

  double sessionTimeout = 0;  // seconds in the background that end a session

  // The engine's own analytics. They know the device by a name of their own.
  static std::string EngineUserId();
  bool engineEvents = true, engineDeviceStatistics = true, enginePerformance = true;
  bool limitsUserTracking = false;

 private:
  bool _collects = true;
  std::vector<AnalyticsEvent> _events;
  std::map<std::string, std::string> _properties;
};

}  // namespace services
