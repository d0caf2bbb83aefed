#pragma once

#include "engine/core/Layers.h"
#include "inn/messages/GameplayMessages.h"
#include "screens/tutorial/BWTutorialStep.h"

namespace engine {
class Button;
class ColliderRaycaster;
}  // namespace engine
namespace sim {
class Drop;
class HamsterNavigationController;
class NavigationControllerBase;
}  // namespace sim

// Steps that wait for the living inn and its guests.
namespace screens {

// The bell at the reception: of a guest of the lesson's own, or of whoever comes next.
class TSClickReceptionBalloon final : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override;
  void ExecuteAction() override;

 private:
  ENGINE_DESCRIBED(TSClickReceptionBalloon);
  void OnReached(sim::NavigationControllerBase* navigator);
  engine::Routine AwaitBalloon();
  void OnClick() { Done(); }

  SceneTarget _balloon;
  engine::Ref<sim::NormalGuestHolder> _hamster;
  engine::Ref<inn::NormalGuestData> _guest;
};

// The order of a guest in its room.
class TSClickRoomServiceBalloon final : public BWTutorialStep {
 public:
  enum class ServiceHighlight { None, Balloon, Guest, Both };

  bool PreConditionCompleted() override;
  void ExecuteAction() override;
  bool CanAct() const override;

 protected:
  void StopActing() override;

 private:
  ENGINE_DESCRIBED(TSClickRoomServiceBalloon);
  void OnServiceRequested(toolkit::IEventPublisher*, const inn::ServiceRequestCreated& message);
  void OnClick() { Done(); }

  ServiceHighlight _highlightType = ServiceHighlight::Balloon;
  bool _tappyHandBalloon = true;
  engine::Ref<engine::Button> _balloonButton;
  inn::PendingService _pendingService;
};

// Guests called with the megaphone.
class TSInviteGuests final : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override { return true; }
  void ExecuteAction() override;

 protected:
  void StopActing() override { StopAllRoutines(); }

 private:
  ENGINE_DESCRIBED(TSInviteGuests);
  void OnInvited(const std::string&, double count);
  engine::Routine WatchForFullInn();

  int _requiredGuests = 1;
  SceneTarget _promoteButton;
  bool _highlightButton = true;
  bool _tappyHandButton = true;
};

// Coins or dirt on the floor: one heap, or all of a kind.
class TSPickUpDrop final : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override;
  void ExecuteAction() override;

 protected:
  void StopActing() override;

 private:
  ENGINE_DESCRIBED(TSPickUpDrop);
  void OnDropped(const std::string& type);
  void OnCollected(const std::string& type);
  void PointAtOne();
  void SetTouchedLayers(engine::LayerMask layers) const;

  bool _collectAll = false;
  std::vector<std::string> _dropType;
  bool _tappyHandDrops = true;
  std::vector<engine::Ref<sim::Drop>> _drops;
  SceneTarget _raycaster{"Main Camera"};
  engine::LayerMask _actionLayerMask, _exitLayerMask;
  std::string _selectedType;
};

// Orders taken in all the player's time.
class TSWaitOrders final : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override { return true; }
  void ExecuteAction() override;

 private:
  ENGINE_DESCRIBED(TSWaitOrders);
  void OnOrders(const std::string&, double count);
  int _requiredAmount = 10;
};

// A little scene that plays by itself and gives a signal.
class TSWaitTimelineSignal final : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override;
  void ExecuteAction() override;
  void OnSignalReceived();

 private:
  ENGINE_DESCRIBED(TSWaitTimelineSignal);
  engine::Ref<TutorialStepExecuteAction> _action;
  engine::Ref<engine::SceneObject> _timeline;
  bool _disableTimelineOnSignal = false;
};

// The manager walks to the rooms, happy.
class ExecuteActionMoveNavigator final : public TutorialStepExecuteAction {
 public:
  void ExecuteAction() override;

 private:
  ENGINE_DESCRIBED(ExecuteActionMoveNavigator);
  engine::Ref<sim::HamsterNavigationController> _managerNavigation;
  engine::Ref<engine::SceneObject> _targetPoint;
};

}  // namespace screens
