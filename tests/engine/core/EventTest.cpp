#include "engine/core/Event.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/GameRun.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct Listener : Tracked {
  std::vector<int> heard;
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
  event.Remove(&a, &Listener::Hear);
  event.Invoke(2);
  EXPECT_THAT(a.heard, ElementsAre(1, 1, 2));
}

TEST(Event, DeliversToACopyAndSkipsWhoDiedMeanwhile) {
  Event<int> event;
  Listener a, late;
  auto b = std::make_unique<Listener>();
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

class Ear : public Component {
 public:
  void Hear(int) { ++count; }
  int count = 0;
};

TEST(Event, SkipsAComponentFromTheMomentItIsDestroyed) {
  GameRun run;
  Event<int> event;
  Keep<Ear> ear = (new SceneObject("ear"))->Add<Ear>();
  event.Add(ear.Memory(), &Ear::Hear);
  event.Invoke(1);
  Destroy(ear.Memory()->Owner());
  event.Invoke(2);
  EXPECT_EQ(ear.Memory()->count, 1);
}

}  // namespace
}  // namespace engine
