#pragma once

#include <vector>

#include "house_activities/interactions/ItemInteractionActions.h"
#include "sim/navigation/Area.h"

namespace sim {
class ZoneController;
}

namespace house_activities {

class GridFurnitureHolder;

// Lets the house's hamster use an item: joins the item's areas to the floor below it, and runs its
// actions. Lies on the template that the item names.
class GridItemInteractionController : public engine::Component {
 public:
  static constexpr const char* ZoneName = "03 Burrowell House Zone";

  // Again whenever the item got another look.
  void Initialize(GridFurnitureHolder* holder);
  // Again whenever the item has moved.
  void ConnectAreas();
  void DisconnectAreas();
  // None in a scene without the house.
  sim::ZoneController* LoadZone();

  void Interact(HouseGuestController* guest);
  void StopInteraction();
  // As if it had never begun; the hamster stays where it is.
  void Abandon();
  InteractionStatus Status() const {
    return _actions ? _actions->Status() : InteractionStatus::Idle;
  }
  // Whoever uses the item or is on the way to or from it has nothing more to do with it. One that
  // is on it falls down.
  void LetGuestGo();

  // Where it is used.
  sim::Area* UseArea() const { return _areas.front(); }
  const std::vector<engine::Ref<sim::Area>>& Areas() const { return _areas; }
  GridFurnitureHolder* Holder() const { return _holder; }
  sim::Area* ConnectedHouseArea() const { return _connectedHouseArea; }

 private:
  ENGINE_DESCRIBED(GridItemInteractionController);

  std::vector<engine::Ref<sim::Area>> _areas;
  engine::Ref<ItemInteractionActions> _actions;
  engine::Ref<GridFurnitureHolder> _holder;
  engine::Ref<HouseGuestController> _guest;  // who used it last
  engine::Ref<sim::Area> _connectedHouseArea;
  engine::Ref<engine::SceneObject> _highestArea;
  engine::Ref<sim::ZoneController> _zone;
};

}  // namespace house_activities
