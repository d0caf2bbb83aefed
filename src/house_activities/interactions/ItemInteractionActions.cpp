/*
 * Takes a guest through one use of an item: from Idle to Reaching, then Interacting, Leaving and
 * back to Idle. The base class does the walking and changes the status, while the bed and the
 * wheel fill in what happens at each step through three hooks. Arrivals come in through one
 * listening, _ofWalk, which is ended before the next walk is listened to, so an arrival is taken
 * for the walk it belongs to. The wheel keeps a second listening for changes of area during the
 * run.
 */
#include "house_activities/interactions/ItemInteractionActions.h"

#include "engine/platform/Log.h"
#include "house_activities/HouseGuestController.h"
#include "house_activities/grid/GridFurnitureHolder.h"
#include "house_activities/interactions/GridItemInteractionController.h"
#include "house_activities/interactions/GridWheelRotator.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "sim/visuals/HamsterController.h"

namespace house_activities {

using sim::NavigationControllerBase;

ENGINE_TYPE(ItemInteractionActions) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(GridBedInteractionActions) {
  type.Base<ItemInteractionActions>();
}
ENGINE_TYPE(GridWheelInteractionActions) {
  type.Base<ItemInteractionActions>();
  ENGINE_FIELDS(_rotator);
}

namespace {

constexpr float kAtItem = 0.5f;  // as near counts as being there

}  // namespace

void ItemInteractionActions::StartInteraction(HouseGuestController* guest) {
  // The hook runs before _guest is set, so an override can't count on finding the new guest there.
  OnReachStarted();
  _guest = guest;
  // One who is on the way would come here only afterwards.
  if (guest->Navigation()->IsMoving()) guest->Navigation()->StopMovement();
  ChangeStatus(InteractionStatus::Reaching);
  // Before the walk: the hamster may be there at once.
  guest->Navigation()->TargetPointReached.Add(While(_ofWalk, this),
                                              &ItemInteractionActions::OnInteractionAreaReached);
  guest->Navigation()->MoveToPoint(_controller->UseArea());
}

void ItemInteractionActions::OnInteractionAreaReached(NavigationControllerBase*) {
  // The same event later reports the arrival at the house, so this handler has to be gone by then.
  _ofWalk.End();
  ChangeStatus(InteractionStatus::Interacting);
  OnInteractionStarted();
}

// Either test is enough: a guest in another area still counts when it is 0.3 to the right of the
// centre and 0.3 above it, as that is about 0.42 away.
bool ItemInteractionActions::IsGuestAtItem() const {
  const sim::Area* area = _controller->UseArea();
  return _guest->Navigation()->CurrentArea() == area ||
         engine::Distance(_guest->Owner()->Position().XY(), area->Center()->Position().XY()) <=
             kAtItem;
}

void ItemInteractionActions::WalkToHouse() {
  _guest->Navigation()->MoveToPoint(_controller->ConnectedHouseArea(), true,
                                    _guest->Owner()->Position().XY());
}

void ItemInteractionActions::FinishInteraction() {
  // Kept because the status is overwritten below, while both the choice of branch and the hook
  // depend on the old one.
  InteractionStatus previous = _interactionStatus;
  // Ended before anything else, so that a guest called back on its way can't start the interaction
  // after all.
  _ofWalk.End();
  ChangeStatus(InteractionStatus::Idle);
  // Only a guest that was using the item leaves happily and passes through Leaving. Otherwise the
  // status stays Idle, and the guest is just stopped and sent to the house area if it already
  // stands at the item.
  if (_guest && previous == InteractionStatus::Interacting) {
    ChangeStatus(InteractionStatus::Leaving);
    _guest->Controller()->Animator()->TransitionToHappy();
    _guest->Navigation()->TargetPointReached.Add(While(_ofWalk, this),
                                                 &ItemInteractionActions::OnHouseAreaReached);
    WalkToHouse();
  } else if (_guest) {
    // What is left of the way would come first.
    _guest->Navigation()->StopMovement();
    if (IsGuestAtItem()) WalkToHouse();
  }
  OnInteractionFinished(previous);
}

void ItemInteractionActions::OnHouseAreaReached(NavigationControllerBase*) {
  _ofWalk.End();
  ChangeStatus(InteractionStatus::Idle);
}

void ItemInteractionActions::Abandon() {
  InteractionStatus previous = _interactionStatus;
  _ofWalk.End();
  ChangeStatus(InteractionStatus::Idle);
  // The hook is called only if something was going on, whereas FinishInteraction calls it in any
  // case.
  if (previous != InteractionStatus::Idle) OnInteractionFinished(previous);
}

void GridBedInteractionActions::OnReachStarted() {
  engine::Log::Info("Go to sleep");
}

void GridBedInteractionActions::OnInteractionStarted() {
  engine::Log::Info("Start sleeping");
  // With its head on the pillow.
  _guest->Controller()->SetDirection(_controller->Holder()->IsFlipped() ? -1 : 1);
  _guest->Controller()->Animator()->TransitionToSleep();
}

void GridBedInteractionActions::OnInteractionFinished(InteractionStatus previous) {
  if (previous == InteractionStatus::Interacting) engine::Log::Info("Stop sleeping");
}

void GridWheelInteractionActions::Initialize(GridItemInteractionController* controller) {
  ItemInteractionActions::Initialize(controller);
  engine::SceneObject* visual = controller->Holder()->CurrentFurniture();
  // Without furniture the rotator gets no target here, and its Rotate does nothing as long as it
  // has none.
  if (!visual) return;
  // A stand stays where it is.
  engine::SceneObject* disc = visual->Find("Disc");
  // Furniture without a child named Disc turns as a whole.
  _rotator->Initialize(disc ? disc : visual);
}

void GridWheelInteractionActions::OnReachStarted() {
  engine::Log::Info("Go to Run");
}

void GridWheelInteractionActions::OnInteractionStarted() {
  engine::Log::Info("Start running");
  _guest->Controller()->Animator()->TransitionToRunning();
  _rotator->IncreaseCount();
  _rotator->SetDirection(_guest->Controller()->CurrentDirection());
  // Added only now, so the areas crossed on the way to the wheel don't count as leaving it.
  _guest->Navigation()->CurrentAreaChanged.Add(While(_ofRun, this),
                                               &GridWheelInteractionActions::OnAreaChanged);
}

void GridWheelInteractionActions::OnInteractionFinished(InteractionStatus previous) {
  if (previous == InteractionStatus::Interacting) {
    engine::Log::Info("Stop Running");
    _rotator->DecreaseCount();
  }
  // Ended whatever the previous status was, so no change of area is heard after the interaction.
  _ofRun.End();
}

void GridWheelInteractionActions::OnAreaChanged(NavigationControllerBase*) {
  // Ending the listening here lets one run react to one change of area at most.
  _ofRun.End();
  _rotator->DecreaseCount();
}

}  // namespace house_activities
