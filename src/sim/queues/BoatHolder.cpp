/*
 * Stands between a pooled boat and the seats in its loaded look: passenger calls go on to the
 * `BoatController` that `OnVisualsLoaded` found. Without one there is no free seat, and the boat
 * counts as empty. `Leave` sails off, and the end of that trip drops the look before the object
 * returns to the pool.
 */
#include "sim/queues/BoatHolder.h"

#include "engine/motion/Tween.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/GameSound.h"
#include "sim/navigation/BoatNavigatorController.h"
#include "sim/queues/BoatController.h"
#include "sim/visuals/VisualContainer.h"
#include "toolkit/core/RecycledObject.h"

namespace sim {

ENGINE_TYPE(BoatHolder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_navigator, _visualContainer, _duration, _leaveCurve);
}

void BoatHolder::OnCreate() {
  _visualContainer->VisualsLoaded.Add(this, &BoatHolder::OnVisualsLoaded);
}

void BoatHolder::OnDisable() {
  // A disabled boat no longer holds an area.
  if (_navigator) _navigator->SetCurrentArea(nullptr);
}

void BoatHolder::OnVisualsLoaded() {
  _currentBoatController = _visualContainer->CurrentVisuals()->Get<BoatController>();
}

void BoatHolder::Initialize(inn::FurnitureData* boat) {
  // Null loads nothing, so a boat that has been through `OnLeft` stays without seats.
  if (boat) _visualContainer->LoadVisuals(*boat);
}

bool BoatHolder::HasFreeSeat() const {
  return _currentBoatController && _currentBoatController->HasFreeSeat();
}

void BoatHolder::AddPassenger(GuestHolder* guest) {
  if (_currentBoatController) _currentBoatController->AddPassenger(guest);
}

void BoatHolder::DisembarkPassenger(DockController* dock) {
  if (_currentBoatController) _currentBoatController->DisembarkPassenger(dock);
}

bool BoatHolder::IsDisembarkCompleted() const {
  return _currentBoatController && _currentBoatController->IsDisembarkCompleted();
}

bool BoatHolder::IsEmpty() const {
  return !_currentBoatController || _currentBoatController->IsEmpty();
}

void BoatHolder::Leave(float x, float y) {
  inn::PlaySfx("Guest_Arriving_SFX");
  engine::Tween::Move(Owner(), {x, y, 0}, _duration)
      .SetEase(_leaveCurve)
      .OnComplete(this, &BoatHolder::OnLeft);
}

void BoatHolder::OnLeft() {
  _visualContainer->UnloadVisuals();
  // Cleared so that the next trip has no seats until its own look is loaded.
  _currentBoatController = nullptr;
  if (auto* recycled = Get<toolkit::RecycledObject>()) recycled->Recycle();
}

}  // namespace sim
