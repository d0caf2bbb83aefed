#pragma once

namespace services {

// Tells which advertisement brought the player. This stand-in tells nobody;
// `State<AttributionService>()`.
class AttributionService {
 public:
  void Initialise() { _running = true; }
  void StopAllTracking() { _tracks = false; }
  void ResumeAllTracking() { _tracks = true; }
  bool IsRunning() const { return _running; }
  bool Tracks() const { return _running && _tracks; }

 private:
  bool _running = false;
  bool _tracks = false;
};

}  // namespace services
