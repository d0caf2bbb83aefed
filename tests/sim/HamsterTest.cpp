/*
 * Checks what a hamster shows while it moves, eats, jumps and walks. The fixture takes one from
 * its asset and reads the picture its animator has on screen. Tests start a movement, play some
 * frames and compare pictures, food, position or tilt. Interrupted movements matter most, since
 * they must leave no offset, tilt or food behind.
 */
#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/world/SpriteRenderer.h"
#include "sim/visuals/GuestHolder.h"
#include "toolkit/core/PoolManager.h"

namespace sim {
namespace {

using engine::SceneObject;

struct HamsterTest : engine::TestGame {
  // The picture's name is looked up among the wizard's own, and it must be the very same object.
  // One with the right name from another hamster gets a text that no pose starts with, so the
  // check fails.
  std::string Pose() const {
    return engine::Assets::Load<engine::Sprite>("hamsters/wizard/" + Picture()->Name()) == Picture()
               ? Picture()->Name()
               : "somebody else's " + Picture()->Name();
  }
  const engine::Sprite* Picture() const { return animator->SpriteRenderer()->Picture(); }

  // Each of these three is made from the one before, so their order must stay.
  SceneObject* hamster = Instantiate(engine::Assets::Load<SceneObject>("Hamsters/wizard"));
  HamsterController* controller = hamster->Get<HamsterController>();
  HamsterAnimator* animator = controller->Animator();
};

TEST_F(HamsterTest, EveryMovementShowsItsOwnPictures) {
  const std::pair<void (HamsterAnimator::*)(), std::string> kMovements[] = {
      {&HamsterAnimator::TransitionToHi, "hi"},
      {&HamsterAnimator::TransitionToHappy, "happy"},
      {&HamsterAnimator::TransitionToSleep, "sleep"},
      {&HamsterAnimator::TransitionToRunning, "run"},
      {&HamsterAnimator::TransitionToFishing, "fish"},
      {&HamsterAnimator::TransitionToHoldFood, "hold"},
      {&HamsterAnimator::TransitionToEating, "eat"}};
  EXPECT_EQ(Pose(), "idle1");
  for (const auto& [movement, pose] : kMovements) {
    (animator->*movement)();
    // Every frame is checked, not just the first, so a wrong picture later in a loop is found as
    // well.
    for (int i = 0; i < 30; ++i) {
      EXPECT_TRUE(Pose().starts_with(pose)) << Pose() << " instead of " << pose;
      Frame();
    }
  }
  animator->StopEatingLoop();
  EXPECT_EQ(Pose(), "idle1");
  // Nothing stops this movement: it has to find its own way back to idling within 2 seconds.
  animator->TransitionToHappy();
  Play(2);
  EXPECT_TRUE(Pose().starts_with("idle")) << Pose();
}

TEST_F(HamsterTest, FoodIsSeenOnlyInItsPaws) {
  SceneObject* held = hamster->Find("Body/Visual/HeldFood");
  SceneObject* eaten = hamster->Find("Body/Visual/EatenFood");
  animator->TransitionToHoldFood();
  EXPECT_TRUE(held->IsActive());
  animator->TransitionToEating();
  EXPECT_FALSE(held->IsActive());
  EXPECT_TRUE(eaten->IsActive());
  animator->StopEatingLoop();
  EXPECT_FALSE(eaten->IsActive());
}

TEST_F(HamsterTest, AnInterruptedJumpLeavesNothingBehind) {
  int finished = 0;
  animator->JumpFinished.Add(animator, [&] { ++finished; });
  // Moved off its place, so that the broken-off jump has something to leave behind.
  animator->VisualContainer()->SetPosition({-1, 0, 0});
  controller->JumpVisualToPivot(nullptr);
  Play(0.2);
  EXPECT_TRUE(controller->IsJumping());
  hamster->SetActive(false);
  hamster->SetActive(true);
  EXPECT_FALSE(controller->IsJumping());
  EXPECT_EQ(animator->VisualContainer()->LocalPosition(), engine::Vec3());

  controller->JumpVisualToPivot(nullptr);
  // A full jump lasts between 0.8 and 0.95 seconds. Only this one may count as finished, not the
  // one broken off.
  Play(0.8);
  EXPECT_TRUE(controller->IsJumping());
  Play(0.15);
  EXPECT_FALSE(controller->IsJumping());
  EXPECT_EQ(finished, 1);
}

TEST_F(HamsterTest, StandsStraightAfterAWalk) {
  controller->SetDirection(-1);
  EXPECT_EQ(controller->CurrentDirection(), -1);
  animator->AnimateWalk();
  Play(0.13);
  // Asked again in the middle of a step, which must not leave a lasting tilt.
  animator->AnimateWalk();
  Play(0.13);
  // The tilt has to be there first, or standing straight later would prove nothing.
  EXPECT_NE(animator->VisualContainer()->LocalRotation(), engine::Quat());
  animator->StopWalk();
  Play(0.3);
  EXPECT_EQ(animator->VisualContainer()->LocalRotation(), engine::Quat());
  // The direction is still -1, so turning round must not show in the container's scale.
  EXPECT_EQ(animator->VisualContainer()->LocalScale(), engine::Vec3(1, 1, 1));
}

}  // namespace
}  // namespace sim
