/*
 * Passes the game's analytics on to FirebaseManager and keeps the counts of sessions and watched
 * ads in the preferences. One adapter lives through the whole run; the sending code asks it only
 * whether Firebase is to be used. General events go from SendGameEvent through SendEvent to
 * SendFirebase, which turns their values into text, while the ad and currency events go to
 * FirebaseManager directly and keep their numbers. SessionStart is to be called once per session,
 * since each call counts one.
 */
#include "online/TNAnalyticsAdapter.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/popups/PopupNavigationController.h"
#include "online/FirebaseManager.h"
#include "services/CCPA.h"
#include "toolkit/records/PlayerSessionInfo.h"

namespace online {

using engine::Log::Info;

ENGINE_TYPE(TNAnalyticsAdapter) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_usesFirebaseAnalytics);
}

namespace {

// Renaming one of these keys would start its count or date anew for players who already have it
// stored.
constexpr const char* kTotalSessions = "Analytics.User.Total_Sessions";
constexpr const char* kInstallTimeStamp = "Analytics.User.Install_TimeStamp";
constexpr const char* kTotalAdsWatched = "Analytics.User.Total_Ads_Watched";
constexpr int64_t kSecondsPerDay = 86400;

// Lies in the engine's state, where the second adapter finds the first and UsesFirebase finds the
// living one.
struct Live {
  engine::Ref<TNAnalyticsAdapter> adapter;
};

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

std::string Text(const TNAnalyticsAdapter::Value& value) {
  if (auto* text = std::get_if<std::string>(&value)) return *text;
  if (auto* number = std::get_if<double>(&value)) return engine::ToText(*number);
  if (auto* flag = std::get_if<bool>(&value)) return engine::ToText(*flag);
  // What is left must be an integer. A further type added to Value needs its own branch above, or
  // std::get throws here.
  return engine::ToText(std::get<int64_t>(value));
}

}  // namespace

void TNAnalyticsAdapter::OnCreate() {
  engine::Ref<TNAnalyticsAdapter>& live = engine::State<Live>().adapter;
  // A scene loaded again brings its own adapter. That one goes with its whole object, before it
  // has been persisted or has begun to listen.
  if (live) {
    engine::Destroy(Owner());
    return;
  }
  live = this;
  engine::GameRun::Current().scenes.Persist(Owner());
  framework::PopupNavigationController::OnTrackingAnswered().Add(
      this, &TNAnalyticsAdapter::OnTrackingAnswered);
}

bool TNAnalyticsAdapter::UsesFirebase() {
  TNAnalyticsAdapter* adapter = engine::State<Live>().adapter;
  // Without an adapter the answer is no, so events sent before it exists are dropped, not queued.
  return adapter && adapter->_usesFirebaseAnalytics;
}

bool TNAnalyticsAdapter::IsEnabled() {
  return !services::CCPA::isMinor();
}

void TNAnalyticsAdapter::SendEvent(const std::string& eventName, const Parameters& data) {
  if (IsEnabled()) SendFirebase(eventName, data);
}

void TNAnalyticsAdapter::SendGameEvent(const std::string& eventName, Parameters data) {
  // The parameters are the method's own copy, so the caller's list stays as it was. Day and
  // session come first.
  data.insert(data.begin(), {{"UserDay", toolkit::PlayerSessionInfo::CurrentDay()},
                             {"UserSession", toolkit::PlayerSessionInfo::CurrentSession()}});
  SendEvent(eventName, data);
}

void TNAnalyticsAdapter::SendFirebase(const std::string& eventName, const Parameters& data) {
  if (!UsesFirebase()) return;
  FirebaseManager::Parameters parameters;
  for (const auto& [name, value] : data) {
    // Entries without a name are left out. Values go as text, so an integer 5 arrives as "5".
    if (!name.empty()) parameters.emplace_back(name, Text(value));
  }
  FirebaseManager::SendEvents(eventName, std::move(parameters));
}

void TNAnalyticsAdapter::SendEventTo(const std::string& eventName, const Parameters& data,
                                     const std::vector<AnalyticProviders>& providers) {
  // An empty list sends nothing, and a provider named twice is served twice.
  for (AnalyticProviders provider : providers) {
    switch (provider) {
      case AnalyticProviders::Firebase:
        SendFirebase(eventName, data);
        break;
      case AnalyticProviders::Vantor:
        engine::Log::Warning("Vantor Analytics is not supported at the moment");
        break;
      case AnalyticProviders::IronSource:
        engine::Log::Warning("IronSource Analytics is not supported at the moment");
        break;
    }
  }
}

void TNAnalyticsAdapter::SetUserProperty(const std::string& property, const std::string& value) {
  if (!IsEnabled()) return;
  Info("Analytics. SetUserProperty: '{}', value: {}", property, value);
  if (UsesFirebase()) FirebaseManager::SetUserProperty(property, value);
}

void TNAnalyticsAdapter::SessionStart(const Properties& gameSpecificUserProperties) {
  int sessions = Stored().GetInt(kTotalSessions) + 1;
  // Counted and stored for minors as well; it is SetUserProperty that keeps the numbers from being
  // told.
  Stored().SetInt(kTotalSessions, sessions);
  int64_t now = engine::Platform::Current().clock->UtcNow().UnixSeconds();
  // A text that isn't a number counts as 0, which stands for an unknown install time. The present
  // time is then stored once, and later sessions measure from it.
  int64_t install = engine::ParseInt64(Stored().GetText(kInstallTimeStamp)).value_or(0);
  if (install == 0) {
    install = now;
    Stored().SetText(kInstallTimeStamp, engine::ToText(now));
  }
  SetUserProperty("user_total_sessions", engine::ToText(sessions));
  // Whole spans of 24 hours, not calendar days: 200000 seconds after the install, 200000 / 86400
  // gives 2.
  SetUserProperty("user_install_days", engine::ToText((now - install) / kSecondsPerDay));
  SetUserProperty("user_install_date",
                  engine::FormatDate(engine::DateTime::FromUnixSeconds(install), "yyyyMMdd"));
  SetUserProperty("user_total_ads_watched", engine::ToText(Stored().GetInt(kTotalAdsWatched)));
  // Told last, after the common properties.
  for (const auto& [property, value] : gameSpecificUserProperties) SetUserProperty(property, value);
}

void TNAnalyticsAdapter::TrackAdImpressionEvent(const std::string& adSource,
                                                const std::string& placementName,
                                                const std::string& adFormat, double revenue,
                                                const std::string& adName) {
  // Doubled braces print as single ones in the format text; only the {} pairs take values.
  Info(
      "Analytics. Event: 'ad_impression', Params: {{ 'ad_platform': 'IronSource', 'ad_source': "
      "'{}', 'placement_name': '{}', 'ad_format': '{}', 'currency_code': 'USD', 'value': '{}', "
      "'ad_name': '{}'}}",
      adSource, placementName, adFormat, revenue, adName);
  // Counted before Firebase is asked for, so ads watched while it is off still appear in the total
  // that SessionStart tells.
  Stored().SetInt(kTotalAdsWatched, Stored().GetInt(kTotalAdsWatched) + 1);
  if (!UsesFirebase()) return;
  // The revenue stays a number here and can be summed up, which it couldn't as the text that
  // SendFirebase would make of it.
  FirebaseManager::SendEvents("ad_impression", {{"ad_platform", "IronSource"},
                                                {"ad_source", adSource},
                                                {"placement_name", placementName},
                                                {"ad_format", adFormat},
                                                {"currency", "USD"},
                                                {"value", revenue},
                                                {"ad_name", adName}});
}

void TNAnalyticsAdapter::TrackCurrencyEarnedEvent(const std::string& currencyName, int amount,
                                                  const std::string& source) {
  Info(
      "Analytics. Event: 'earn_virtual_currency', Params: {{ 'virtual_currency_name': '{}' "
      "'value': '{}' 'source': '{}'}}",
      currencyName, amount, source);
  if (!UsesFirebase()) return;
  // The source goes under "item_name", although the log line calls it 'source'.
  FirebaseManager::SendEvents(
      "earn_virtual_currency",
      {{"virtual_currency_name", currencyName}, {"value", amount}, {"item_name", source}});
}

void TNAnalyticsAdapter::TrackCurrencySpentEvent(const std::string& currencyName, int amount,
                                                 const std::string& sink) {
  Info(
      "Analytics. Event: 'spend_virtual_currency', Params: {{ 'virtual_currency_name': '{}' "
      "'value': '{}' 'item_name': '{}'}}",
      currencyName, amount, sink);
  if (!UsesFirebase()) return;
  // The sink uses the same "item_name" as the source of earned currency, and the amount goes with
  // the sign it came with. Only the event's name tells spending from earning.
  FirebaseManager::SendEvents(
      "spend_virtual_currency",
      {{"virtual_currency_name", currencyName}, {"value", amount}, {"item_name", sink}});
}

}  // namespace online
