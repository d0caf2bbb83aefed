/*
 * Brings up Firebase Analytics for users who count as adults, then sends the events and user
 * properties that were queued in FirebaseManager's state for this run. A separate path hands
 * custom events to the toolkit's analytics under the same condition, but without a queue.
 */
#include "online/FirebaseAnalyticsManager.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "framework/texts/LanguageDetect.h"
#include "online/CloudUtils.h"
#include "services/AnalyticsService.h"
#include "toolkit/records/AnalyticsHelper.h"

namespace online {

using services::AnalyticsService;

namespace {
constexpr double kSessionTimeout = 30 * 60;  // seconds in the background
}

void FirebaseAnalyticsManager::InitializeAnalytics(bool& analyticsInitialized) {
  // Returning here leaves the caller's flag untouched and the queued events and properties where
  // they are.
  if (!CloudUtils::IsUserAdult()) return;
  auto& service = engine::State<AnalyticsService>();
  service.SetCollection(true);
  service.SetUserProperty("sign_up_method", "Google");
  service.SetUserProperty("userTimeZone",
                          engine::ToText(engine::Platform::Current().clock->LocalOffset()));
  service.SetUserProperty("Language", framework::LanguageDetect::GetISODevice());
  service.sessionTimeout = kSessionTimeout;
  analyticsInitialized = true;
  engine::Log::Info("Firebase Analitics Initialized");

  auto* finished = framework::SaveManager::GetPersistentVariableBase("Tutorial:Finished");
  // Listens only while the tutorial is unfinished; for a player who has completed it, FTUE isn't
  // attached. The variable may also be absent, hence the null check.
  if (finished && !finished->GetValue<bool>()) {
    finished->ChangeVariableEvent.Add(FirebaseManager::Instance(), &FirebaseManager::FTUE);
  }
  FirebaseManager::SendEvents("OnOpenApp");
  SendPendingEvents();
  SendPendingUserProperties();
}

void FirebaseAnalyticsManager::SendPendingEvents() {
  // The queue is swapped for an empty one before the loop. An event added while sending goes into
  // the new queue and doesn't disturb the iteration, and a second call doesn't send the same
  // events again.
  for (auto& event : std::exchange(FirebaseManager::ThisRun().events, {})) {
    engine::State<AnalyticsService>().Send(std::move(event));
  }
}

void FirebaseAnalyticsManager::SendPendingUserProperties() {
  // Emptied first as with the events, so each pending property is handed over once.
  for (const auto& [name, value] : std::exchange(FirebaseManager::ThisRun().properties, {})) {
    engine::State<AnalyticsService>().SetUserProperty(name, value);
  }
}

void FirebaseAnalyticsManager::SendVantorAnalitics(const std::string& eventName,
                                                   FirebaseManager::Parameters data) {
  // For others the event is dropped, not kept for later.
  if (CloudUtils::IsUserAdult()) toolkit::AnalyticsHelper::CustomEvent(eventName, std::move(data));
}

void FirebaseAnalyticsManager::SendVantorAnalitics(const std::string& eventName,
                                                   engine::Vec3 data) {
  // Goes through the overload above, so the check for adults holds here as well. The components
  // are widened to double as parameter values.
  SendVantorAnalitics(eventName,
                      {{"x", double{data.x}}, {"y", double{data.y}}, {"z", double{data.z}}});
}

}  // namespace online
