/*
 * Exercises the photo screen from the first touch to the shared picture. The fixture opens the
 * screen through the settings, so each test begins with it in front. Touches are fed as raw window
 * events to move and resize the frame, and the results are read from the local files and the local
 * share sheet. The last test goes past the screen and calls the screenshot functions directly.
 */
#include "ScreenGame.h"
#include "engine/platform/LocalDevice.h"
#include "monetisation/share/ShareManager.h"
#include "monetisation/share/SocialShare.h"
#include "monetisation/share/ZRKTakeScreenshotAndShare.h"
#include "screens/hud/HomeScreen.h"

namespace screens {
namespace {

using engine::Vec2;
using engine::WindowEvent;

class PhotoTest : public ScreenGame {
 protected:
  PhotoTest() {
    Tap("Settings");
    Play(1);
    Tap("Photo");
    Play(1);
  }
  SceneObject* Screen() { return engine::FindObject("PhotoScreen(Clone)"); }
  engine::Rect Frame_() { return AreaOf(Screen()->Find("Frame")); }
  void Touch(WindowEvent::Kind kind, int finger, Vec2 place) {
    engine::Input::Feed({.kind = kind, .finger = finger, .position = place});
  }
  // Reaches the local implementation behind a device interface. The cast is to a reference, so a
  // different implementation throws instead of giving null.
  template <class Service>
  Service& Device(auto& service) {
    return dynamic_cast<Service&>(*service);
  }
};

TEST_F(PhotoTest, FramesWithOneFingerOrTwo) {
  using Kind = WindowEvent::Kind;
  engine::Rect before = Frame_();
  Vec2 middle{270, 480};
  Touch(Kind::PointerDown, 0, middle);
  Frame();
  // One finger drags: 100 up for the finger is 100 up for the frame.
  Touch(Kind::PointerMove, 0, middle + Vec2{0, 100});
  Frame();
  EXPECT_NEAR(Frame_().y, before.y + 100, 1);

  // A second finger: at the same place first, which says nothing about a size.
  Touch(Kind::PointerDown, 1, middle + Vec2{0, 100});
  Frame();
  // The fingers began at distance 0, which gives no ratio to scale by. Moving them 60 apart
  // therefore leaves the width alone.
  Touch(Kind::PointerMove, 1, middle + Vec2{0, 160});
  Frame();
  EXPECT_NEAR(Frame_().width, before.width, 1);
  Touch(Kind::PointerUp, 1, middle + Vec2{0, 160});
  Frame();
  // The first finger still rests at 100, so the second starts 100 away from it and ends 50 away.
  // The frame shrinks by the same ratio, to half its width.
  Touch(Kind::PointerDown, 1, middle + Vec2{0, 200});
  Frame();
  Touch(Kind::PointerMove, 1, middle + Vec2{0, 150});
  Frame();
  EXPECT_NEAR(Frame_().width, before.width / 2, 2);

  // Nothing jumps when one is lifted, and the screen's edge holds the frame.
  Touch(Kind::PointerUp, 1, middle + Vec2{0, 150});
  Frame();
  engine::Rect now = Frame_();
  // The remaining finger moves 10 to the right, and the frame follows by just that from where it
  // was, not from where the drag first began.
  Touch(Kind::PointerMove, 0, middle + Vec2{10, 100});
  Frame();
  EXPECT_NEAR(Frame_().x, now.x + 10, 1);
  // Far outside the screen, so the frame must stop with its right and top edges at 540 and 960.
  Touch(Kind::PointerMove, 0, Vec2{5000, 5000});
  Frame();
  EXPECT_NEAR(Frame_().Right(), 540, 1);
  EXPECT_NEAR(Frame_().Top(), 960, 1);
}

TEST_F(PhotoTest, TakesOnePhotoAndKeepsIt) {
  // The HUD is hidden while the photo screen is open and comes back when it closes, as the end of
  // the test checks.
  EXPECT_EQ(hud->Find("Safe")->Get<engine::CanvasGroup>()->alpha, 0);
  // The second tap falls into the taking of the first photo and must not make another; the folder
  // is checked for exactly one file below.
  Tap("Shutter");
  Tap("Shutter");
  Play(2.5);
  engine::DateTime now = platform->clock->LocalNow();
  EXPECT_EQ(TextOf("Revealer/Container/Card/Date"),
            engine::Format("{}-{}-{}", now.Day(), now.Month(), now.Year()));
  auto photos = platform->files.List("Photos");
  ASSERT_EQ(photos.size(), 1u);
  auto photo = engine::LoadPng(*platform->files.Resolve("Photos/" + photos[0].name));
  EXPECT_EQ(photo->width, photo->height);

  Tap("Share");
  Play(0.1);
  auto& sheet = Device<engine::LocalShareSheet>(platform->device.share);
  ASSERT_EQ(sheet.shared.size(), 1u);
  EXPECT_TRUE(sheet.shared[0].text.starts_with("#Burrowell http"));
  EXPECT_TRUE(engine::LoadPng(sheet.shared[0].picturePath));

  Tap("Done");
  Play(1);
  engine::Pointer::Tap(PointOf(Screen()->Find("Panel/Close")));
  Play(1);
  EXPECT_FALSE(Screen());
  EXPECT_EQ(hud->Find("Safe")->Get<engine::CanvasGroup>()->alpha, 1);
}

TEST_F(PhotoTest, ScreenshotsLeaveTheInterfaceAsItWas) {
  auto* share = framework::Tovra::Share();
  // Time runs after each call so that one picture is finished before the next is asked for.
  share->TakeFullScreenshoot();
  Play(0.2);
  share->TakeRectTransformScreenshoot();
  Play(0.2);
  share->TakeSecondCameraScreenshoot();
  Play(0.2);
  auto& sheet = Device<engine::LocalShareSheet>(platform->device.share);
  ASSERT_EQ(sheet.shared.size(), 3u);
  for (const auto& content : sheet.shared)
    EXPECT_TRUE(content.text.find(" #Burrowell") != std::string::npos);
  // The main camera must be back in charge after the picture taken through the second one.
  EXPECT_TRUE(engine::Camera::Main()->IsEnabled());
  EXPECT_EQ(engine::Camera::Main()->Name(), "Main Camera");

  // An area beyond the screen has no picture; nothing stays hidden for it.
  monetisation::Photo photo = std::make_shared<engine::Image>(1, 1);
  // `photo` starts as a real image, so finding it null proves that the callback was called. The
  // area begins at 600, beyond the screen's width of 540.
  monetisation::ScreenTaker::Instance()->CaptureRect(
      {600, 0}, {900, 100}, [&](monetisation::Photo taken) { photo = taken; });
  Play(0.1);
  EXPECT_FALSE(photo);
  // Fractions are rounded to whole pixels: 110.5 - 10 = 100.5 gives 100, and 211.5 - 10 = 201.5
  // gives 202, each the nearest even number.
  monetisation::ScreenTaker::Instance()->CaptureRect(
      {10, 10}, {110.5f, 211.5f}, [&](monetisation::Photo taken) { photo = taken; });
  Play(0.1);
  EXPECT_EQ(photo->width, 100);
  EXPECT_EQ(photo->height, 202);
}

}  // namespace
}  // namespace screens
