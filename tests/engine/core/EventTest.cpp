/*
 * Checks who hears an `Event` when handlers are added, removed or destroyed, also in the middle of
 * a delivery. Plain listeners derive from `Tracked`, while components are tied to their enabled
 * state or to their destruction. The handlers record values or count calls, so an extra or a lost
 * delivery shows in the result.
 */
#include "engine/core/Event.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/GameRun.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct Listener : Tracked {
  std::vector<int> heard;
  // Runs inside the delivery, which lets a test change the event while it is being invoked.
  std::function<void()> whenHeard;
  void Hear(int value) {
    heard.push_back(value);
    if (whenHeard) whenHeard();
  }
};

TEST(Event, KnowsHandlersByOwnerAndMethod) {
  Event<int> event;
  Listener a;
  event.Add(&a, &Listener::Hear);
  event.Add(&a, &Listener::Hear);
  event.Invoke(1);
  // The handler was added twice and one removal takes away one entry, so 1 is heard twice and 2
  // once.
  event.Remove(&a, &Listener::Hear);
  event.Invoke(2);
  EXPECT_THAT(a.heard, ElementsAre(1, 1, 2));
}

TEST(Event, DeliversToACopyAndSkipsWhoDiedMeanwhile) {
  Event<int> event;
  Listener a, late;
  auto b = std::make_unique<Listener>();
  // Within the first delivery `b` dies before its turn, `late` joins and `a` leaves. The first
  // value reaches `a` alone, the second `late` alone.
  a.whenHeard = [&] {
    b.reset();
    event.Add(&late, &Listener::Hear);
    event.Remove(&a, &Listener::Hear);
  };
  event.Add(&a, &Listener::Hear);
  event.Add(b.get(), &Listener::Hear);
  event.Invoke(1);
  EXPECT_TRUE(late.heard.empty());
  event.Invoke(2);
  EXPECT_THAT(a.heard, ElementsAre(1));
  EXPECT_THAT(late.heard, ElementsAre(2));
}

TEST(Event, ListeningEndsAllItHoldsAndOutlivesItsEvents) {
  auto gone = std::make_unique<Event<int>>();
  Event<int> event;
  Listener a, b;
  Listening listening;
  // This event is gone by the time `listening` ends, so ending has to cope with an entry whose
  // event no longer exists.
  gone->Add(While(listening, &a), &Listener::Hear);
  event.Add(&a, &Listener::Hear);
  event.Add(While(listening, &a), &Listener::Hear);
  event.Add(While(listening, &b), &Listener::Hear);
  gone.reset();
  // Who is removed during a delivery still hears it.
  a.whenHeard = [&] { listening.End(); };
  // Both entries of `a` and that of `b` hear 1, though the first call ends two of them. Just the
  // plain entry of `a` is left for 2.
  event.Invoke(1);
  event.Invoke(2);
  EXPECT_THAT(a.heard, ElementsAre(1, 1, 2));
  EXPECT_THAT(b.heard, ElementsAre(1));
}

class Ear : public Component {
 public:
  void Hear(int) { ++count; }
  int count = 0;
};

class EarWhileEnabled : public Ear {
 public:
  void OnEnable() override {
    // Deactivates the object before it subscribes, so the subscription comes when the component is
    // no longer enabled and must not take hold.
    if (turnsAway) Owner()->SetActive(false);
    event->Add(WhileEnabled(this), &EarWhileEnabled::Hear);
  }
  // Invokes the event from within the hook: the ear must already be deaf here, or `count` would
  // grow by one more in each round.
  void OnDisable() override { event->Invoke(0); }
  Event<int>* event = nullptr;
  bool turnsAway = false;
};

TEST(Event, IsHeardWhileEnabledOnly) {
  GameRun run;
  Event<int> event;
  auto* object = new SceneObject("ear");
  // Inactive first, so that `OnEnable` doesn't run before `event` is set.
  object->SetActive(false);
  auto* ear = object->Add<EarWhileEnabled>();
  ear->event = &event;
  for (int expected : {1, 2}) {
    object->SetActive(true);
    event.Invoke(1);
    object->SetActive(false);
    event.Invoke(1);
    EXPECT_EQ(ear->count, expected);
  }
  ear->turnsAway = true;
  object->SetActive(true);
  event.Invoke(1);
  EXPECT_EQ(ear->count, 2);
}

TEST(Event, SkipsAComponentFromTheMomentItIsDestroyed) {
  GameRun run;
  Event<int> event;
  Keep<Ear> ear = (new SceneObject("ear"))->Add<Ear>();
  event.Add(ear.Memory(), &Ear::Hear);
  event.Invoke(1);
  // No frame ends in between: the mere call to `Destroy` has to silence the component, whose
  // memory `Keep` still lets us read.
  Destroy(ear.Memory()->Owner());
  event.Invoke(2);
  EXPECT_EQ(ear.Memory()->count, 1);
}

}  // namespace
}  // namespace engine
