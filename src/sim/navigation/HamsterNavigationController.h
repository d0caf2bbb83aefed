#pragma once

#include "sim/navigation/INavigatorAgent.h"
#include "sim/navigation/NavigationControllerBase.h"

namespace sim {

// Walks along the floor, jumps between heights and goes through doors.
class HamsterNavigationController : public NavigationControllerBase {
 public:
  // Whoever is moved; its object is usually this one's.
  void Initialize(INavigatorAgent* agent);

  // Sets the current area, and the drawing order that it asks for.
  void UpdateCurrentArea(Area* area);
  // Places the object there at once; the drawn hamster follows in a jump.
  void JumpToPosition(engine::Vec2 position, INavigatorAgent::Jump jump = nullptr);

 protected:
  engine::Routine OnTargetPointDequeued(TargetPoint point) override;
  void OnStopped() override;

 private:
  ENGINE_DESCRIBED(HamsterNavigationController);
  engine::Routine WaitForVisuals();
  engine::Routine WaitForJump();
  engine::Routine WalkAlong(engine::Vec2 position);
  engine::Routine WalkThroughDoor(engine::Ref<Area> door, engine::Vec2 position);
  engine::Routine LeaveDoor(engine::Ref<Area> door);
  engine::Routine JumpInto(engine::Ref<Area> area);
  bool HasVisuals() const { return _navigatorAgent && _navigatorAgent->VisualContainer(); }
  bool IsDoorNext() const;
  bool EntersDoor(const Area* area) const;
  // One frame's way; gives what is left.
  float Step(float targetX);
  bool HasLeftFloor(int direction) const;
  void ApplySorting(const Area* area);

  float _minDistanceToJump = 0.1f;
  float _waitBeforeJump = 0.3f;
  float _waitAfterJump = 0.3f;
  engine::Ref<INavigatorAgent> _navigatorAgent;
  engine::Ref<Area> _fromDoor;
  bool _isHidden = false;  // behind the door
};

}  // namespace sim
