/*
 * Follows scene objects through creation, enabling, frames, reparenting and destruction.
 * `Recorder` writes each hook call into the global `s_calls`, and `Calls` hands over the list and
 * empties it, so an expectation covers what happened since the last look. Creating and enabling
 * happen at once, starting waits for a frame, and destroyed objects go when the frame ends. The
 * `Lifecycle` fixture owns the `GameRun` in which the objects live.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/GameRun.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> s_calls;

class Recorder : public Component {
 public:
  void Say(const char* what) { s_calls.push_back(Owner()->Name() + " " + what); }
  void OnCreate() override { Say("create"); }
  void OnEnable() override { Say("enable"); }
  void OnStart() override { Say("start"); }
  void OnFrame() override { Say("frame"); }
  void OnDisable() override {
    Say("disable");
    // Runs after the entry is written, so the list shows the call even if the callback changes the
    // object.
    if (whenDisabled) whenDisabled();
  }
  void OnDestroy() override { Say("destroy"); }
  std::function<void()> whenDisabled;
};

class Lifecycle : public testing::Test {
 protected:
  // The list is global and outlives a test: the teardown of an earlier run may have left entries
  // in it.
  Lifecycle() { s_calls.clear(); }
  void Frame() {
    run.Step(0.02);
    run.EndFrame();
  }
  std::vector<std::string> Calls() { return std::exchange(s_calls, {}); }
  GameRun run;
};

TEST_F(Lifecycle, HooksComeInOrderAndAtOnce) {
  auto* object = new SceneObject("a");
  object->SetActive(false);
  auto* recorder = object->Add<Recorder>();
  // Adding to an inactive object calls no hook, not even `OnCreate`.
  EXPECT_THAT(Calls(), ElementsAre());
  object->SetActive(true);
  EXPECT_THAT(Calls(), ElementsAre("a create", "a enable"));
  Frame();
  EXPECT_THAT(Calls(), ElementsAre("a start", "a frame"));
  // The frame spent disabled leaves no entry, and enabling again doesn't bring a second start.
  recorder->SetEnabled(false);
  Frame();
  recorder->SetEnabled(true);
  Frame();
  EXPECT_THAT(Calls(), ElementsAre("a disable", "a enable", "a frame"));
}

TEST_F(Lifecycle, DisableHookMayDeactivateAgainAndMoveTheObject) {
  auto* parent = new SceneObject("parent");
  auto* pool = new SceneObject("pool");
  auto* object = new SceneObject("a", parent);
  auto* recorder = object->Add<Recorder>();
  recorder->whenDisabled = [&] {
    // The flag is already off when the hook runs, so the inner `SetActive(false)` changes nothing
    // and no second "disable" follows.
    EXPECT_FALSE(object->IsActiveSelf());
    object->SetActive(false);
    object->SetParent(pool);
  };
  Calls();
  object->SetActive(false);
  EXPECT_THAT(Calls(), ElementsAre("a disable"));
  EXPECT_EQ(object->Parent(), pool);
}

TEST_F(Lifecycle, DestroyedObjectStaysReadableUntilTheFramesEnd) {
  auto* object = new SceneObject("a");
  // `Ref` turns null once the object is gone but still knows that it was set. `Keep` holds the
  // memory, so the component can be read even after its end.
  Ref<Recorder> recorder = object->Add<Recorder>();
  Keep<Recorder> kept = recorder.Get();
  Frame();
  Calls();
  Destroy(object);
  // Between `Destroy` and the end of the frame the component is marked but still found by
  // searches.
  EXPECT_TRUE(recorder->IsDoomed());
  EXPECT_EQ(FindFirst<Recorder>(), recorder.Get());
  run.EndFrame();
  EXPECT_THAT(Calls(), ElementsAre("a disable", "a destroy"));
  EXPECT_EQ(recorder.Get(), nullptr);
  EXPECT_TRUE(recorder.WasSet());
  EXPECT_EQ(FindFirst<Recorder>(), nullptr);
  EXPECT_FALSE(kept.IsAlive());
  EXPECT_FALSE(kept.Memory()->whenDisabled);
}

TEST_F(Lifecycle, ChildMovedOutOfADestroyedTreeLivesOn) {
  auto* parent = new SceneObject("parent");
  Ref<SceneObject> child = new SceneObject("child", parent);
  Destroy(parent);
  // Destroying the parent marks the whole tree; leaving the tree in the same frame takes the mark
  // off the child.
  child->SetParent(nullptr);
  EXPECT_FALSE(child->IsDoomed());
  run.EndFrame();
  ASSERT_NE(child.Get(), nullptr);
  EXPECT_TRUE(child->IsActive());
}

struct Greeter {
  virtual ~Greeter() = default;
};
// Doesn't register `Greeter` anywhere: the search has to recognise the interface from the object
// itself.
class Host : public Component, public Greeter {};

TEST_F(Lifecycle, ComponentsAreFoundByInterfaceOldestFirst) {
  auto* hidden = new SceneObject("hidden");
  hidden->Add<Host>();
  hidden->SetActive(false);
  auto* first = (new SceneObject("first"))->Add<Host>();
  auto* second = (new SceneObject("second"))->Add<Host>();
  // `hidden` is the oldest but inactive, so it is passed over unless the search is told to include
  // such objects.
  EXPECT_EQ(FindFirst<Greeter>(), first);
  EXPECT_THAT(FindAll<Greeter>(), ElementsAre(first, second));
  EXPECT_EQ(FindAll<Greeter>(true).size(), 3u);
  EXPECT_EQ(second->Owner()->Get<Greeter>(), second);
}

struct Counter {
  int value = 0;
};

TEST(RunState, EndsWithItsRun) {
  {
    GameRun run;
    State<Counter>().value = 5;
    EXPECT_EQ(State<Counter>().value, 5);
  }
  GameRun next;
  EXPECT_EQ(State<Counter>().value, 0);
}

TEST_F(Lifecycle, WorldPlaceSurvivesANewParent) {
  auto* parent = new SceneObject("parent");
  parent->SetLocalPosition({10, 0, 0});
  parent->SetLocalScale({-2, 2, 1});
  auto* child = new SceneObject("child");
  child->SetPosition({3, 4, 0});
  // The place in the world stays, so the local one becomes ((3 - 10) / -2, 4 / 2) = (3.5, 2). With
  // the parent at 11 that gives 11 - 7 = 4.
  child->SetParent(parent);
  EXPECT_LT(Distance(child->Position(), {3, 4, 0}), 1e-4f);
  parent->SetLocalPosition({11, 0, 0});
  EXPECT_LT(Distance(child->Position(), {4, 4, 0}), 1e-4f);
}

}  // namespace
}  // namespace engine
