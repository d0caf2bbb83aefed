// The hamster that lives in the house, and what it uses.
#include "HouseGame.h"
#include "engine/ui/Pointer.h"
#include "engine/world/ColliderRaycaster.h"
#include "house_activities/interactions/GridWheelRotator.h"
#include "sim/navigation/HamsterNavigationController.h"

namespace house_activities {
namespace {

class HousePetTest : public HouseGame {
 protected:
  HousePetTest() { inn::HotelController::Instance()->SelectZone(zone); }

  GridItemInteractionController* BuildAndUse(const std::string& name) {
    Edit();
    GridItemInteractionController* item = Build(name, {3, 1})->Interactions();
    Edit(false);
    pet->Navigation()->StopMovement();
    item->Interact(pet);
    return item;
  }
  // False when it takes longer than a hamster would.
  bool Reaches(GridItemInteractionController* item, InteractionStatus status) {
    for (int i = 0; i < 60 && item->Status() != status; ++i) Play(0.5);
    return item->Status() == status;
  }
  float Height() const { return pet->Owner()->Position().y; }
  // Where it stands when it stands on a floor: a little above the lowest row.
  bool IsOnFloor() const {
    for (float floor : {0.14f, 4.74f, 9.34f}) {
      if (std::abs(Height() - floor) < 0.01f) return true;
    }
    return false;
  }
};

TEST_F(HousePetTest, SleepsInABedAndLeavesIt) {
  GridItemInteractionController* bed = BuildAndUse("CottageBed");
  ASSERT_TRUE(Reaches(bed, InteractionStatus::Interacting));
  EXPECT_FALSE(IsOnFloor());
  bed->StopInteraction();
  ASSERT_TRUE(Reaches(bed, InteractionStatus::Idle));
  EXPECT_TRUE(IsOnFloor());
}

TEST_F(HousePetTest, TurnsTheWheelWhileItRuns) {
  GridItemInteractionController* wheel = BuildAndUse("CottageWheel");
  ASSERT_TRUE(Reaches(wheel, InteractionStatus::Interacting));
  auto* rotator = wheel->Get<GridWheelRotator>();
  engine::SceneObject* disc = wheel->Holder()->CurrentFurniture()->Find("Disc");
  EXPECT_EQ(rotator->HamstersCount(), 1);
  engine::Quat before = disc->LocalRotation();
  Play(0.1);
  EXPECT_NE(disc->LocalRotation(), before);
  Edit();  // nobody runs while the house is rebuilt
  wheel->StopInteraction();
  EXPECT_EQ(rotator->HamstersCount(), 0);
  Play(3.5);
  before = disc->LocalRotation();
  Play(0.1);
  EXPECT_EQ(disc->LocalRotation(), before);
}

// On its way to the item, on it, and on its way back.
TEST_F(HousePetTest, NeverStaysOnWhatWasTakenAway) {
  for (double seconds : {0.1, 1.0, 2.0, 4.0, 8.0, 30.0}) {
    for (bool leaves : {false, true}) {
      GridItemInteractionController* bed = BuildAndUse("CottageBed");
      Play(seconds);
      if (leaves) bed->StopInteraction();
      Play(0.1);
      Edit();
      drawer->SelectFurniture(At({4, 1}), false);
      ASSERT_TRUE(drawer->CurrentHolder());
      drawer->RemoveFurniture();
      Play(2);
      EXPECT_TRUE(IsOnFloor()) << seconds << " s, at " << Height();
      EXPECT_FALSE(pet->CurrentInteractible());
      Edit(false);
    }
  }
}

TEST_F(HousePetTest, FallsToTheFloorBelowWhereItIsDropped) {
  auto finger = [&](engine::TouchPhase phase, engine::Vec3 at) {
    engine::Pointer::Process(0, phase, engine::Camera::Main()->WorldToScreen(at).XY());
  };
  engine::Camera::Main()->Owner()->Add<engine::ColliderRaycaster>();
  pet->Navigation()->StopMovement();
  engine::Vec3 body = pet->Owner()->Position() + engine::Vec3(0, 1);
  finger(engine::TouchPhase::Began, body);
  finger(engine::TouchPhase::Moved, At({4, 10}));
  finger(engine::TouchPhase::Moved, At({5, 10}));
  EXPECT_GT(Height(), 5);
  finger(engine::TouchPhase::Ended, At({5, 10}));

  // Touched in the air, it is held only when it has landed, and from there.
  Play(0.05);
  body = pet->Owner()->Position() + engine::Vec3(0, 1);
  ASSERT_GT(Height(), 5.5f);
  finger(engine::TouchPhase::Began, body);
  Play(1);
  EXPECT_NEAR(Height(), 4.74f, 0.01f);
  finger(engine::TouchPhase::Moved, body + engine::Vec3(0.3f, 0));
  EXPECT_NEAR(Height(), 4.74f, 0.5f);
}

// A day in a furnished house: it does all kinds of things and is never stuck.
TEST_F(HousePetTest, KeepsBusy) {
  Edit();
  Build("CottageBed", {1, 1});
  Build("CottageWheel", {6, 7});
  Build("LeafBed", {2, 13});
  Edit(false);
  std::set<GridItemInteractionController*> used;
  std::set<float> floors;
  for (int i = 0; i < 3600; ++i) {
    Play(1, 0.05);
    GridItemInteractionController* item = pet->CurrentInteractible();
    if (item && item->Status() == InteractionStatus::Interacting) used.insert(item);
    if (IsOnFloor()) floors.insert(std::round(Height()));
  }
  EXPECT_EQ(used.size(), 3u);
  EXPECT_EQ(floors.size(), 3u);
}

}  // namespace
}  // namespace house_activities
