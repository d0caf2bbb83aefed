#pragma once

#include "engine/core/Component.h"

namespace sim {
class NavigationControllerBase;
}

namespace house_activities {

class GridItemInteractionController;
class GridWheelRotator;
class HouseGuestController;

enum class InteractionStatus { Idle, Reaching, Interacting, Leaving };

// What a hamster does with an item: it walks there, uses it and walks back to the floor.
class ItemInteractionActions : public engine::Component {
 public:
  virtual void Initialize(GridItemInteractionController* controller) { _controller = controller; }
  void StartInteraction(HouseGuestController* guest);
  // The hamster leaves the item, or doesn't go there any more.
  void FinishInteraction();
  // As if there had been nothing; the hamster gets no word of it.
  void Abandon();

  InteractionStatus Status() const { return _interactionStatus; }
  void ChangeStatus(InteractionStatus status) { _interactionStatus = status; }

 protected:
  virtual void OnReachStarted() = 0;
  virtual void OnInteractionStarted() = 0;
  virtual void OnInteractionFinished(InteractionStatus previous) = 0;

  engine::Ref<HouseGuestController> _guest;
  engine::Ref<GridItemInteractionController> _controller;

 private:
  ENGINE_DESCRIBED(ItemInteractionActions);
  void OnInteractionAreaReached(sim::NavigationControllerBase* navigation);
  void OnHouseAreaReached(sim::NavigationControllerBase* navigation);
  void WalkToHouse();
  bool IsGuestAtItem() const;

  InteractionStatus _interactionStatus = InteractionStatus::Idle;
  engine::Listening _ofWalk;
};

class GridBedInteractionActions : public ItemInteractionActions {
 protected:
  void OnReachStarted() override;
  void OnInteractionStarted() override;
  void OnInteractionFinished(InteractionStatus previous) override;
};

class GridWheelInteractionActions : public ItemInteractionActions {
 public:
  void Initialize(GridItemInteractionController* controller) override;

 protected:
  void OnReachStarted() override;
  void OnInteractionStarted() override;
  void OnInteractionFinished(InteractionStatus previous) override;

 private:
  ENGINE_DESCRIBED(GridWheelInteractionActions);
  void OnAreaChanged(sim::NavigationControllerBase* navigation);

  engine::Ref<GridWheelRotator> _rotator;
  engine::Listening _ofRun;
};

}  // namespace house_activities
