/*
 * Passes an address on to the platform's `Launch` only when its scheme is on a short list;
 * otherwise logs it and returns false.
 */
#include "engine/platform/DeviceServices.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"

namespace engine {

bool UrlOpener::Open(const std::string& url) {
  constexpr std::string_view kSchemes[] = {"http", "https", "mailto", "market"};
  size_t colon = url.find(':');
  // Without a colon the whole text lands here, and `allowed` is false.
  std::string scheme = ToLower(std::string_view(url).substr(0, colon));
  bool allowed = colon != std::string::npos &&
                 std::find(std::begin(kSchemes), std::end(kSchemes), scheme) != std::end(kSchemes);
  if (!allowed) {
    Log::Warning("Refused to open the address \"{}\"", url);
    return false;
  }
  return Launch(url);
}

}  // namespace engine
