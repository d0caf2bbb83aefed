/*
 * Builds pages from templates, sets the toolkit's parts going on them and saves what the screen
 * shows, with a few checks on what a picture can't tell. Gallery provides an offscreen window, a
 * camera and an asset folder that joins the game's assets with the gallery's own. A page has to be
 * opened before SetText or a lookup goes through it. Then a test fills it, plays some time so that
 * movements settle or are caught midway, and calls Shoot, which takes one frame apart to read its
 * pixels.
 */
#include <cmath>
#include <filesystem>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/graphics/Renderer.h"
#include "engine/platform/AssetPaths.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Polyline.h"
#include "engine/ui/TexturePicture.h"
#include "engine/world/AudioSource.h"
#include "engine/world/Camera.h"
#include "engine/world/SceneRenderer.h"
#include "engine/world/SpriteRenderer.h"
#include "framework/time/NTimeManager.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/LayeredMusicPlayer.h"
#include "toolkit/audio/ToolAudioManager.h"
#include "toolkit/badges/INotifier.h"
#include "toolkit/camera/CameraDrag.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/core/PoolManager.h"
#include "toolkit/debug/AdvancedDebug.h"
#include "toolkit/debug/Drawing.h"
#include "toolkit/debug/PointerInput.h"
#include "toolkit/debug/TouchPoint.h"
#include "toolkit/records/PlayerSessionInfo.h"
#include "toolkit/records/SimpleSave.h"
#include "toolkit/records/StatisticsController.h"
#include "toolkit/records/TimerListener.h"
#include "toolkit/records/TimersController.h"
#include "toolkit/screens/HighlightSystem.h"
#include "toolkit/screens/UIConfigurable.h"
#include "toolkit/screens/UIController.h"
#include "toolkit/screens/WarningLogic.h"
#include "toolkit/sprites/SequenceRunner.h"
#include "toolkit/sprites/SpriteReskin.h"
#include "toolkit/tweens/ParticleController.h"
#include "toolkit/tweens/TweenManager.h"
#include "toolkit/widgets/CustomGrid.h"

// Every visible thing of the toolkit, used once and pictured. The pictures lie in the build folder
// under "gallery": look at them after a change.
namespace toolkit {

// Sits on the tabs of the Sequences page. Setting news tells nobody by itself; the test also has
// to raise NotificationStateChanged.
class GalleryNews : public engine::Component, public INotifier {
 public:
  bool ShouldNotify() const override { return news; }
  bool news = false;
};
ENGINE_TYPE(GalleryNews) {
  type.Base<engine::Component>();
}

struct GalleryNote {
  std::string text;
};
ENGINE_TYPE(GalleryNote) {
  type.Field("text", &GalleryNote::text);
}

namespace {

namespace fs = std::filesystem;
using engine::Label;
using engine::Pointer;
using engine::SceneObject;
using engine::TouchPhase;
using engine::Vec2;

class Gallery : public engine::TestGame {
 protected:
  Gallery() : _assetsBefore(engine::Assets::Root()) {
    // The game's assets with the gallery's templates among them.
    fs::path game = _assetsBefore, all = fs::path(folder.path) / "assets";
    // Made as a real folder first, so that the first link call skips templates. Linked as a whole
    // it would be the game's own folder, and the gallery link below would be written into it.
    fs::create_directories(all / "templates");
    auto link = [](const fs::path& from, const fs::path& to) {
      for (const auto& entry : fs::directory_iterator(from)) {
        fs::path name = to / entry.path().filename();
        if (!fs::exists(name)) fs::create_symlink(entry.path(), name);
      }
    };
    link(game, all);
    link(game / "templates", all / "templates");
    fs::create_directory_symlink(game.parent_path() / "tests/gallery/templates",
                                 all / "templates/gallery");
    // The root is shared by the whole program, so the destructor puts the old one back for the
    // tests that follow.
    engine::Assets::SetRoot(all);
    engine::Screen::SetSize(540, 960);

    auto* eye = new SceneObject("Eye");
    eye->SetPosition({0, 8.8f, -10});
    camera = eye->Add<engine::Camera>();
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(9.6f);
    eye->Add<engine::AudioListener>();
  }
  ~Gallery() override { engine::Assets::SetRoot(_assetsBefore); }

  SceneObject* Load(const std::string& name, SceneObject* parent = nullptr) {
    return engine::Instantiate(engine::Assets::Load<SceneObject>(name), parent);
  }
  void Open(const std::string& name) { page = Load("gallery/" + name); }
  void SetText(const std::string& path, const std::string& text) {
    page->Find(path)->Get<Label>()->SetText(text);
  }
  // Plays a last frame and keeps what it shows.
  void Shoot(const std::string& name) {
    // The picture has to be read after drawing and before EndFrame, so the frame is run by hand.
    // Its 0.02 s move the page on, and a picture shows slightly more than was played.
    platform->Advance(0.02);
    run->Step(0.02);
    scene.DrawFrame();
    engine::Image picture = scene.ReadScreen();
    run->EndFrame();
    fs::path file = engine::BuiltAssetsDir().parent_path() / "gallery" / (name + ".png");
    fs::create_directories(file.parent_path());
    SavePng(file, picture);
  }
  // The middle of the object's rectangle in pixels, halfway between opposite corners. Play a frame
  // after opening the page, so that the layout has placed it.
  Vec2 PixelOf(const SceneObject* object) {
    auto corners = object->Rect()->WorldCorners();
    return camera->WorldToScreen((corners[0] + corners[2]) * 0.5f).XY();
  }

  // Members are built in this order and destroyed in reverse, so the window outlives the renderer,
  // and the renderer outlives the scene that points to it.
  engine::Window window{{.title = "gallery", .width = 540, .height = 960, .offscreen = true}};
  engine::Renderer renderer;
  engine::SceneRenderer scene{&renderer};
  engine::Camera* camera;
  SceneObject* page = nullptr;

 private:
  std::string _assetsBefore;
};

TEST_F(Gallery, Values) {
  Open("Values");
  auto* statistics = StatisticsController::Instance();
  for (int i = 0; i < 3; ++i) {
    statistics->ReportStatistic("TakeOrders", 1);
    statistics->ReportPersistentStatistic("AchievementRoomService", 1);
  }
  // Called for its effect alone, so that the session exists before its day and number are read.
  PlayerSessionInfo::Instance();
  SetText("Rows/Session/Value", engine::ToText(statistics->GetStatisticValue("TakeOrders")));
  SetText("Rows/Ever/Value",
          engine::ToText(statistics->GetPersistentStatisticValue("AchievementRoomService")));
  SetText("Rows/Day/Value", engine::ToText(PlayerSessionInfo::CurrentDay()) + ", " +
                                engine::ToText(PlayerSessionInfo::CurrentSession()));
  SetText("Rows/Numbers/Value",
          Extensions::DisplayNumber(12345) + "  " + Extensions::DisplayNumber(2500000));
  TimersController::Instance()->AddTimer("Soup", 95);
  page->GetInChildren<TimerListener>()->LoadTimer();

  SimpleSave::SaveFile(GalleryNote{"Hello, inn!"}, "Note.bw");
  SetText("Rows/File/Value", SimpleSave::LoadSaveFile<GalleryNote>("Note.bw").text);

  auto* friendTemplate = engine::Assets::Load<SceneObject>("gallery/Friend");
  auto take = [&](const char* who) {
    auto* one =
        PoolManager::Instance()->GetRecycledObject("Friend", friendTemplate, page->Find("Pool"));
    one->SetLocalScale({1, 1, 1});
    one->Get<engine::Picture>()->sprite = engine::Assets::Load<engine::Sprite>(who);
  };
  for (int i = 0; i < 8; ++i) take("hamsters/baker/portrait");
  // Three go back to the pool and the next three calls take them up again, so the count stays at 8
  // rather than growing to 11.
  for (int i = 0; i < 3; ++i) {
    page->Find("Pool")->Child(i)->Get<RecycledObject>()->Recycle();
  }
  for (int i = 0; i < 3; ++i) take("hamsters/queen/portrait");
  EXPECT_EQ(page->Find("Pool")->ChildCount(), 8);
  Play(1);
  Shoot("values");
}

TEST_F(Gallery, Eases) {
  Open("Eases");
  const char* kEases[] = {"Linear",         "EaseInQuad",    "EaseOutCubic",  "EaseInOutSine",
                          "EaseOutBack",    "EaseInBack",    "EaseOutBounce", "EaseOutElastic",
                          "EaseInOutQuint", "EaseInOutExpo", "EaseOutCirc",   "Spring"};
  for (const char* name : kEases) {
    // Each name in the list has to be a value of EasingCurves::List, as the result is dereferenced
    // at once.
    auto ease = *engine::EnumValue<EasingCurves::List>(name);
    SceneObject* card = Load("gallery/Ease", page->Find("Eases"));
    card->Find("Name")->Get<Label>()->SetText(name);
    auto* curve = card->Find("Curve")->Get<engine::Polyline>();
    for (int i = 0; i <= 40; ++i) {
      float t = static_cast<float>(i) / 40;
      curve->points.push_back({t, EasingCurves::GetEaseValue(ease, t)});
    }
    engine::RectTransform* ball = card->Find("Curve/Ball")->Rect();
    TweenManager::Create({card, "Ball", 0, 1, 1}, EasingCurves::GetEaseFunc(ease),
                         [ball](Tween& tween) {
                           Vec2 size = ball->ParentRect()->Size();
                           // Time runs across and value up, the same axes as the curve, so the
                           // ball should lie on its line. A value beyond 1, as in EaseOutBack,
                           // carries it past the top.
                           ball->SetAnchoredPosition(size * Vec2{tween.Time(), tween.Value()});
                         });
  }
  Play(0.7);
  Shoot("eases");
}

TEST_F(Gallery, Sequences) {
  Open("Sequences");
  for (const char* row : {"Bakers", "Queens"}) {
    for (int i = 0; i < 4; ++i) {
      SceneObject* runner = Load("gallery/Runner", page->Find(row));
      if (row[0] == 'Q') runner->Get<SpriteReskin>()->SetSkin();
      // Four neighbours start at frames 0 to 3, so one picture shows four phases of the run. The
      // frame is set before the sequence starts.
      runner->Get<SpriteSequence>()->SetCurrentFrame(i);
      runner->Get<SequenceRunner>()->RunSequence();
    }
  }
  Play(0.5);
  // Second gets no news, so its badge must stay off while the menu's badge comes on for the other
  // two.
  for (const char* tab : {"Tabs/First", "Tabs/Third"}) {
    auto* news = page->Find(tab)->Get<GalleryNews>();
    news->news = true;
    news->NotificationStateChanged.Invoke(true);
  }
  EXPECT_TRUE(page->Find("Menu/Badge")->IsActive());
  EXPECT_FALSE(page->Find("Tabs/Second/Badge")->IsActive());
  Shoot("sequences");
}

TEST_F(Gallery, Screens) {
  Open("Screens");
  auto* stack = UIController::Instance();
  stack->OpenScreen(page->Find("Home")->Get<UIScreen>());
  Play(0.1);
  // Goes through the button rather than OpenScreen, so the template's wiring is used too. The grid
  // is looked up afterwards, once its screen is open.
  page->Find("Home/Shop")->Get<engine::Button>()->Click();
  auto* grid = page->GetInChildren<CustomGrid>();
  ASSERT_NE(grid, nullptr);
  const char* kDishes[] = {"burger",  "cappuccino", "cookie", "croissant", "donut", "ice-cream",
                           "noodles", "pancakes",   "pie",    "salad",     "waffle"};
  for (const char* dish : kDishes) {
    auto* picture = grid->AddItemToGrid()->Find("Dish")->Get<engine::Picture>();
    picture->sprite = engine::Assets::Load<engine::Sprite>(std::string("food/") + dish);
  }
  grid->SetMessageAfterColumn(6);
  // 0.1 s catches the screen while it opens, and another 0.5 s shows it at rest.
  Play(0.1);
  Shoot("screens-opening");
  Play(0.5);
  Shoot("screens-open");
  page->Find("RecipesScreen/Panel/Close")->Get<engine::Button>()->Click();
  Play(0.5);
  EXPECT_FALSE(page->Find("RecipesScreen")->IsActive());
}

TEST_F(Gallery, Highlight) {
  SceneObject* inn = Load("inn/Scenery");
  Open("Highlight");
  auto* light = HighlightSystem::Instance();
  // One object of the world and one of the page, so the highlight has to lift both out of the
  // dark.
  light->AddToHighlight(inn->Find("Key-rack"), HighlightSystem::HighlightType::Dark);
  light->AddToHighlight(page->Find("Invite"), HighlightSystem::HighlightType::Dark);
  Play(0.5);
  Shoot("highlight");
}

TEST_F(Gallery, CameraDrag) {
  Load("inn/Scenery");
  SceneObject* surface = Load("gallery/Surface");
  auto* drag = camera->Owner()->Add<toolkit::CameraDrag>();
  drag->SetSurface(surface->Find("Drag"));
  CameraSettings settings;
  settings.position = {0, 8.8f, -10};
  settings.draggableAxis = CameraSettings::DragAxis::All;
  settings.frontMoveBounds = {{0, 9, 0}, {7.4f, 13, 0}};
  drag->Initialize(settings);
  Play(0.1);
  Shoot("camera-before");
  Pointer::Process(0, TouchPhase::Began, {270, 300});
  // Ten moves of 30 pixels, from 300 to 600, with a frame after each, so the drag sees a steady
  // motion and not one jump. The pictures at the release and 2 s later show whether the camera
  // runs on or settles.
  for (int i = 1; i <= 10; ++i) {
    Pointer::Process(0, TouchPhase::Moved, {270, 300 + 30.0f * static_cast<float>(i)});
    Frame();
  }
  Pointer::Process(0, TouchPhase::Ended, {270, 600});
  Shoot("camera-released");
  Play(2);
  Shoot("camera-after");
}

TEST_F(Gallery, Particles) {
  Open("Particles");
  auto* controller = page->GetInChildren<ParticleController>();
  int coins = 0;
  // Given as end, interval and lost callback alike, so a coin pays whatever becomes of it. Seven
  // steps must give 70: one coin paid twice would make it 80, one missed 60.
  auto pay = [&] { SetText("Coins/Text", engine::ToText(coins += 10)); };
  Frame();
  engine::Vec3 chest = page->Find("Chest")->Position();
  controller->SpawnBunch({.steps = 7,
                          .ImagePosition = chest,
                          .iSprite = controller->ParticleSprites[0],
                          .delay = 0.06f,
                          .endCallback = pay,
                          .intervalCallback = pay,
                          .lostCallback = pay},
                         ParticleController::coins);
  controller->SpawnBunch({.steps = 5,
                          .ImagePosition = chest,
                          .iSprite = controller->ParticleSprites[1],
                          .delay = 0.08f},
                         ParticleController::gems);
  Play(0.5);
  Shoot("particles");
  Play(1);
  EXPECT_EQ(coins, 70);
  // The callbacks hold references to locals of this test, so no particle may be left when it ends.
  EXPECT_EQ(controller->ParticlesLeft(), 0);
}

TEST_F(Gallery, Sound) {
  Open("Sound");
  auto* audio = Load("ToolAudioManager")->Get<ToolAudioManager>();
  (new SceneObject("Root"))->Add<framework::Tovra>()->audioManager = audio;
  audio->Init();
  std::vector<Vec2>& wave = page->Find("Wave/Line")->Get<engine::Polyline>()->points;
  constexpr double kSeconds = 8;
  float last = 0;
  // Steps the game, the mixer and the output by the same 0.02 s to keep them together. Each step
  // adds one point from the loudest sample; after a peak the line falls by a fifth per step (1,
  // 0.8, 0.64) instead of flickering.
  auto listen = [&](double seconds) {
    for (double t = 0; t < seconds; t += 0.02) {
      Frame();
      platform->mixer.Update(0.02f);
      float peak = 0;
      for (float sample : platform->audio.Update(0.02)) peak = std::max(peak, std::fabs(sample));
      last = std::max(peak, last * 0.8f);
      wave.push_back({static_cast<float>(wave.size()) * 0.02f / static_cast<float>(kSeconds),
                      std::min(1.0f, last)});
    }
  };
  for (const char* sound : {"MENU_OPEN", "Win_SFX", "button_SFX"}) {
    audio->PlaySFXByName(sound);
    listen(0.8);
  }
  auto* music = LayeredMusicPlayer::Instance();
  music->SelectTrack("Main", "Calm");
  listen(3);
  music->PlayVariant("Full");
  listen(1);
  float place = -1;
  for (const char* name :
       {"Main_Pads", "Main_Bass", "Main_Sparkle", "Main_Melody", "Main_Percussion"}) {
    engine::AudioSource* source = audio->GetAudioSourceOfAudioPlayingByName(name);
    ASSERT_NE(source, nullptr) << name;
    SceneObject* layer = Load("gallery/Layer", page->Find("Layers"));
    layer->Find("Name")->Get<Label>()->SetText(std::string(name).substr(5) + "  " +
                                               engine::FormatNumber(source->Time(), "0.00") + " s");
    layer->Find("Bar/Fill")->Rect()->SetSize({std::max(36.0f, 548 * source->volume), 32});
    // The first layer sets the mark and the others must be within 1 ms of it, since layers of one
    // track have to sound together.
    if (place < 0) place = static_cast<float>(source->Time());
    EXPECT_NEAR(source->Time(), place, 0.001);
  }
  // Three sounds of 0.8 s, then 3 s and 1 s, make 6.4 s, so this fills the wave up to its 8 s.
  listen(kSeconds - 6.4);
  Shoot("sound");
}

TEST_F(Gallery, Overlays) {
  Load("inn/Scenery");
  Open("Overlays");
  (new SceneObject("Clock"))->Add<framework::NTimeManager>();
  // Moves the clock five hours on; taken back at the end of the test so that the shift ends with
  // this page.
  framework::NTimeManager::OverwriteCurrentTime(engine::TimeSpan(0, 5, 0, 0));
  Frame();
  PointerInput::SetActive(true, false);
  auto* warning = page->Find("Warning")->Get<WarningLogic>();
  warning->SetTexts("Restore the save of yesterday?", "Restore", "Keep");
  warning->ShowWarning();
  auto* touch = page->Find("Touch")->Get<TouchPoint>();
  // The point lies outside the 540 by 960 screen on both axes, by 80 and 40, which shows how the
  // marker deals with an edge.
  touch->SetPoint(540, 960, {620, 1000}, false);
  using namespace AdvancedDebug;
  constexpr engine::Color kBlue{0.1f, 0.3f, 0.9f}, kRed{0.9f, 0.2f, 0.2f};
  // Drawn once and pictured a second later, so these shapes have to last. The line further down is
  // drawn anew whenever the camera has rendered.
  Circle({-2, 12, 0}, {0, 0, 1}, kBlue, 1.5f, 10);
  Arrow({-4, 8, 0}, {3, 2, 0}, kRed, 10);
  AdvancedDebug::Bounds({{2.5f, 12, 0}, {1.5f, 1, 0}}, kBlue, 10);
  DebugCapsule2D({1, 6, 0}, {4, 8, 0}, kRed, 0.7f, 10);
  Point({-3, 6.5f, 0}, kBlue, 1, 10);
  Play(1);
  camera->rendered.Add(nullptr, [&](engine::Camera*, engine::DrawList*) {
    Drawing::DrawLine({60, 40}, {480, 90}, kRed, 6);
  });
  Shoot("overlays");
  framework::NTimeManager::OverwriteCurrentTime(engine::TimeSpan());
}

TEST_F(Gallery, Widgets) {
  Open("Widgets");
  engine::Image stripes(16, 16);
  for (int y = 0; y < 16; ++y) {
    for (int x = 0; x < 16; ++x) {
      // Diagonal bands of 8 pixels. The pattern repeats after 16, the size of the image, so
      // repeated tiles join without a seam.
      bool dark = (x + y) % 16 < 8;
      uint8_t* p = stripes.At(x, y);
      p[0] = dark ? 232 : 255, p[1] = dark ? 160 : 236, p[2] = dark ? 106 : 200, p[3] = 255;
    }
  }
  page->Find("Stripes")->Get<engine::TexturePicture>()->texture =
      std::make_shared<engine::Texture>(stripes, engine::TextureOptions{.repeat = true});
  page->Find("Window")->Get<UIConfigurable>()->SelectConfiguration("Night");
  Frame();
  Vec2 held = PixelOf(page->Find("Held")), pages = PixelOf(page->Find("Pages"));
  // Two pointers at once: pointer 1 stays down on Held while pointer 0 pulls Pages 120 pixels to
  // the left. Neither is lifted, so the picture shows both gestures still going on.
  Pointer::Process(1, TouchPhase::Began, held);
  Pointer::Process(0, TouchPhase::Began, pages);
  for (int i = 0; i <= 6; ++i) {
    Pointer::Process(0, TouchPhase::Moved, pages - Vec2{20.0f * static_cast<float>(i), 0});
    Frame();
  }
  Play(0.4);
  Shoot("widgets");
}

}  // namespace
}  // namespace toolkit
