/*
 * Imitates a push service on the device. Requests go through Reply, which hands them to
 * ServiceThread and there decides the outcome, does the work and calls back. Deliver skips that
 * decision: it needs just a subscription, whatever `answers` says.
 */
#include "services/CloudMessaging.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Crypto.h"
#include "services/ServiceThread.h"

namespace services {

namespace {

// Always the same on a device, and never stored.
std::string DeviceToken() {
  // The prefix keeps the token different from AnalyticsService::EngineUserId, which hashes the
  // bare device id.
  return engine::ToHex(
      engine::Sha256("push " + engine::Platform::Current().device.info->Facts().id));
}

}  // namespace

// Never is checked when the request is made, the other outcomes when the reply runs, so a change
// of `answers` or of the network in between still counts. Both `work` and `answer` may be empty.
void CloudMessaging::Reply(std::function<void()> work, Answer answer) {
  if (answers == Answers::Never) return;
  engine::State<ServiceThread>().Reply([this, work, answer] {
    TaskResult result{.cancelled = answers == Answers::Cancelled};
    if (answers == Answers::WithFailure) result.error = "The service refused.";
    // Replaces the refusal's text when both apply.
    if (!HasNetwork()) result.error = "No network.";
    // The work comes before the answer, so a callback of Subscribe already finds its topic in
    // Topics().
    if (result.Succeeded() && work) work();
    if (answer) answer(result);
  });
}

// There is no callback here: if the reply fails, tokenReceived simply stays silent.
void CloudMessaging::Start() {
  if (!registersTokenOnInit) return;
  Reply([this] { tokenReceived.Invoke(DeviceToken()); }, {});
}

void CloudMessaging::GetToken(TokenAnswer answer) {
  Reply({}, [answer](const TaskResult& result) {
    answer(result, result.Succeeded() ? DeviceToken() : "");
  });
}

void CloudMessaging::Subscribe(const std::string& topic, Answer answer) {
  Reply([this, topic] { _topics.insert(topic); }, std::move(answer));
}

void CloudMessaging::Unsubscribe(const std::string& topic, Answer answer) {
  Reply([this, topic] { _topics.erase(topic); }, std::move(answer));
}

void CloudMessaging::RequestPermission(Answer answer) {
  Reply([] { engine::Platform::Current().device.notifications->RequestPermission(); },
        std::move(answer));
}

void CloudMessaging::Deliver(const std::string& topic, PushMessage message) {
  // The subscription counts at the time of sending; unsubscribing before the message arrives
  // doesn't stop it.
  if (!_topics.contains(topic)) return;
  if (message.from.empty()) message.from = "/topics/" + topic;
  engine::State<ServiceThread>().Reply(
      [this, message = std::move(message)] { messageReceived.Invoke(message); });
}

}  // namespace services
