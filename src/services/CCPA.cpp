/*
 * Decides from the stored preferences who counts as a minor, and passes the opt-outs on to the
 * analytics settings. Nothing is cached here: each question reads the preferences again, so a
 * changed age or opt-out counts from the next call.
 */
#include "services/CCPA.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "services/AnalyticsService.h"

namespace services {

namespace {
constexpr int kAdultAge = 16;
constexpr int kUnknownAge = 99;

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}
}  // namespace

// A stored age of 15 is a minor and 16 is not. Without a stored age 99 is assumed, so only an
// opt-out makes that player a minor.
bool CCPA::isMinor() {
  return Stored().GetInt("PlayerAge", kUnknownAge) < kAdultAge || isGDPRorCCPAOut();
}

bool CCPA::isGDPR() {
  return Stored().GetInt("GDPROut") != 0;
}
bool CCPA::isCCPA() {
  return Stored().GetInt("CCPAOut") != 0;
}

void CCPA::GDPROptOut(bool value) {
  // Stored first, because SetVantorAnalytics reads the opt-outs back from the preferences.
  Stored().SetInt("GDPROut", value);
  SetVantorAnalytics();
}

void CCPA::CCPAOptOut(bool value) {
  Stored().SetInt("CCPAOut", value);
  SetVantorAnalytics();
}

void CCPA::SetVantorAnalytics() {
  auto& analytics = engine::State<AnalyticsService>();
  // One opt-out is enough to switch all three off; they come back on when both are withdrawn.
  bool allowed = !isGDPRorCCPAOut();
  analytics.engineEvents = allowed;
  analytics.engineDeviceStatistics = allowed;
  analytics.enginePerformance = allowed;
}

bool CCPA::OwnsPreference(std::string_view key) {
  return key == "PlayerAge" || key == "GDPROut" || key == "CCPAOut" || key.starts_with("IABTCF_");
}

// Only ever switches the limit on. A player who stops counting as a minor keeps it until something
// else clears it.
void CCPA::LimitTrackingOfMinors() {
  if (isMinor()) engine::State<AnalyticsService>().limitsUserTracking = true;
}

}  // namespace services
