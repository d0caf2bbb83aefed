#pragma once

#include <string>

namespace toolkit {

struct AnalyticsHelper {
  // Nothing is sent while the engine's own analytics are off.
  static void CustomEvent(const std::string& customEventName);
};

}  // namespace toolkit
