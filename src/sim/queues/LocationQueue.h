#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "sim/navigation/TargetPoint.h"
#include "sim/queues/IQueue.h"
#include "sim/queues/QueueTurn.h"

namespace sim {

class Area;

// A row of places. Whoever stands at the first one takes its turn; then everybody moves up.
class LocationQueue : public engine::Component, public IQueue {
 public:
  // With the number of occupants, whenever a place is taken or the head has left.
  engine::BoundEvent<int> QueueChanged;

  // Sends the navigator to the first free place. False when there is none or its object is
  // inactive. Doesn't ask whether the queue is open.
  bool AddToQueue(NavigationControllerBase* navigator);

  // None while the first place is free.
  NavigationControllerBase* GetFirstSpot() const;
  Area* GetFirstSpotTargetArea() const;
  // -1 when all are taken.
  int GetEmptySpot() const;

  bool IsAvailable() const override { return _isAvailable; }
  void SetIsAvailable(bool available) override { _isAvailable = available; }
  int GetAvailableCapacity() const override;
  int GetCurrentUsedCount() const override { return _queueSize; }
  int GetMaxCapacity() const override;
  bool HasCapacity() const override { return _isAvailable && GetEmptySpot() >= 0; }
  LocationQueue* GetLocationQueue() override { return this; }
  LocationQueue* GetRandomLocationQueue() override { return this; }
  engine::SceneObject* GetSceneNode() const override { return Owner(); }
  std::vector<LocationQueue*> GetQueues() override { return {this}; }

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(LocationQueue);
  // How far the head's turn is; kept so that a queue that was switched off goes on where it was.
  enum class Turn { Arriving, Started, Completed };

  engine::Routine ServeCoroutine();
  engine::Routine ResumeCoroutine();
  bool IsHeadActive() const;
  bool HasHeadArrived() const;
  NavigationControllerBase* Head() const { return _queueSpots.front(); }
  void SendTo(NavigationControllerBase* navigator, size_t spot);
  void ReleaseHead();

  bool _isAvailable = true;
  float _turnDuration = 1;
  float _refreshRate = 0.1f;
  float _approximationTolerance = 1;
  engine::Ref<QueueTurnStartedAction> _turnStartedAction;
  engine::Ref<QueueTurnValidator> _turnValidator;
  engine::Ref<QueueTurnCompletedAction> _turnCompletedAction;
  engine::Ref<QueueActionCompletedValidator> _actionCompletedValidator;
  std::vector<TargetPoint> _queuePoints;

  // Who has which point. One that was destroyed keeps its place until its turn is over.
  std::vector<engine::Ref<NavigationControllerBase>> _queueSpots;
  int _queueSize = 0;
  Turn _turn = Turn::Arriving;
  engine::RoutineHandle _turnRoutine;
};

}  // namespace sim
