/*
 * Feeds scripted touches to CameraDrag and checks where the camera goes. The fixture puts an
 * orthographic camera and the drag component on one object, with a surface over the whole 540 x
 * 960 view to take the touches. Flick sends a touch down, moves it with one frame per step and
 * lifts it; Play then lets a glide or a focus run out. The settings stay in the fixture so that a
 * test can change them and call Initialize again, which also puts the camera back at its start.
 */
#include "engine/ui/Button.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/world/Camera.h"
#include "toolkit/camera/CameraDrag.h"

namespace toolkit {
namespace {

using engine::Pointer;
using engine::TouchPhase;
using engine::Vec2;
using engine::Vec3;

// A view 5.4 x 9.6 units large before a scene 20 x 9.6; 100 pixels are a unit.
class CameraDragTest : public engine::InterfaceTest {
 protected:
  CameraDragTest() {
    auto* eye = new engine::SceneObject("Eye");
    eye->SetPosition({0, 0, -10});
    auto* camera = eye->Add<engine::Camera>();
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(4.8f);
    drag = eye->Add<CameraDrag>();
    drag->SetSurface(Box("Surface", {0, 0, 540, 960}));

    settings.position = {0, 0, -10};
    // A centre and half sizes: the scene reaches from -10 to 10, and with half a view of 2.7 the
    // camera's centre can go from -7.3 to 7.3. Vertically 4.8 equals half the view, which leaves
    // no room to move.
    settings.frontMoveBounds = {{0, 0, 0}, {10, 4.8f, 0}};
    settings.focusTime = 0.5f;
    drag->Initialize(settings);
  }

  // Moves the finger at a steady speed, frame by frame, as a phone does.
  void Flick(Vec2 from, Vec2 way, double seconds, double step) {
    Pointer::Process(0, TouchPhase::Began, from);
    // Rounds to the nearest count, as a quotient just below 10 would otherwise be cut to 9.
    int frames = static_cast<int>(seconds / step + 0.5);
    for (int i = 1; i <= frames; ++i) {
      Pointer::Process(0, TouchPhase::Moved,
                       from + way * (static_cast<float>(i) / static_cast<float>(frames)));
      Frame(step);
    }
    Pointer::Process(0, TouchPhase::Ended, from + way);
  }

  CameraDrag* drag;
  CameraSettings settings;
};

TEST_F(CameraDragTest, TheSceneStaysUnderTheFinger) {
  Flick({400, 500}, {-200, 150}, 0.2, 0.02);
  // Read at release, before any glide: 200 pixels to the left take the camera 2 units to the
  // right.
  EXPECT_NEAR(drag->Position().x, 2, 0.11f);
  EXPECT_EQ(drag->Position().y, 0);
  // Not beyond the scene's edge, however hard it is thrown.
  for (int i = 0; i < 10; ++i) Flick({500, 500}, {-480, 0}, 0.1, 0.02);
  Play(3);
  EXPECT_NEAR(drag->Position().x, 10 - 2.7f, 0.001f);
  EXPECT_EQ(drag->Position().z, -10);
}

TEST_F(CameraDragTest, AFlickGlidesAsFarAtAnyFrameRate) {
  std::vector<float> ends;
  for (double rate : {30.0, 60.0, 120.0}) {
    drag->Initialize(settings);
    Flick({400, 500}, {-200, 0}, 0.2, 1 / rate);
    float released = drag->Position().x;
    Play(3, 1 / rate);
    ends.push_back(drag->Position().x);
    // Makes sure that there was a glide at all; otherwise the ends would agree without proving
    // anything.
    EXPECT_GT(ends.back(), released + 1);
  }
  EXPECT_NEAR(ends[0], ends[2], 0.2f);
  EXPECT_NEAR(ends[1], ends[2], 0.2f);
}

TEST_F(CameraDragTest, AFingerPutDownHoldsTheView) {
  Flick({400, 500}, {-200, 0}, 0.2, 0.02);
  Frame();
  Pointer::Process(0, TouchPhase::Began, {300, 500});
  // The flick has left the camera gliding. The new touch must stop it at once, and it may not
  // drift while the finger rests.
  float held = drag->Position().x;
  Play(0.5);
  EXPECT_EQ(drag->Position().x, held);
}

TEST_F(CameraDragTest, TapsPassThroughAndDragsDoNot) {
  int taps = 0;
  auto* box = Box("Door", {200, 400, 100, 100});
  box->Add<engine::Button>()->onClick.Add(nullptr, [&taps] { ++taps; });
  // The door lies under the surface, so its taps have to come through the surface that watches for
  // drags.
  box->MoveFirst();
  // A finger is never quite still.
  Pointer::Process(0, TouchPhase::Began, {250, 450});
  Pointer::Process(0, TouchPhase::Moved, {255, 452});
  // Six pixels of movement are still a tap and must not move the camera.
  Pointer::Process(0, TouchPhase::Ended, {256, 452});
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(drag->Position().x, 0);
  // Two thumbs at once.
  Pointer::Process(0, TouchPhase::Began, {250, 450});
  Pointer::Process(1, TouchPhase::Began, {20, 20});
  // The second finger is beside the door: it must neither spoil the first one's tap nor count as
  // another.
  Pointer::Process(0, TouchPhase::Ended, {250, 450});
  Pointer::Process(1, TouchPhase::Ended, {20, 20});
  EXPECT_EQ(taps, 2);
  Flick({250, 450}, {40, 0}, 0.1, 0.02);
  EXPECT_EQ(taps, 2);
  EXPECT_LT(drag->Position().x, 0);
  // Nor is a swipe a tap where the camera takes no drag.
  drag->SetDraggableDirection(CameraDrag::DragDirection::None);
  Flick({250, 450}, {40, 0}, 0.1, 0.02);
  EXPECT_EQ(taps, 2);
}

TEST_F(CameraDragTest, DirectionsLimitTheDrag) {
  using Direction = CameraDrag::DragDirection;
  settings.draggableAxis = CameraSettings::DragAxis::All;
  settings.frontMoveBounds = {{0, 0, 0}, {20, 20, 0}};
  // A direction names the way the camera may go, which is opposite to the finger's. For Left, a
  // flick to the left leaves the camera at 0, and one to the right takes it more than 0.5 units
  // left.
  const std::tuple<Direction, Vec2> kCases[] = {{Direction::Left, {-1, 0}},
                                                {Direction::Right, {1, 0}},
                                                {Direction::Up, {0, 1}},
                                                {Direction::Down, {0, -1}}};
  for (auto [direction, way] : kCases) {
    drag->Initialize(settings);
    drag->SetDraggableDirection(direction);
    Flick({250, 450}, way * 100.0f, 0.1, 0.02);
    EXPECT_EQ(drag->Position().XY(), Vec2{});
    Flick({250, 450}, way * -100.0f, 0.1, 0.02);
    EXPECT_GT(drag->Position().XY().Dot(way), 0.5f);
  }
}

TEST_F(CameraDragTest, AnInstantMoveEndsASmoothOne) {
  FocusSettings focus;
  focus.fov = 10;
  int finished = 0;
  // The interrupted moves would add 100 and the last one adds 1, so a total of 1 shows that only
  // the move that finished called back.
  drag->FocusSmoothly({3, 0}, focus, false, [&] { finished += 100; });
  Play(0.2);
  EXPECT_TRUE(drag->Moving());
  EXPECT_GT(drag->Position().x, 0);
  drag->ResetToStateBeforeFocus();
  EXPECT_FALSE(drag->Focusing());
  EXPECT_EQ(drag->Position().x, 0);
  Flick({400, 500}, {-200, 0}, 0.2, 0.02);
  EXPECT_GT(drag->Position().x, 1);
  drag->Initialize(settings);
  drag->FocusSmoothly({3, 0}, focus, false, [&] { finished += 100; });
  drag->FocusSmoothly({2, 0}, focus, false, [&] { ++finished; });
  Play(1);
  EXPECT_EQ(finished, 1);
  EXPECT_NEAR(drag->Position().x, 2, 0.001f);
  EXPECT_NEAR(drag->FOV(), 50, 0.01f);
}

TEST_F(CameraDragTest, ALookRotationFacesItsTarget) {
  engine::Quat look = drag->ComputeLookRotation({3, 4, 0}, {}, FocusAxis::XY);
  // From the camera at z = -10, the way to {3, 4, 0} is {3, 4, 10}, and the rotation must turn the
  // forward axis along it.
  EXPECT_LT(Distance(look * Vec3{0, 0, 1}, Vec3{3, 4, 10}.Normalized()), 1e-4f);
}

}  // namespace
}  // namespace toolkit
