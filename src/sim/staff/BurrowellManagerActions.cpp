/*
 * Keeps the manager's figure walking between random spots of the lobby while the skill runs.
 * Activation waits for the look, hands it to the navigation and sets off; from then on each
 * arrival starts the next walk. Cooling down or disabling breaks that chain.
 */
#include "sim/staff/BurrowellManagerActions.h"

#include "inn/HotelController.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "sim/staff/WorkerManagerHolder.h"
#include "sim/visuals/HamsterController.h"

namespace sim {

ENGINE_TYPE(BurrowellManagerActions) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_holder, _navigation);
  ENGINE_METHODS(OnManagerEnabled, OnSkillActivated, OnCoolDownStarted, OnManagerDisabled);
}

void BurrowellManagerActions::OnCreate() {
  // Added once here; adding it at each activation would start several walks per arrival.
  _navigation->TargetPointReached.Add(this, &BurrowellManagerActions::PointReached);
}

void BurrowellManagerActions::OnSkillActivated() {
  StopAllRoutines();
  StartRoutine(WaitToRun());
}

void BurrowellManagerActions::OnCoolDownStarted() {
  // Both stops are needed: the routine may still be waiting to set off, or the figure may already
  // be walking.
  StopAllRoutines();
  _navigation->StopMovement();
}

void BurrowellManagerActions::OnManagerDisabled() {
  OnCoolDownStarted();
}

engine::Routine BurrowellManagerActions::WaitToRun() {
  while (!_holder->Animator()) co_await engine::NextFrame();
  co_await engine::Seconds(0.1);
  engine::SceneObject* look = _holder->VisualContainer()->CurrentVisuals();
  if (!look) co_return;
  _navigation->Initialize(look->Get<HamsterController>());
  co_await engine::Seconds(0.1);
  Roam();
}

void BurrowellManagerActions::PointReached(NavigationControllerBase*) {
  Roam();
}

void BurrowellManagerActions::Roam() {
  // Without a lobby no walk starts, so no arrival follows and the roaming ends.
  if (auto* lobby = inn::HotelController::Instance()->LobbyArea<Area>()) {
    _navigation->MoveToPoint(lobby, true, lobby->GetDispersedPosition());
  }
}

}  // namespace sim
