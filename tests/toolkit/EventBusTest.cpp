/*
 * Checks who hears an event, and when. Ears subscribe one of their methods to the shared bus and
 * write their name and the event's number into one common list, which shows both the receivers and
 * their order.
 */
#include "toolkit/core/EventBus.h"

#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/platform/TextForm.h"

namespace toolkit {
namespace {

using testing::ElementsAre;

struct Rang : IEvent {
  int times = 0;
};
struct RangTwice : Rang {};

struct Ear : engine::Tracked {
  explicit Ear(std::vector<std::string>& heard, std::string name) : heard(heard), name(name) {}
  void Hear(IEventPublisher*, const Rang& message) {
    heard.push_back(name + engine::ToText(message.times));
    if (then) then();
  }
  void Fail(IEventPublisher*, const Rang&) { throw std::runtime_error("deaf"); }

  std::vector<std::string>& heard;
  std::string name;
  // Runs after the message is noted, so a test can change the subscriptions in the middle of a
  // delivery.
  std::function<void()> then;
};

class EventBusTest : public engine::TestGame {
 protected:
  void Ring(int times) {
    Rang message;
    message.times = times;
    bus.PublishEvent(nullptr, message);
  }
  std::vector<std::string> heard;
  EventBus& bus = EventBus::Instance();
  Ear a{heard, "a"}, b{heard, "b"}, c{heard, "c"};
};

TEST_F(EventBusTest, ListenersMayComeAndGoDuringADelivery) {
  a.then = [this] {
    a.then = {};
    bus.UnsubscribeListener(&b, &Ear::Hear);
    bus.SubscribeListener(&c, &Ear::Hear);
  };
  bus.SubscribeListener(&a, &Ear::Hear);
  bus.SubscribeListener(&b, &Ear::Hear);
  Ring(1);
  // Changes made during a delivery count from the next one: b still hears 1 although it was just
  // removed, and c first hears 2.
  EXPECT_THAT(heard, ElementsAre("a1", "b1"));
  Ring(2);
  EXPECT_THAT(heard, ElementsAre("a1", "b1", "a2", "c2"));
}

TEST_F(EventBusTest, OnlyTheNamedClassHears) {
  bus.SubscribeListener(&a, &Ear::Hear);
  bus.PublishEvent(nullptr, RangTwice{});
  EXPECT_TRUE(heard.empty());
  // Naming the base class publishes the same object as a Rang, so the ear hears it, with times at
  // its default of 0.
  bus.PublishEvent<Rang>(nullptr, RangTwice{});
  EXPECT_THAT(heard, ElementsAre("a0"));
}

TEST_F(EventBusTest, AFailureReachesThePublisher) {
  bus.SubscribeListener(&a, &Ear::Hear);
  bus.SubscribeListener(&b, &Ear::Fail);
  bus.SubscribeListener(&c, &Ear::Hear);
  EXPECT_THROW(Ring(1), std::runtime_error);
  // The exception ends the delivery, so c, subscribed after b, hears nothing.
  EXPECT_THAT(heard, ElementsAre("a1"));
}

}  // namespace
}  // namespace toolkit
