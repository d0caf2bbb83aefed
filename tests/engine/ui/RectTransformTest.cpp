/*
 * Checks how anchors, offsets and pivot turn into places in the world, and how these survive
 * changes of the screen, of the parent and of the object's own position. The rectangles come from
 * Box, so they start out anchored to the parent's lower left corner until a test changes that.
 * Expected values are worked out in pixels, which are the canvas's units.
 */
#include "engine/ui/RectTransform.h"

#include "engine/ui/InterfaceTest.h"

namespace engine {
namespace {

class RectTransformTest : public InterfaceTest {};

TEST_F(RectTransformTest, FollowsItsAnchorsWhenTheScreenChanges) {
  auto* panel = Box("Panel", {})->Rect();
  panel->SetAnchors({0, 0}, {1, 1});
  // With anchors stretched over the parent, the offsets are insets: 10 and 30 across, 20 and 40 in
  // height. A screen of 540 x 960 leaves 500 x 900.
  panel->SetOffsets({10, 20}, {-30, -40});
  auto* corner = Box("Corner", {0, 0, 50, 60}, panel->Owner())->Rect();
  corner->SetAnchors({1, 1}, {1, 1});
  corner->SetPivot({1, 1});
  corner->SetAnchoredPosition({-5, -5});

  for (Vec2 screen : {Vec2{540, 960}, Vec2{700, 900}}) {
    // The reference changes along with the screen so that a unit stays a pixel.
    canvas->Get<Canvas>()->reference = screen;
    Screen::SetSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
    Frame();
    EXPECT_EQ(panel->Size(), screen - Vec2(40, 60));
    auto corners = corner->WorldCorners();
    // The panel ends 30 and 40 short of the screen. Taking off the gap of 5 and the size gives a
    // lower left corner of 455, 855 at 540 x 960.
    EXPECT_EQ(corners[0].XY(), screen - Vec2(30 + 5 + 50, 40 + 5 + 60));
    EXPECT_EQ(corners[2].XY(), screen - Vec2(35, 45));
  }
}

TEST_F(RectTransformTest, MovingTheObjectIsMovingTheRectangle) {
  auto* rect = Box("Box", {10, 20, 100, 100})->Rect();
  rect->Owner()->SetPosition({110, 220});
  EXPECT_EQ(rect->AnchoredPosition(), Vec2(110, 220));
  // New anchors keep the anchored position, so the object itself moves.
  rect->SetAnchors({1, 1}, {1, 1});
  EXPECT_EQ(rect->Owner()->Position().XY(), Vec2(540 + 110, 960 + 220));
}

TEST_F(RectTransformTest, ReparentingKeepsTheWorldPlaceOrTheLayout) {
  auto* from = Box("From", {100, 100, 200, 200});
  auto* to = Box("To", {50, 300, 400, 400});
  auto* rect = Box("Box", {0, 0, 20, 20}, from)->Rect();
  rect->SetAnchors({1, 0}, {1, 0});
  // The lower right corner of From is at 300, 100, so the box lies at 270, 105. Keeping the layout
  // under To, whose corner is at 450, 300, puts it at 420, 305.
  rect->SetAnchoredPosition({-30, 5});
  rect->Owner()->SetParent(to, KeepPlace::World);
  EXPECT_EQ(rect->Owner()->Position().XY(), Vec2(270, 105));
  rect->Owner()->SetParent(from, KeepPlace::World);
  EXPECT_EQ(rect->AnchoredPosition(), Vec2(-30, 5));
  rect->Owner()->SetParent(to, KeepPlace::Local);
  EXPECT_EQ(rect->AnchoredPosition(), Vec2(-30, 5));
  EXPECT_EQ(rect->Owner()->Position().XY(), Vec2(50 + 400 - 30, 305));
}

TEST_F(RectTransformTest, ACopyLiesWhereTheOriginalWasMoved) {
  auto* from = Box("From", {100, 100, 200, 200});
  auto* child = Box("Child", {0, 0, 20, 20}, from);
  // Moved through the object and not the rectangle. The copy has to carry that place along: 300 +
  // 100 + 70 across and 0 + 100 + 80 up.
  child->SetLocalPosition({70, 80});
  auto* copy = Instantiate(from, Box("To", {300, 0, 100, 100}));
  EXPECT_EQ(copy->Find("Child")->Position().XY(), Vec2(300 + 100 + 70, 100 + 80));
}

}  // namespace
}  // namespace engine
