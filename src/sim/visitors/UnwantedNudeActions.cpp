/*
 * Sends a visitor from one busy room to the next to upset the guests there, until it has been
 * tapped enough. Search picks a room at random through FindBusyRoom, walks in and lets Stalk deal
 * with the guests one after another. BusyGuests decides both which rooms are worth a visit and who
 * gets upset.
 */
#include "sim/visitors/UnwantedNudeActions.h"

#include "inn/messages/GameplayMessages.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/RoomController.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"
#include "sim/visitors/InnRooms.h"

namespace sim {

ENGINE_TYPE(UnwantedNudeActions) {
  type.Base<SpecialGuestActions>();
}

namespace {
constexpr float kFlight = 1.6f;  // times as fast
}

void UnwantedNudeActions::Initialize() {
  toolkit::EventBus::Instance().PublishEvent(this,
                                             inn::NewUnwantedComing{.Unwanted = Holder()->Guest()});
  StartRoutine(Search());
}

engine::Routine UnwantedNudeActions::Search() {
  // Health is looked at between rooms, not during a walk or a stalk. The time limit is left to the
  // holder.
  while (Holder()->CurrentHealth() > 0) {
    if (engine::Ref<RoomController> room = FindBusyRoom()) {
      co_await WalkTo(room->RoomFloor(), room->RoomFloor()->GetDispersedPosition());
      co_await Stalk(room);
    }
    // Gives up the frame even when no room is busy; otherwise the loop would spin without end.
    co_await engine::NextFrame();
  }
}

RoomController* UnwantedNudeActions::FindBusyRoom() const {
  std::vector<RoomController*> busy;
  for (RoomController* room : InnRooms()) {
    if (!BusyGuests(*room).empty()) busy.push_back(room);
  }
  if (busy.empty()) return nullptr;
  return busy[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(busy.size())))];
}

std::vector<NormalGuestHolder*> UnwantedNudeActions::BusyGuests(const RoomController& room) {
  std::vector<NormalGuestHolder*> busy;
  for (LocationQueue* queue : room.RoomQueue()->GetQueues()) {
    // Looks at the first spot of each queue alone; an occupant without a NormalGuestHolder or with
    // the status None doesn't count.
    auto* occupant = queue->GetFirstSpot();
    auto* guest = occupant ? occupant->Get<NormalGuestHolder>() : nullptr;
    if (guest && guest->ServiceStatus() != NormalGuestHolder::Status::None) busy.push_back(guest);
  }
  return busy;
}

engine::Routine UnwantedNudeActions::Stalk(engine::Ref<RoomController> room) {
  std::vector<engine::Ref<NormalGuestHolder>> victims;
  // Listed anew on arrival, as guests may have come or gone during the walk. If none is left, the
  // visitor just cheers.
  for (NormalGuestHolder* guest : BusyGuests(*room)) victims.push_back(guest);
  if (!victims.empty()) Holder()->Animator()->TransitionToRunning();
  for (const engine::Ref<NormalGuestHolder>& guest : victims) {
    Holder()->SetDirection(guest->Owner()->Position().x > Place().x ? 1 : -1);
    co_await engine::Seconds(0.4);
    // The guest may have gone or been disabled during the pause; the others still get their turn.
    if (!guest || !guest->IsActiveAndEnabled()) continue;
    guest->SetUpset();
    // Speeds up the guest from its own pace: 2.5 becomes 4.
    guest->Navigation()->SetMovementSpeed(guest->Navigation()->MovementSpeed() * kFlight);
  }
  Holder()->Animator()->TransitionToHappy();
}

}  // namespace sim
