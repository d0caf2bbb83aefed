/*
 * Turns a navigator's arrival into the end of a guest's stay: its `GuestHolder` goes to the hotel
 * controller, and a navigator without one is ignored.
 */
#include "sim/navigation/ExitPointArrival.h"

#include "inn/HotelController.h"
#include "sim/navigation/NavigationControllerBase.h"
#include "sim/visuals/GuestHolder.h"

namespace sim {

ENGINE_TYPE(ExitPointArrival) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OnNavigatorArrived);
}

void ExitPointArrival::OnNavigatorArrived(NavigationControllerBase* navigator) {
  if (auto* guest = navigator->Get<GuestHolder>()) {
    inn::HotelController::Instance()->OnGuestLeft(guest);
  }
}

}  // namespace sim
