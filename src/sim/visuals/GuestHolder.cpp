/*
 * Carries a character through one visit. InitializeAs stores it and requests its look,
 * OnVisualsLoaded keeps the look's HamsterController, and sorting, direction and jumps are
 * forwarded to that. OnDisable undoes the visit.
 */
#include "sim/visuals/GuestHolder.h"

#include "toolkit/core/RecycledObject.h"

namespace sim {

ENGINE_TYPE(GuestHolder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_visualContainer, _navigator, _defaultMovementSpeed);
}

void GuestHolder::OnEnable() {
  // Tied to the enabled period, since a pooled object comes through here on each reuse.
  _visualContainer->VisualsLoaded.Add(WhileEnabled(this), &GuestHolder::OnVisualsLoaded);
  _navigator->Initialize(this);
}

void GuestHolder::OnDisable() {
  _visualContainer->UnloadVisuals();
  _currentGuest = nullptr;
  _navigator->SetCurrentArea(nullptr);
  // Last, so that the object goes back with its look and area already cleared.
  if (auto* recycled = Get<toolkit::RecycledObject>()) recycled->Recycle();
}

void GuestHolder::InitializeAs(inn::CharacterData* character, const std::string& visualsName) {
  _guest = character;
  _navigator->SetMovementSpeed(_defaultMovementSpeed);
  _visualContainer->LoadVisuals(*character, visualsName);
}

void GuestHolder::OnVisualsLoaded() {
  _currentGuest = _visualContainer->CurrentVisuals()->Get<HamsterController>();
}

void GuestHolder::SetSorting(int layer, int order) {
  // Before the look is loaded the call is dropped, not kept for later.
  if (_currentGuest) _currentGuest->SetSorting(layer, order);
}
void GuestHolder::SetDirection(int direction) {
  if (_currentGuest) _currentGuest->SetDirection(direction);
}
void GuestHolder::JumpVisualToPivot(Jump jump) {
  if (_currentGuest) _currentGuest->JumpVisualToPivot(std::move(jump));
}

}  // namespace sim
