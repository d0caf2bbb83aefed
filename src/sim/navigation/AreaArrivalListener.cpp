/*
 * Reports navigators who enter the target area from one given neighbour, and passes guests bound
 * for an available zone on to its service.
 */
#include "sim/navigation/AreaArrivalListener.h"

#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/ZoneController.h"
#include "sim/navigation/NavigationControllerBase.h"

namespace sim {

ENGINE_TYPE(AreaArrivalListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Arrived, ArrivedToTargetZone, _zone, _comesFrom, _targetArea);
}

void AreaArrivalListener::OnStart() {
  if (_targetArea) _targetArea->AreaVisited.Add(this, &AreaArrivalListener::OnAreaVisited);
}

void AreaArrivalListener::OnAreaVisited(NavigationControllerBase* navigator) {
  // With no _comesFrom set, only a navigator without a previous area passes.
  if (navigator->PreviousArea() != _comesFrom.Get()) return;
  if (_zone && _zone->IsAvailable()) {
    auto* guest = navigator->Get<NormalGuestHolder>();
    if (guest && guest->TargetZone() == _zone.Get()) {
      _zone->AddGuestToZoneService(guest);
      ArrivedToTargetZone.Invoke(navigator);
    }
  }
  // Sent for everyone who came this way, after any handover to the zone.
  Arrived.Invoke(navigator);
}

}  // namespace sim
