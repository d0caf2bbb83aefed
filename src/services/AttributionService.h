#pragma once

#include <string>
#include <vector>

namespace services {

// What one advertisement earned.
struct AdRevenue {
  std::string platform, currency;
  double revenue = 0;
  std::string adUnitId, adUnitName, impressionId, networkName, placementName, adType;
};

// Tells which advertisement brought the player, and how far that one got. This stand-in tells
// nobody; `State<AttributionService>()`.
class AttributionService {
 public:
  static constexpr size_t kKept = 200;

  void Initialise() { _running = true; }
  void StopAllTracking() { _tracks = false; }
  void ResumeAllTracking() { _tracks = true; }
  void SendEvent(const std::string& name) {
    if (Tracks()) _events.push_back(name);
  }
  const std::vector<std::string>& Events() const { return _events; }
  void ReportAdRevenue(AdRevenue report) {
    if (!Tracks()) return;
    if (_revenues.size() == kKept) _revenues.erase(_revenues.begin());
    _revenues.push_back(std::move(report));
  }
  const std::vector<AdRevenue>& AdRevenues() const { return _revenues; }
  bool IsRunning() const { return _running; }
  bool Tracks() const { return _running && _tracks; }

 private:
  bool _running = false;
  bool _tracks = false;
  std::vector<std::string> _events;
  std::vector<AdRevenue> _revenues;
};

}  // namespace services
