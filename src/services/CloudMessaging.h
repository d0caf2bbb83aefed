#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "services/Answers.h"

namespace services {

struct PushNotification {
  std::string title, body;
  std::string channel;  // "" for none
};

struct PushMessage {
  std::optional<PushNotification> notification;
  std::string from, link;
  std::vector<std::pair<std::string, std::string>> data;
};

// Brings messages from the makers to the running game; `State<CloudMessaging>()`. This stand-in has
// a sender only on the device itself: `Deliver`. Answers come in a later frame.
class CloudMessaging {
 public:
  using Answer = std::function<void(const TaskResult&)>;
  using TokenAnswer = std::function<void(const TaskResult&, const std::string& token)>;

  Answers answers = Answers::Normally;
  // The device gets its token without being asked, soon after `Start`.
  bool registersTokenOnInit = true;

  engine::Event<const PushMessage&> messageReceived;
  engine::Event<const std::string&> tokenReceived;

  void Start();
  void GetToken(TokenAnswer answer);
  void Subscribe(const std::string& topic, Answer answer);
  void Unsubscribe(const std::string& topic, Answer answer);
  void RequestPermission(Answer answer);

  const std::set<std::string>& Topics() const { return _topics; }
  // To who subscribed to the topic.
  void Deliver(const std::string& topic, PushMessage message);

 private:
  void Reply(std::function<void()> work, Answer answer);

  std::set<std::string> _topics;
};

}  // namespace services
