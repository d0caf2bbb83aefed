/*
 * Runs an Animator through a small controller that the fixture writes as JSON, loads by name and
 * steps with Play and Frame. The controller moves a seat object, its child fish and a Rod
 * component, so the tests read the outcome from transforms, fields, call counts and the words that
 * LeaveNote pushes when a state is left. The asset root has to point at the fixture's folder
 * before the controller is loaded, and gets its former value back at the end. The pop-up test
 * loads an authored controller instead.
 */
#include "engine/motion/Animator.h"

#include <gmock/gmock.h>

#include <fstream>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/AssetPaths.h"
#include "engine/platform/Log.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {
namespace {

using testing::ElementsAre;

class Rod : public Component {
 public:
  void OnHooked() { ++hooked; }
  int hooked = 0;
  float bend = 0;
};
// Only "word" can come from JSON. The notes pointer stays null until the fixture sets it, and
// OnExit dereferences it unchecked, so it must be set before the state is left.
class LeaveNote : public StateBehaviour {
 public:
  void OnExit(Animator& animator) override { notes->push_back(word); }
  std::string word;
  std::vector<std::string>* notes = nullptr;
};
// These names are what the controller's "Rod.bend" track and "Rod.OnHooked" events refer to.
ENGINE_TYPE(Rod) {
  type.Field("bend", &Rod::bend);
  type.Method("OnHooked", &Rod::OnHooked);
}
ENGINE_TYPE(LeaveNote) {
  type.Field("word", &LeaveNote::word);
}

// "pull" has an unconditional transition and leaves when its clip ends, whereas "idle" needs the
// trigger and the number together. The first position key holds just a time, so the motion starts
// from the seat's own place, and no key gives a z.
constexpr const char* kController = R"({
  "$type": "AnimatorController",
  "triggers": ["Hook"], "bools": ["Wet"], "numbers": ["fish"],
  "layers": [
    {"states": [
      {"name": "idle", "transitions": [{"to": "pull", "when": ["Hook", "fish >= 2"]}]},
      {"name": "pull", "behaviours": [{"$type": "LeaveNote", "word": "pulled"}],
       "clip": {"length": 1,
                "tracks": [{"property": "position", "keys": [[0], [1, 4, 2]]},
                           {"property": "Rod.bend", "keys": [[0, 0], [1, 10]]},
                           {"object": "fish", "property": "active", "keys": [[0, 0], [0.5, 1]]}],
                "events": [{"time": 1, "call": "Rod.OnHooked"}]},
       "transitions": [{"to": "rest"}]},
      {"name": "rest", "loop": true, "clip": {"length": 0.25, "events": [
        {"time": 0.125, "call": "Rod.OnHooked"}]}},
      {"name": "blink", "loop": true, "clip": {"tracks": [
        {"object": "fish", "sprites": ["ui/badge-dot", "ui/badge-count"], "rate": 10}]}}
    ], "fromAny": [{"to": "idle", "when": ["Wet"]}]},
    {"weight": 0, "states": [{"name": "big", "clip": {"tracks": [
      {"property": "scale", "keys": [[0, 2]]}]}}]}
  ]
})";

class AnimatorTest : public TestGame {
 protected:
  AnimatorTest() : _before(Assets::Root()) {
    std::filesystem::create_directories(folder.path + "/data");
    // The temporary stream closes at the end of this statement, so the text is on disk before Load
    // reads it.
    std::ofstream(folder.path + "/data/Seat.json") << kController;
    Assets::SetRoot(folder.path);
    fish->SetActive(false);
    seat->SetLocalPosition({2, 0, 5});
    animator->SetController(Assets::Load<AnimatorController>("Seat"));
    for (LeaveNote* note : animator->Behaviours<LeaveNote>()) note->notes = &notes;
  }
  ~AnimatorTest() override { Assets::SetRoot(_before); }

  std::vector<std::string> notes;
  // Members are initialised in the order of declaration, and those below need the seat.
  SceneObject* seat = new SceneObject("seat");
  SceneObject* fish = new SceneObject("fish", seat);
  Rod* rod = seat->Add<Rod>();
  Animator* animator = seat->Add<Animator>();

 private:
  std::string _before;
};

TEST_F(AnimatorTest, TriggersMoveItOnAndClipsMoveTheObject) {
  animator->SetTrigger("Hook");
  Play(0.1);
  EXPECT_TRUE(animator->CurrentStateIs("idle")) << "the other condition does not hold yet";
  // The trigger set earlier is still pending, so supplying the number is enough to leave "idle".
  animator->SetNumber("fish", 2);
  Frame();
  ASSERT_TRUE(animator->CurrentStateIs(Animator::Hash("pull")));
  Play(0.4);
  EXPECT_NEAR(animator->NormalizedTime(), 0.4, 0.001);
  // The x runs from the seat's 2 to the key's 4, so after 0.4 of the clip it is 2 + 0.4 * 2 = 2.8.
  // The fish switches on at 0.5, which is not reached yet.
  EXPECT_NEAR(seat->LocalPosition().x, 2.8, 0.01);
  EXPECT_EQ(seat->LocalPosition().z, 5) << "left out of the keys";
  EXPECT_NEAR(rod->bend, 4, 0.01);
  EXPECT_FALSE(fish->IsActive());
  Play(0.2);
  EXPECT_TRUE(fish->IsActive());
  EXPECT_EQ(rod->hooked, 0);
  // This brings the clip to about 1.02 seconds, just past its length of 1.
  Play(0.42);
  EXPECT_EQ(rod->hooked, 1) << "an event at the very end comes before the state is left";
  EXPECT_TRUE(animator->CurrentStateIs("rest"));
  EXPECT_THAT(notes, ElementsAre("pulled"));
  // "rest" repeats every 0.25 seconds, so one second adds four calls to the one from "pull".
  Play(1);
  EXPECT_EQ(rod->hooked, 5) << "once in each repetition";
  animator->SetBool("Wet", true);
  Frame();
  EXPECT_TRUE(animator->CurrentStateIs("idle"));
}

TEST_F(AnimatorTest, StartsAgainWithItsObjectUnlessItKeepsItsState) {
  animator->Play("pull");
  // "pull" has no use for this trigger, so it stays pending until switching the object off clears
  // it.
  animator->SetTrigger("Hook");
  Play(0.5);
  animator->SetKeepsState(true);
  seat->SetActive(false);
  seat->SetActive(true);
  EXPECT_NEAR(animator->NormalizedTime(), 0.5, 0.05);
  animator->SetKeepsState(false);
  seat->SetActive(false);
  EXPECT_TRUE(animator->CurrentStateIs("idle"));
  seat->SetActive(true);
  // With the number satisfied, a surviving "Hook" would now lead from "idle" to "pull".
  animator->SetNumber("fish", 2);
  Play(0.1);
  EXPECT_TRUE(animator->CurrentStateIs("idle")) << "the old trigger is gone";
  EXPECT_THAT(notes, ElementsAre());

  seat->SetActive(false);
  // A state chosen while the object is off survives switching it on, even though the animator does
  // not keep its state.
  animator->Play("pull");
  seat->SetActive(true);
  Play(0.1);
  EXPECT_TRUE(animator->CurrentStateIs("pull"));
}

TEST_F(AnimatorTest, ShowsPicturesInTurn) {
  auto* picture = fish->Add<SpriteRenderer>();
  animator->Play("blink");
  EXPECT_EQ(picture->Picture()->Name(), "badge-dot");
  // At a rate of 10 each picture lasts 0.1 seconds: 0.15 falls on the second, and 0.25 wraps round
  // to the first.
  Play(0.15, 0.05);
  EXPECT_EQ(picture->Picture()->Name(), "badge-count");
  Play(0.1, 0.05);
  EXPECT_EQ(picture->Picture()->Name(), "badge-dot");
}

TEST_F(AnimatorTest, LayersCountByTheirWeight) {
  Frame();
  Frame();
  EXPECT_EQ(seat->LocalScale().x, 1);
  animator->SetLayerWeight(1, 1);
  Frame();
  EXPECT_EQ(seat->LocalScale(), Vec3(2, 2, 2));
}

// Pop-ups rely on it: they can be used once "open" is left, and close once "close" is.
TEST_F(AnimatorTest, PopupsOpenAndCloseFromWhateverIsSeen) {
  Assets::SetRoot(AuthoredAssetsDir().string());
  auto* root = new SceneObject("PopUp");
  auto* panel = new SceneObject("Panel", root);
  auto* picture = root->Add<SpriteRenderer>();
  auto* popup = root->Add<Animator>();
  popup->SetController(Assets::Load<AnimatorController>("animations/Popup"));
  popup->Play("open");
  EXPECT_EQ(picture->Tint().a, 0);
  Play(0.2);
  EXPECT_GT(panel->LocalScale().x, 1) << "springs past its size";
  Play(0.2);
  EXPECT_TRUE(popup->CurrentStateIs("opened idle"));
  EXPECT_EQ(panel->LocalScale(), Vec3(1, 1, 1));
  EXPECT_EQ(picture->Tint().a, 1);

  // Closing has to start from the tint seen now: were it to start from full opacity, the alpha
  // would still be above 0.5 shortly afterwards.
  picture->SetTint({1, 1, 1, 0.5f});
  popup->Play("close");
  Play(0.04);
  EXPECT_LT(picture->Tint().a, 0.5);
  Play(0.2);
  EXPECT_TRUE(popup->CurrentStateIs("closed idle"));
  EXPECT_EQ(picture->Tint().a, 0);
}

TEST_F(AnimatorTest, UnknownNamesOnlyWarn) {
  LogCapture log;
  animator->Play("dance");
  // "Wet" exists, but as a bool, so it does not count as a trigger.
  animator->SetTrigger("Wet");
  EXPECT_TRUE(log.Has(LogLevel::Warning, "no state \"dance\""));
  EXPECT_TRUE(log.Has(LogLevel::Warning, "no trigger \"Wet\""));
  EXPECT_TRUE(animator->CurrentStateIs("idle"));
}

}  // namespace
}  // namespace engine
