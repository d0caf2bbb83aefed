/*
 * Tests several small helpers: event assets, the notification popup, the volume slider, the
 * loading of assets by routine and coloured log texts. The loading tests start a routine on an
 * empty component, let some time pass and then look at what the callback noted. The others drive
 * their component directly and compare a counter, a string or a stored preference.
 */
#include <gmock/gmock.h>

#include "engine/core/AssetStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/InterfaceGame.h"
#include "framework/helpers/DebugUtils.h"
#include "framework/helpers/GameEvent.h"
#include "framework/helpers/TovraFetchables.h"
#include "framework/popups/NotificationPopup.h"
#include "toolkit/audio/AudioSliderControl.h"

namespace framework {
namespace {

using engine::SceneObject;
using toolkit::AudioSliderControl;

class SmallToolsTest : public InterfaceGame {};

// Routines need a component to run on, and this one adds no behaviour of its own.
class Loader final : public engine::Component {};
ENGINE_TYPE(Loader) {}

TEST_F(SmallToolsTest, EventAssetsCallTheLatestListenerFirst) {
  GameEvent event;
  std::string called;
  std::vector<SceneObject*> objects;
  for (char name : {'a', 'b', 'c'}) {
    auto* object = objects.emplace_back(new SceneObject(std::string(1, name)));
    // The object is off while its listener is set up and goes on only afterwards, so the listener
    // already knows its event when it is enabled.
    object->SetActive(false);
    auto* listener = object->Add<GameEventListener>();
    listener->Event = &event;
    listener->Response.Add(nullptr, [&called, object, name] {
      called += name;
      // Listeners b and c switch themselves off while the event is being sent. The round must
      // still reach a, and the second one calls a alone, which gives "cba" and then "a".
      if (name != 'a') object->SetActive(false);
    });
    object->SetActive(true);
  }
  event.Send();
  EXPECT_EQ(called, "cba");
  event.Send();
  EXPECT_EQ(called, "cbaa");
}

TEST_F(SmallToolsTest, NotificationsEndOrShowTheirButton) {
  struct Handler : engine::Component, IPopupHandler {
    int finished = 0;
    void OnPopupFinish() override { ++finished; }
  };
  auto* handler = (new SceneObject("Handler"))->Add<Handler>();
  auto* popup = (new SceneObject("Popup"))->Add<NotificationPopup>();
  // The popup closes by itself after 2 seconds: nothing at 1.9, and exactly one call to the
  // handler by 2.1.
  NotificationData data{"", nullptr, 2, handler, StoryAlertOpenMode::waitToAutoClose};
  popup->Configure(data);
  Play(1.9);
  EXPECT_EQ(handler->finished, 0);
  Play(0.2);
  EXPECT_EQ(handler->finished, 1);
}

TEST_F(SmallToolsTest, VolumeIsStoredWhenTheFingerLifts) {
  auto* canvas = engine::Instantiate(engine::Assets::Load<SceneObject>("ui/Canvas"));
  auto* object = engine::Instantiate(engine::Assets::Load<SceneObject>("ui/Slider"), canvas);
  auto* control = object->Add<AudioSliderControl>();
  Frame();
  EXPECT_EQ(platform->preferences.GetFloat("MUSIC"), 1);
  object->Get<engine::Slider>()->SetValue(0.25f);
  // Moving the slider alone must not touch the preference; the new volume is stored when the
  // pointer goes up.
  EXPECT_EQ(platform->preferences.GetFloat("MUSIC"), 1);
  engine::PointerEvent up;
  control->OnPointerUp(up);
  EXPECT_EQ(platform->preferences.GetFloat("MUSIC"), 0.25f);
}

TEST_F(SmallToolsTest, AssetsArriveOnceAlsoWhenMissing) {
  auto* loader = (new SceneObject("Loader"))->Add<Loader>();
  std::vector<bool> found;
  auto note = [&](SceneObject* object) { found.push_back(object != nullptr); };
  loader->StartRoutine(TovraFetchables::LoadFetchableType<SceneObject>("ui/Button", note));
  loader->StartRoutine(TovraFetchables::LoadFetchableType<SceneObject>("ui/Nothing", note));
  // The callbacks do not come during StartRoutine. Later each load calls once, with null for the
  // asset that is missing.
  EXPECT_TRUE(found.empty());
  Play(0.1);
  EXPECT_THAT(found, testing::ElementsAre(true, false));
}

TEST_F(SmallToolsTest, OnlyAMissingAtlasIsAnError) {
  auto* loader = (new SceneObject("Loader"))->Add<Loader>();
  // A name missing from an existing atlas gives null quietly, while a missing atlas also logs an
  // error.
  const std::tuple<const char*, const char*, const char*, bool> kCases[] = {
      {"ui", "icon-coin", "ui/icon-coin", false},
      {"ui", "icon-nothing", "", false},
      {"nothing", "icon-coin", "", true}};
  for (auto [atlas, name, path, isError] : kCases) {
    engine::LogCapture log;
    std::vector<std::string> found;
    // Null is noted as an empty path, so a missing sprite differs from a callback that never came.
    auto note = [&](engine::Sprite* sprite) { found.push_back(sprite ? sprite->Path() : ""); };
    loader->StartRoutine(TovraFetchables::LoadFetchableSpriteObject(atlas, name, note));
    Play(0.1);
    EXPECT_THAT(found, testing::ElementsAre(path));
    EXPECT_EQ(log.Has(engine::LogLevel::Error, "invalid key: nothing"), isError);
  }
}

TEST_F(SmallToolsTest, AReleasedSoundCanBeLoadedAgain) {
  auto* loader = (new SceneObject("Loader"))->Add<Loader>();
  engine::Sound* sound = nullptr;
  FetchableHandle handle;
  auto note = [&](engine::Sound* loaded, FetchableHandle its) { sound = loaded, handle = its; };
  auto load = [&](const char* name) {
    loader->StartRoutine(
        TovraFetchables::LoadFetchableAudioClip(AssetReference<engine::Sound>{name}, note));
    Play(0.1);
  };
  load("button_SFX");
  ASSERT_TRUE(handle.IsValid());
  // A weak pointer does not keep the samples alive, so it can show that releasing the handle
  // really freed them. The sound still has to give its length afterwards.
  std::weak_ptr<engine::AudioClip> samples = sound->Clip();
  handle.Release();
  EXPECT_TRUE(samples.expired());
  EXPECT_GT(sound->Length(), 0);
  // A failed load must also call back, replacing the earlier sound with null and the handle with
  // an invalid one.
  load("nothing");
  EXPECT_FALSE(sound || handle.IsValid());
}

TEST_F(SmallToolsTest, ColoursLogTexts) {
  EXPECT_EQ(DebugUtils::Colorize("x", "red"), "<color=red>x</color>");
  // The bold tags go inside the colour tags.
  EXPECT_EQ(DebugUtils::Colorize("x", "red", true), "<color=red><b>x</b></color>");
}

}  // namespace
}  // namespace framework
