/*
 * Feeds window events and checks what Input shows between BeginFrame and EndFrame: a key press
 * lasts one frame, a touch until its release has been seen.
 */
#include "TestGame.h"

namespace engine {
namespace {

class InputTest : public TestGame {};

TEST_F(InputTest, TouchesLastFromPressToReleaseAndKeysOneFrame) {
  Input::Feed({.kind = WindowEvent::Kind::PointerDown, .finger = 1, .position = {10, 10}});
  Input::Feed({.kind = WindowEvent::Kind::KeyDown, .key = Key::Back});
  Input::BeginFrame();
  EXPECT_TRUE(Input::BackDown());
  ASSERT_EQ(Input::Touches().size(), 1u);
  EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Began);
  Input::EndFrame();
  Input::Feed({.kind = WindowEvent::Kind::PointerUp, .finger = 1, .position = {14, 10}});
  Input::BeginFrame();
  EXPECT_FALSE(Input::BackDown());
  EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Ended);
  // The release itself carries the movement: x goes from 10 to 14 without a move event.
  EXPECT_EQ(Input::Touches()[0].delta, Vec2(4, 0));
  // The ended touch is dropped here, not when the release arrives.
  Input::EndFrame();
  EXPECT_TRUE(Input::Touches().empty());
}

}  // namespace
}  // namespace engine
