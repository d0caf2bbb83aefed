#pragma once

#include <string_view>

namespace services {

// Who is treated as a minor: the young, and whoever opted out of data processing. Everything that
// tracks or advertises asks here each time.
class CCPA {
 public:
  static bool isMinor();
  static bool isGDPR();
  static bool isCCPA();
  static bool isGDPRorCCPAOut() { return isGDPR() || isCCPA(); }

  static void GDPROptOut(bool value);
  static void CCPAOptOut(bool value);
  // Brings the engine's own analytics in line with the opt-outs.
  static void SetVantorAnalytics();
  // Once when the game starts.
  static void LimitTrackingOfMinors();
  // Whether the preference of that name holds the player's age or what they agreed to.
  static bool OwnsPreference(std::string_view key);
};

}  // namespace services
