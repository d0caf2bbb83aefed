#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace engine {
class SpriteRenderer;
}

namespace sim {

class Area;
class HamsterAnimator;
class WorkerManagerHolder;

// The bellboy brings baggage from the door to the rooms, as long as he is employed. Bind the
// handlers to his figure's events.
class BellboyManagerActions : public engine::Component {
 public:
  void OnManagerEnabled();
  void OnManagerDisabled();

 private:
  ENGINE_DESCRIBED(BellboyManagerActions);
  engine::Routine PickUpBaggage();
  engine::Routine MoveToPosition(float x);
  engine::Routine GiveBaggage();
  engine::Routine ReturnToDoor();
  static bool HasGuests();  // in the rooms
  // The next room with guests, or none.
  engine::SceneObject* ChooseRoom();
  void ShowCart(engine::Sprite* sprite);
  void OpenDoor(float seconds);
  HamsterAnimator* Animator() const;

  engine::Ref<WorkerManagerHolder> _holder;
  engine::Ref<Area> _doorArea;
  engine::Ref<engine::SceneObject> _doorPosition;
  engine::Ref<engine::SpriteRenderer> _car;
  engine::Ref<engine::Sprite> _carEmpty, _carFull;
  float _speed = 5;
  engine::Ref<engine::SceneObject> _lastSelectedQueue;
};

}  // namespace sim
