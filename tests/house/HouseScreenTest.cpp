// The house by touch, on every phone.
#include "HouseGame.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "engine/world/ColliderRaycaster.h"
#include "framework/texts/Localization.h"
#include "screens/ScreenGame.h"
#include "screens/house/BurrowellHouseFurnitureCatalog.h"

namespace house_activities {
namespace {

using engine::SceneObject;
using engine::TouchPhase;
using engine::Vec2;
using screens::Look;

class HouseScreenTest : public HouseGame {
 protected:
  HouseScreenTest() {
    // Lets touches reach the furniture in the world as well as the buttons of the screen.
    engine::Camera::Main()->Owner()->Add<engine::ColliderRaycaster>();
    // The screen exists and has run for a moment before the zone is chosen, so it sees the change
    // of zone.
    screen = engine::Instantiate(engine::Assets::Load<SceneObject>("screens/HouseScreen"));
    Play(0.1);
    inn::HotelController::Instance()->SelectZone(zone);
    Play(0.1);
  }

  SceneObject* Part(const std::string& path) const { return screen->Find("InHouse/" + path); }
  static Vec2 PointOf(SceneObject* object) {
    // Corners 0 and 2 lie opposite each other, so half their sum is the centre.
    auto corners = object->Rect()->WorldCorners();
    return engine::Camera::Main()->WorldToScreen((corners[0] + corners[2]) * 0.5f).XY();
  }
  void Tap(SceneObject* object) {
    engine::Pointer::Tap(PointOf(object));
    Play(0.4);
  }
  void Drag(int finger, Vec2 from, Vec2 to) {
    engine::Pointer::Process(finger, TouchPhase::Began, from);
    // Moves in steps with a frame after each, as a real finger does. For a drag of 150 they end at
    // 45, 90 and 150, so the release comes where the last move ended.
    for (float part : {0.3f, 0.6f, 1.0f}) {
      engine::Pointer::Process(finger, TouchPhase::Moved, engine::Lerp(from, to, part));
      Frame();
    }
    engine::Pointer::Process(finger, TouchPhase::Ended, to);
    Play(0.4);
  }
  // The drawer's button belongs to the building controls, so "Decorate" has to come first.
  void OpenDrawer() {
    Tap(Part("Decorate"));
    Tap(Part("Building/DrawerButton"));
  }

  SceneObject* screen = nullptr;
};

TEST_F(HouseScreenTest, BuildsByTouch) {
  OpenDrawer();
  ASSERT_TRUE(engine::FindFirst<screens::BurrowellHouseFurnitureCatalog>()->IsShowing());
  Vec2 card = PointOf(engine::FindObject("HouseCard(Clone)"));
  Drag(0, card, card + Vec2{0, 150});  // scrolls
  EXPECT_FALSE(drawer->CurrentHolder());
  Drag(1, card, card + Vec2{150, 0});  // only one finger builds
  EXPECT_FALSE(drawer->CurrentHolder());
  // Mostly sideways and with the first finger: this takes the item out of the catalog, which
  // closes to show the house.
  Drag(0, card, card + Vec2{150, 60});
  GridFurnitureHolder* bed = drawer->CurrentHolder();
  ASSERT_TRUE(bed);
  EXPECT_FALSE(engine::FindFirst<screens::BurrowellHouseFurnitureCatalog>()->IsShowing());
  // The editor can't be left by this button while an item waits to be confirmed.
  EXPECT_FALSE(Part("Building/Done")->Get<engine::Button>()->Interactable());
  GridCell before = bed->TemporalCell;
  // The touch has to begin on the item itself, so the point is worked out from the cell it hangs
  // at now.
  Vec2 body = engine::Camera::Main()->WorldToScreen(At(before)).XY();
  Drag(0, body, body - Vec2{60, 0});
  EXPECT_LT(bed->TemporalCell.x, before.x);
  // Looked up in the whole scene, because it isn't addressed as a part of the screen's own tree.
  Tap(engine::FindObject("Confirm"));
  EXPECT_TRUE(bed->IsBuilt);
  Tap(Part("Building/Done"));
  EXPECT_EQ(CurrentHouseState(), HouseState::Idle);
  // Outside of the editor the grid takes no touch.
  engine::Pointer::Tap(engine::Camera::Main()->WorldToScreen(At(bed->TemporalCell)).XY());
  EXPECT_FALSE(drawer->CurrentHolder());
}

class HouseFitTest : public HouseScreenTest, public testing::WithParamInterface<Look> {};

TEST_P(HouseFitTest, NothingIsCutOff) {
  // The fixture has already opened the screen at 540 x 960, so size and language change under a
  // living screen, which gets a moment to lay itself out again.
  engine::Screen::SetSize(GetParam().width, GetParam().height);
  framework::Localization::Instance()->SelectLanguage(GetParam().language);
  Play(0.2);
  auto check = [&] {
    for (auto* label : screen->GetAllInChildren<engine::Label>()) {
      EXPECT_FALSE(label->Layout().Overflows())
          << label->Owner()->Parent()->Name() << ": " << label->Text();
    }
  };
  // Checked before and after the drawer opens, since the catalog brings labels of its own.
  check();
  OpenDrawer();
  check();
  engine::Rect all{0, 0, static_cast<float>(GetParam().width),
                   static_cast<float>(GetParam().height)};
  // What counts is the centre, the point a tap would hit; an edge may reach beyond the screen.
  for (const char* name : {"Done", "Clear", "Layer", "DrawerButton"}) {
    EXPECT_TRUE(all.Contains(PointOf(Part(std::string("Building/") + name)))) << name;
  }
}

// Three languages share the base size; the others add a tall screen and a wide 3:4 one.
INSTANTIATE_TEST_SUITE_P(Looks, HouseFitTest,
                         testing::Values(Look{540, 960, "en"}, Look{540, 960, "es"},
                                         Look{540, 960, "de"}, Look{1080, 2400, "ja"},
                                         Look{1536, 2048, "de"}),
                         screens::LookName);

// With the home screen and all pop-ups around it.
class HouseAtHomeTest : public screens::ScreenGame {
 protected:
  HouseAtHomeTest() {
    auto* zone = engine::Assets::Load<inn::ZoneData>("inn/Zones/03 Burrowell House Zone");
    zone->SetUnlocked();
    inn::HotelController::Instance()->SelectZone(zone);
    Play(1);
    // An open pop-up would take the first press of the back key, so the tests must begin without
    // one.
    navigation->CloseAll();  // the news that the house is open
    Play(1);
  }
  void PressBack() {
    Back();
    // Gives whatever was closed the time to disappear before it is checked.
    Play(1);
  }
};

TEST_F(HouseAtHomeTest, TheBackKeyClosesOneThingAtATime) {
  Tap("Decorate");
  Play(0.5);
  Tap("DrawerButton");
  Play(0.5);
  auto* catalog = engine::FindFirst<screens::BurrowellHouseFurnitureCatalog>();
  // Clearing asks first, which puts a pop-up over the open catalog: two things for the back key to
  // close, the topmost first.
  Tap("Clear");
  Play(1);
  ASSERT_TRUE(navigation->IsAnyPopupOpen());
  PressBack();
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_TRUE(catalog->IsShowing());
  PressBack();
  EXPECT_FALSE(catalog->IsShowing());
  // It doesn't ask to leave the game.
  PressBack();
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  // The third press finds nothing left to close and doesn't end the editing either.
  EXPECT_EQ(CurrentHouseState(), HouseState::Editing);
}

TEST_F(HouseAtHomeTest, APhotoLeadsBackToTheHouse) {
  Tap("TakePhoto");
  Play(1);
  ASSERT_TRUE(engine::FindObject("PhotoScreen(Clone)"));
  // The home controls are hidden while the photo screen is open.
  EXPECT_FALSE(hud->Find("Safe")->IsActive());
  EXPECT_EQ(CurrentHouseState(), HouseState::Photo);
  PressBack();
  EXPECT_FALSE(engine::FindObject("PhotoScreen(Clone)"));
  EXPECT_EQ(CurrentHouseState(), HouseState::Idle);
  EXPECT_TRUE(engine::FindObject("Decorate")->IsActive());
  // Being visible again isn't enough: the controls must also take touches, and the back key must
  // be allowed again.
  EXPECT_TRUE(hud->Find("Safe")->Get<engine::CanvasGroup>()->interactable);
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
}

}  // namespace
}  // namespace house_activities
