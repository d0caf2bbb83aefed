/*
 * Gives the visitors' behaviours their shared start, walking and way out. The holder calls
 * PreInitialize at each visit, which hooks up the taps and then hands over to the subclass's
 * Initialize. Walks go through SetOff, and _isWalking stays true until the navigator reports the
 * arrival.
 */
#include "sim/visitors/SpecialGuestActions.h"

#include <algorithm>

#include "inn/HotelController.h"

namespace sim {

using engine::NextFrame;
using engine::Routine;
using inn::HotelController;

ENGINE_TYPE(SpecialGuestActions) {
  type.Base<engine::Component>();
}

void SpecialGuestActions::PreInitialize(SpecialGuestHolder* holder) {
  _holder = holder;
  // A visit cut short in mid-walk leaves this true, and SetOff would then not attach its arrival
  // handler.
  _isWalking = false;
  holder->HitReceived().Add(WhileEnabled(this), &SpecialGuestActions::OnHitReceived);
  Initialize();
}

Routine SpecialGuestActions::SetOff(engine::Ref<Area> area, engine::Vec2 place) {
  while (!_holder->Animator()) co_await NextFrame();
  HamsterNavigationController* navigator = _holder->Navigation();
  navigator->StopMovement();
  // A walk still under way has the handler attached already; a second Add would register it twice.
  if (!_isWalking)
    navigator->TargetPointReached.Add(WhileEnabled(this), &SpecialGuestActions::OnPlaceReached);
  _isWalking = true;
  navigator->MoveToPoint(area, true, place);
}

Routine SpecialGuestActions::WalkTo(engine::Ref<Area> area, engine::Vec2 place) {
  co_await SetOff(area, place);
  while (_isWalking) co_await NextFrame();
}

void SpecialGuestActions::OnPlaceReached(NavigationControllerBase* navigator) {
  navigator->TargetPointReached.Remove(this, &SpecialGuestActions::OnPlaceReached);
  _isWalking = false;
}

Routine SpecialGuestActions::WalkAbout() {
  auto* hotel = HotelController::Instance();
  engine::Vec2 place = hotel->RoomsHallwayArea()->GetDispersedPosition();
  // Caps the drawn place at the limit's x: with the limit at 7, a draw of 9 becomes 7 and a draw
  // of 5 stays.
  place.x = std::min(place.x, hotel->RoomsHallwayLimit()->Position().x);
  co_await SetOff(hotel->RoomsHallwayArea(), place);
}

Routine SpecialGuestActions::WalkToRooms() {
  auto* hotel = HotelController::Instance();
  co_await WalkTo(hotel->RoomsHallwayArea(), hotel->RoomsPoint()->Position().XY());
}

void SpecialGuestActions::GoHome() {
  HotelController::Instance()->SendGuestToExit(_holder->Navigation());
}

}  // namespace sim
