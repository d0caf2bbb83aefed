/*
 * Sets up the house with a camera and gives tests short ways to furnish it. Open() builds the
 * scene, unlocks the zone and looks up the objects that the other helpers work through. Take()
 * brings a new item to a cell by way of screen coordinates, as a finger would, and Build() also
 * confirms it. Edit() switches the editor by publishing the state change. After a restart the
 * pointers are good again once Open() has run.
 */
#pragma once

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "engine/world/Camera.h"
#include "house_activities/HouseGuestController.h"
#include "house_activities/grid/GridBuildBridge.h"
#include "house_activities/interactions/GridItemInteractionController.h"
#include "inn/HotelController.h"

namespace house_activities {

// The game's own house, open, seen by a camera.
class HouseGame : public engine::TestGame {
 protected:
  HouseGame() { Open(); }

  void Open() {
    engine::Screen::SetSize(540, 960);
    engine::Instantiate(engine::Assets::Load<engine::SceneObject>("inn/Inn"));
    auto* camera = (new engine::SceneObject("Camera"))->Add<engine::Camera>();
    camera->Owner()->SetPosition({-24, 7.4f, -10});
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(12.4f);
    zone = engine::Assets::Load<inn::ZoneData>("inn/Zones/03 Burrowell House Zone");
    zone->SetUnlocked();
    drawer = engine::FindFirst<GridShapeDrawer>();
    builder = drawer->Builder();
    // Time has to pass before the pet is looked up, while the drawer and its builder are there at
    // once.
    Play(0.2);
    pet = engine::FindFirst<HouseGuestController>();
  }
  void Reopen() {
    // An orderly end, unlike Kill(). Holders from before must not be used afterwards.
    run->Quit();
    StartAgain();
    Open();
  }
  void Edit(bool editing = true) {
    toolkit::EventBus::Instance().PublishEvent(
        nullptr,
        GridEvents::HouseStateChanged{.State = editing ? HouseState::Editing : HouseState::Idle});
  }

  static GridSkinData* Skin(const std::string& name) {
    return engine::Assets::Load<GridSkinData>("inn/house/Furniture/" + name);
  }
  static engine::Vec3 At(GridCell cell) { return GridSystem::GetCellCenterWorld(cell); }
  // Puts a new item into the hand, with its lower left corner on the cell.
  GridFurnitureHolder* Take(const std::string& name, GridCell cell) {
    GridSkinData* skin = Skin(name);
    // An item hangs from the finger by its lower middle, so the finger goes where that point would
    // be. For one two cells wide at column 3, that is the border between columns 3 and 4, half a
    // cell below the origin's lower edge.
    engine::Vec3 finger = GridSystem::CellToWorld(cell) + skin->FurnitureDisplacement() -
                          engine::Vec3(0, 0.5f * GridSystem::CellSize().y);
    drawer->SpawnNewItem(skin, engine::Camera::Main()->WorldToScreen(finger).XY());
    // Ends the drag without confirming, so the item is still in hand when it is returned.
    drawer->PLaceFurniture();
    return drawer->CurrentHolder();
  }
  GridFurnitureHolder* Build(const std::string& name, GridCell cell) {
    GridFurnitureHolder* item = Take(name, cell);
    // Not an ASSERT, which can't be used in a function that returns a value.
    EXPECT_TRUE(drawer->ConfirmBuildFurniture()) << name << " at " << cell.x << ", " << cell.y;
    return item;
  }
  std::vector<GridFurnitureHolder*> Items() const {
    std::vector<GridFurnitureHolder*> items;
    for (auto layer :
         {GridShapeBuilder::LayerSelection::Front, GridShapeBuilder::LayerSelection::Back}) {
      for (GridFurnitureHolder* item : builder->GetLayerItems(layer)) items.push_back(item);
    }
    return items;
  }

  inn::ZoneData* zone = nullptr;
  GridShapeDrawer* drawer = nullptr;
  GridShapeBuilder* builder = nullptr;
  HouseGuestController* pet = nullptr;
};

}  // namespace house_activities
