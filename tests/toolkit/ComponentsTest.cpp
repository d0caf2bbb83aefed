/*
 * Tests components built from JSON templates, and a few base classes through small classes derived
 * from them here. Make writes a template into the test's folder, loads it by name and puts an
 * instance on the canvas. The asset root is global and decides where loading looks: the
 * constructor points it at that folder, and tests that need the game's own assets switch it back
 * to _rootBefore for a while. The tests of the base classes need no templates.
 */
#include <gmock/gmock.h>

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Label.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/SfxPlayer.h"
#include "toolkit/audio/ToolAudioManager.h"
#include "toolkit/core/AssetCreationArgs.h"
#include "toolkit/core/BaseAssetRecord.h"
#include "toolkit/core/StateContext.h"
#include "toolkit/records/TimedEventTrigger.h"
#include "toolkit/records/TimerListener.h"
#include "toolkit/records/TimersController.h"
#include "toolkit/widgets/ButtonResizer.h"

namespace toolkit {
namespace {

using testing::ElementsAre;

// Components as authored data makes them.
class ComponentsTest : public engine::InterfaceTest {
 protected:
  ComponentsTest() { engine::Assets::SetRoot(folder.path); }
  ~ComponentsTest() override { engine::Assets::SetRoot(_rootBefore); }

  engine::SceneObject* Make(const std::string& name, const std::string& text) {
    engine::WriteFile(folder.path + "/templates/" + name + ".json", text);
    return engine::Instantiate(engine::Assets::Load<engine::SceneObject>(name), canvas);
  }

  // Read while the members are initialised, before the constructor's body changes the root, so it
  // holds the root that the destructor has to restore.
  std::string _rootBefore = engine::Assets::Root();
};

TEST_F(ComponentsTest, ATimersTextFollowsIt) {
  TimersController::Instance()->AddTimer("Soup", 2.9f);
  auto* object = Make("Clock", R"({"Label": {"text": "-"},
    "TimerListener": {"timerId": "Soup", "txtTimer": "."}})");
  engine::Assets::SetRoot(_rootBefore);
  auto* label = object->Get<engine::Label>();
  int changes = 0;
  label->SetText("");
  object->Get<TimerListener>()->LoadTimer();
  for (int i = 0; i < 50; ++i) {
    Frame();
    changes += !label->Text().empty();
    if (i == 0) EXPECT_EQ(label->Text(), "00m:02s");
    // Clearing the text after each frame means that any text found later was written in that
    // frame. Four or five writes in 50 frames show that the listener does not write in every one.
    label->SetText("");
  }
  EXPECT_GE(changes, 4);
  EXPECT_LE(changes, 5);
  Play(3);
  EXPECT_EQ(TimersController::Instance()->GetTimer("Soup"), nullptr);
}

TEST_F(ComponentsTest, AnEventComesAfterSomeGameTime) {
  int times = 0;
  auto* trigger = Make("Trigger", R"({"TimedEventTrigger": {"useScaledDeltaTime": true,
    "runOnEnable": true, "defaultDuration": 1}})")
                      ->Get<TimedEventTrigger>();
  trigger->TimerCompleted.Add(nullptr, [&times] { ++times; });
  // The trigger counts scaled time, so two seconds at scale 0 bring it no nearer to its end. At
  // scale 1, the 1.1 seconds exceed its duration of 1.
  engine::Time::SetScale(0);
  Play(2);
  EXPECT_EQ(times, 0);
  engine::Time::SetScale(1);
  Play(1.1);
  EXPECT_EQ(times, 1);
  // A duration of 0 completes inside the call, without waiting for a frame.
  trigger->RunTimer(0);
  EXPECT_EQ(times, 2);
}

TEST_F(ComponentsTest, AResizedButtonIsTouchedBesideItsPicture) {
  int taps = 0;
  auto* object = Make("Small", R"({"Rect": {"anchor": "bottom left", "pivot": [0, 0],
    "position": [100, 100], "size": [40, 40]}, "Picture": {}, "Button": {},
    "ButtonResizer": {"scaleMutiplier": 2}})");
  object->Get<engine::Button>()->onClick.Add(nullptr, [&taps] { ++taps; });
  Frame();
  // The picture spans 100 to 140. Doubled around its centre at 120, the touch area spans 80 to
  // 160, so 155 hits and 165 misses.
  engine::Pointer::Tap({155, 120});
  EXPECT_EQ(taps, 1);
  engine::Pointer::Tap({165, 120});
  EXPECT_EQ(taps, 1);
}

TEST_F(ComponentsTest, VariantsOfASoundTakeTurns) {
  // The manager and its sounds come from the game's assets and the player from the test's folder,
  // hence the changes of root.
  engine::Assets::SetRoot(_rootBefore);
  (new engine::SceneObject("Ears"))->Add<engine::AudioListener>();
  auto* source = engine::Assets::Load<engine::SceneObject>("ToolAudioManager");
  auto* audio = engine::Instantiate(source)->Get<ToolAudioManager>();
  audio->Init();
  (new engine::SceneObject("Root"))->Add<framework::Tovra>()->audioManager = audio;
  engine::Assets::SetRoot(folder.path);
  auto* player = Make("Player", R"({"Button": {}, "SfxPlayer": {"useVariants": true,
    "playSpan": 0.5, "subscribeToButton": true,
    "sfxVariants": ["Win_SFX", "Fail_SFX", "Whistle_SFX"]}})");
  engine::Assets::SetRoot(_rootBefore);
  Play(1);
  auto isHeld = [&](const char* name) {
    return audio->GetAudioSourceOfAudioPlayingByName(name) != nullptr;
  };
  // The clicks come 0.1 seconds apart, within the playSpan of 0.5. Only the first one plays, and
  // the others must not use up a variant: after the pause it is the second variant's turn.
  for (int i = 0; i < 3; ++i) {
    player->Get<engine::Button>()->Click();
    Frame(0.1);
  }
  EXPECT_TRUE(isHeld("Win_SFX"));
  EXPECT_FALSE(isHeld("Fail_SFX"));
  Play(0.5);
  player->Get<engine::Button>()->Click();
  EXPECT_TRUE(isHeld("Fail_SFX"));
}

// --- Bases ---------------------------------------------------------------------------------------

class Lamp;
// Writes "+name" on entering and "-name" on leaving into its owner's log, so the order of calls
// can be compared as one list.
class LampState : public StateGeneric<Lamp> {
 public:
  LampState(std::string name, std::vector<std::string>& log) : _name(name), _log(log) {}
  void Enter() override {
    StateGeneric::Enter();
    _log.push_back("+" + _name);
  }
  void Exit() override {
    StateGeneric::Exit();
    _log.push_back("-" + _name);
  }

 private:
  std::string _name;
  std::vector<std::string>& _log;
};
class Lamp : public StateContext<Lamp> {
 public:
  void Initialize() override { SetState(on); }
  // Declared before the states that refer to it, so it is built before them and destroyed after
  // them.
  std::vector<std::string> log;
  LampState on{"on", log}, off{"off", log};
};

TEST_F(ComponentsTest, StatesAreLeftBeforeTheNextIsEntered) {
  Lamp lamp;
  lamp.Initialize();
  lamp.SetState(lamp.off);
  lamp.Stop();
  lamp.SetState(lamp.on);
  // Stop leaves the current state but does not forget it, so the next SetState leaves it again.
  // That is why "-off" stands here twice, and why Exit has to bear a second call.
  EXPECT_THAT(lamp.log, ElementsAre("+on", "-on", "+off", "-off", "-off", "+on"));
}

class Sounds : public BaseAssetRecord<SfxPlayer, engine::Button> {
 public:
  void Refresh() override {}
};

TEST_F(ComponentsTest, ARecordForgetsWhatIsGone) {
  Sounds record;
  // An empty record gives no list at all, rather than an empty one.
  EXPECT_EQ(record.GetCharacterNames(), std::nullopt);
  auto* bell = (new engine::SceneObject("Bell"))->Add<SfxPlayer>();
  auto* horn = (new engine::SceneObject("Horn"))->Add<SfxPlayer>();
  auto* button = horn->Owner()->Add<engine::Button>();
  record.AddToRecord("bell", bell);
  record.AddToRecord("horn", horn);
  EXPECT_EQ(record.GetAssetByKey("bell"), bell);
  // Assets are the second type, found on the objects of the recorded components. The bell has no
  // button and is left out.
  EXPECT_THAT(record.GetAssets(), ElementsAre(button));
  EXPECT_THAT(*record.GetCharacterNames(), ElementsAre("bell", "horn"));
  engine::Destroy(bell->Owner());
  Frame();
  EXPECT_EQ(record.GetAsset("bell"), nullptr);
}

TEST_F(ComponentsTest, NewAssetsGetANameOfTheirOwn) {
  // Each case holds the wanted name, the names already taken and the result. The number is one
  // above the highest taken, so gaps stay: "Crate" and "Crate (2)" give 3. Names are compared
  // literally, so "Axb (7)" does not count for "A.(b". A number too large for an int is passed
  // over, and a blank name becomes "Unnamed".
  const std::tuple<const char*, std::vector<std::string>, const char*> kCases[] = {
      {"Crate", {"Crate (1)", "Crate"}, "Crate (2)"},
      {"Crate", {"Crate", "Crate (2)"}, "Crate (3)"},
      {"Crate", {"Barrel"}, "Crate"},
      {"A.(b", {"A.(b (4)", "Axb (7)"}, "A.(b (5)"},
      {"Crate", {"Crate (99999999999)"}, "Crate"},
      {" ", {}, "Unnamed"}};
  for (const auto& [name, others, result] : kCases) {
    AssetCreationArgs args(name, 0);
    args.ValidateName(others);
    EXPECT_EQ(args.Name, result);
  }
}

}  // namespace
}  // namespace toolkit
