/*
 * Keeps the latest analytics events in memory, oldest first, for as long as collection is on, and
 * derives a device name for the engine's own analytics.
 */
#include "services/AnalyticsService.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/platform/Crypto.h"

namespace services {

void AnalyticsService::Send(AnalyticsEvent event) {
  if (!_collects) return;
  // With 200 kept, the 201st pushes out the first.
  if (_events.size() == kKept) _events.erase(_events.begin());
  _events.push_back(std::move(event));
}

// The first 32 hex digits are half of the SHA-256 digest, so the same device id gives the same
// name each time.
std::string AnalyticsService::EngineUserId() {
  return engine::ToHex(engine::Sha256(engine::Platform::Current().device.info->Facts().id))
      .substr(0, 32);
}

// Searches from the newest back. The pointer leads into _events, so it must not be kept past the
// next Send.
const AnalyticsEvent* AnalyticsService::Find(const std::string& name) const {
  auto it = std::find_if(_events.rbegin(), _events.rend(),
                         [&](const AnalyticsEvent& event) { return event.name == name; });
  return it == _events.rend() ? nullptr : &*it;
}

}  // namespace services
