#pragma once

#include <string>
#include <vector>

namespace services {

// Tells which advertisement brought the player, and how far that one got. This stand-in tells
// nobody; `State<AttributionService>()`.
class AttributionService {
 public:
  void Initialise() { _running = true; }
  void StopAllTracking() { _tracks = false; }
  void ResumeAllTracking() { _tracks = true; }
  void SendEvent(const std::string& name) {
    if (Tracks()) _events.push_back(name);
  }
  const std::vector<std::string>& Events() const { return _events; }
  bool IsRunning() const { return _running; }
  bool Tracks() const { return _running && _tracks; }

 private:
  bool _running = false;
  bool _tracks = false;
  std::vector<std::string> _events;
};

}  // namespace services
