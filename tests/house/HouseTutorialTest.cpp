// The first time in the house, done as the hand shows it.
#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "engine/world/Camera.h"
#include "flowkit/SayDialog.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "house_activities/grid/GridFurnitureHolder.h"
#include "house_activities/grid/GridShapeDrawer.h"
#include "house_activities/grid/GridSkinData.h"
#include "inn/HotelController.h"
#include "screens/tutorial/BWTutorialControllerBase.h"
#include "toolkit/records/SimpleSave.h"

namespace screens {
namespace {

using engine::Pointer;
using engine::TouchPhase;
using engine::Vec2;
using house_activities::GridFurnitureHolder;
using house_activities::GridSystem;

// On each shape of screen.
class HouseTutorialTest : public engine::TestGame,
                          public testing::WithParamInterface<std::pair<int, int>> {
 protected:
  HouseTutorialTest() {
    engine::Screen::SetSize(GetParam().first, GetParam().second);
    // Marks every tutorial as done and then forgets this one, so that no other gets in the way.
    // Both come before Open(), when the game decides what to run.
    TutorialManager::SkipAll();
    platform->preferences.Delete("TutorialFinished-HouseTutorial");
    Open();
  }
  void Open() {
    // Loading goes on from frame to frame, so frames are run until it reports that it is done.
    for (auto load = run->scenes.Load(1); !load->IsDone();) Frame();
    Play(1);
    auto* zone = engine::Assets::Load<inn::ZoneData>("inn/Zones/03 Burrowell House Zone");
    zone->SetUnlocked();
    inn::HotelController::Instance()->SelectZone(zone);
    Play(1);
    framework::Tovra::PopUp()->CloseAll();  // the news of the zone
    Play(2);
  }
  static Vec2 OnScreen(engine::SceneObject* object) {
    engine::Vec3 place = object->Position();
    // A thing of the user interface is aimed at by the centre of its rectangle, anything else by
    // its position.
    if (object->Rect()) {
      auto corners = object->Rect()->WorldCorners();
      place = (corners[0] + corners[2]) * 0.5f;
    }
    return engine::Camera::Main()->WorldToScreen(place).XY();
  }
  // Scales distances in pixels with the width, so a step of 60 at 540 becomes 120 at 1080.
  static float Unit() { return static_cast<float>(GetParam().first) / 540; }
  void Drag(Vec2 from, Vec2 to) {
    Pointer::Process(0, TouchPhase::Began, from);
    // Sideways first: upwards the drawer scrolls.
    for (Vec2 place : {from + Vec2{60, 0} * Unit(), (from + to) * 0.5f, to}) {
      Pointer::Process(0, TouchPhase::Moved, place);
      Frame();
    }
    Pointer::Process(0, TouchPhase::Ended, to);
  }
  // Does one step of what the hand shows and then waits. A dialog goes first; after it come an
  // item in the house to be dragged, anything else to be dragged, and a plain tap. When nothing is
  // pointed at, the step just lets time pass, so callers can repeat it without knowing the state.
  void FollowTheHand() {
    auto* hand = TappyHandController::Instance();
    engine::SceneObject* target = hand->PointedAt();
    if (engine::FindFirst<flowkit::DialogInput>()) {
      // The place doesn't matter to the dialog, and this one lies within each of the tested
      // screens.
      Pointer::Tap({300, 500});
    } else if (auto* item = target ? target->Get<GridFurnitureHolder>() : nullptr) {
      // An item hangs from the finger by its lower middle.
      auto hold = [item](house_activities::GridCell cell) {
        engine::Vec3 place = GridSystem::GetCellCenterWorld(cell) +
                             item->CurrentSkin()->FurnitureDisplacement() -
                             engine::Vec3(0, 0.5f * GridSystem::CellSize().y);
        return engine::Camera::Main()->WorldToScreen(place).XY();
      };
      // A confirmed item is grabbed where it stands, one still in hand where it hangs.
      Vec2 from = hold(item->IsBuilt ? item->OriginCell() : item->TemporalCell);
      // The goal is itself a holder, and its preview cell tells where the item should go.
      Vec2 to = hold(hand->PointedTo()->Get<GridFurnitureHolder>()->TemporalCell);
      Drag(from, to);
    } else if (target && hand->PointedTo()) {
      Drag(OnScreen(target), OnScreen(hand->PointedTo()));
    } else if (target) {
      Pointer::Tap(OnScreen(target));
    }
    Play(0.5);
  }
  static bool IsFinished() { return BWTutorialControllerBase::IsTutorialFinished("HouseTutorial"); }
};

TEST_P(HouseTutorialTest, TeachesToDecorate) {
  EXPECT_TRUE(BWTutorialControllerBase::IsAnyTutorialRunning());
  // Enough steps to have built something and too few to finish, so the game is quit in the middle.
  for (int i = 0; i < 8; ++i) FollowTheHand();
  run->Quit();
  StartAgain();
  Open();
  EXPECT_FALSE(IsFinished()) << "it begins anew";
  // The limit of 80 steps turns a tutorial that is stuck into a failure instead of an endless
  // loop.
  for (int i = 0; i < 80 && !IsFinished(); ++i) FollowTheHand();
  EXPECT_TRUE(IsFinished());
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
  std::vector<std::string> items;
  for (auto* item : engine::FindAll<GridFurnitureHolder>()) {
    items.push_back(item->CurrentSkin()->Id());
  }
  // Sorted, so the result doesn't depend on the order in which the scene is searched. Exactly
  // three items also means that the second run didn't double what the first had built.
  std::ranges::sort(items);
  EXPECT_EQ(items, (std::vector<std::string>{"CottageBed", "MeadowFlower", "SquareWindow"}));
}
// Covers the test below as well, since GoogleTest pairs tests with their parameters when the run
// starts.
INSTANTIATE_TEST_SUITE_P(Screens, HouseTutorialTest,
                         testing::Values(std::pair{540, 960}, std::pair{768, 1024},
                                         std::pair{1080, 2400}));

TEST_P(HouseTutorialTest, LeavesAHouseThatThePlayerFurnished) {
  for (int i = 0; i < 8; ++i) FollowTheHand();
  // The file is changed between two sessions, so no running game can write over the change.
  run->Quit();
  using house_activities::GridSaveData;
  GridSaveData layout = GridSaveData::Load("House.bw");
  // The one item the interrupted tutorial had confirmed.
  EXPECT_EQ(layout.Furniture.size(), 1u);
  // A second item, which the tutorial had not placed by then, marks the house as the player's own.
  layout.Furniture.emplace_back().ID = "MeadowFlower";
  layout.Furniture.back().OriginCell = {6, 1, 0};
  toolkit::SimpleSave::SaveFile(layout, "House.bw");
  StartAgain();
  Open();
  // Counts as finished without a step being done, and the layout must come through untouched.
  EXPECT_TRUE(IsFinished());
  EXPECT_FALSE(BWTutorialControllerBase::IsAnyTutorialRunning());
  EXPECT_EQ(GridSaveData::Load("House.bw").Furniture.size(), 2u);
}

}  // namespace
}  // namespace screens
