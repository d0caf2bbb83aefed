/*
 * Checks the camera's conversions between world and screen, what it sees, and which camera counts
 * as the main one. The first test compares the conversions with the matrix used for drawing, so
 * that both stay in agreement; the others compare with places worked out by hand. All of them use
 * a screen of 400 x 800.
 */
#include "engine/world/Camera.h"

#include "TestGame.h"
#include "engine/graphics/RenderTarget.h"

namespace engine {
namespace {

class CameraTest : public TestGame {
 protected:
  CameraTest() {
    Screen::SetSize(400, 800);
    camera->Owner()->SetPosition({1, 2, -10});
  }
  static void ExpectNear(Vec3 a, Vec3 b) {
    EXPECT_LT(Distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z;
  }

  Camera* camera = (new SceneObject("camera"))->Add<Camera>();
};

TEST_F(CameraTest, TurnsPointsBetweenWorldAndScreenAsItDrawsThem) {
  camera->SetViewport({0, 0.25f, 1, 0.5f});
  for (bool orthographic : {true, false}) {
    for (float turn : {0.0f, 30.0f}) {
      camera->SetOrthographic(orthographic);
      camera->Owner()->SetLocalEulerAngles({0, turn, 10});
      Vec3 world{0.5f, 1.5f, 3};
      Vec3 screen = camera->WorldToScreen(world);
      ExpectNear(camera->ScreenToWorld(screen), world);
      ExpectNear(camera->ScreenToPlane(screen.XY(), 3), world);
      Vec3 drawn = camera->ViewProjection().Project(world);
      // The viewport is the middle half of the screen, 400 x 400 pixels around 200, 400. Drawn
      // coordinates run from -1 to 1, hence the factor of 200 on both axes.
      ExpectNear(screen, {200 + drawn.x * 200, 400 + drawn.y * 200, screen.z});
    }
  }
}

TEST_F(CameraTest, SeesAsMuchAsItsSizeOrAngleSays) {
  camera->SetOrthographic(true);
  camera->SetOrthographicSize(4);
  // The size is half the height seen. The screen is half as wide as high, so 4 upward means 2
  // sideways.
  ExpectNear(camera->ScreenToWorld({400, 800, 10}), {1 + 2, 2 + 4, 0});
  // The view ends at a height of 6, so a circle around 7 needs a radius above 1 to reach into it.
  EXPECT_TRUE(camera->Sees({1, 7, 0}, 1.1f));
  EXPECT_FALSE(camera->Sees({1, 7, 0}, 0.9f));
  camera->SetOrthographic(false);
  camera->SetFieldOfView(90);
  // At 90 degrees half the height equals the distance, here 10.
  ExpectNear(camera->ScreenToWorld({200, 800, 10}), {1, 2 + 10, 0});
  EXPECT_FALSE(camera->Sees({1, 2, -11}, 0.5f)) << "behind it";
}

TEST_F(CameraTest, TheMainOneIsTheLowestRunningOneOnTheScreen) {
  auto* second = (new SceneObject("second"))->Add<Camera>();
  second->SetDepth(1);
  EXPECT_EQ(Camera::Main(), camera);
  // A camera that draws into a target is not on the screen, so the second takes over despite its
  // greater depth.
  camera->SetTarget(std::make_shared<RenderTarget>(8, 8));
  EXPECT_EQ(Camera::Main(), second);
  second->SetEnabled(false);
  EXPECT_EQ(Camera::Main(), nullptr);
}

}  // namespace
}  // namespace engine
