/*
 * Sends a visitor to the first free room in a fixed order and keeps that room's queue closed until
 * the visitor has arrived and settled. Initialize starts TakeRoom, which waits for the look to
 * load, then for a room, then for the walk to end. _selectedRoomController is set while the room
 * is closed, and both the end of TakeRoom and OnDisable open it again through Reopen.
 */
#include "sim/visitors/UnwantedSnailActions.h"

#include "inn/messages/GameplayMessages.h"
#include "sim/guests/RoomController.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"
#include "sim/visitors/InnRooms.h"

namespace sim {

using engine::NextFrame;

ENGINE_TYPE(UnwantedSnailActions) {
  type.Base<SpecialGuestActions>();
}

namespace {

// Indices into InnRooms(), tried from left to right. Those past the end are skipped, so four rooms
// are tried as 2, 1, 3, 0.
constexpr size_t kRoomOrder[] = {5, 2, 4, 1, 3, 0};
constexpr double kSettling = 4;

}  // namespace

void UnwantedSnailActions::Initialize() {
  toolkit::EventBus::Instance().PublishEvent(this,
                                             inn::NewUnwantedComing{.Unwanted = Holder()->Guest()});
  _selectedRoomController = nullptr;
  StartRoutine(TakeRoom());
}

RoomController* UnwantedSnailActions::FindEmptyRoom() {
  std::vector<RoomController*> rooms = InnRooms();
  for (size_t index : kRoomOrder) {
    if (index >= rooms.size()) continue;
    RoomController* room = rooms[index];
    if (room->IsAvailable() && room->GetCurrentUsedCount() == 0) return room;
  }
  return nullptr;
}

engine::Routine UnwantedSnailActions::TakeRoom() {
  while (!Holder()->Animator()) co_await NextFrame();
  RoomController* room = FindEmptyRoom();
  while (!room) {
    co_await NextFrame();
    room = FindEmptyRoom();
  }
  QueueSelector* queue = room->RoomQueue();
  LocationQueue* bed = queue->HasCapacity() ? queue->GetLocationQueue() : nullptr;
  // Without a place in the queue the routine ends before the room is recorded or closed.
  if (!bed || !bed->AddToQueue(Holder()->Navigation())) co_return;
  _selectedRoomController = room;
  room->SetQueueOpen(false);
  engine::Ref<Area> area = bed->GetFirstSpotTargetArea();
  auto isThere = [&] { return Holder()->Navigation()->CurrentArea() == area; };
  while (!isThere()) co_await NextFrame();
  co_await engine::Seconds(kSettling);
  Reopen();
}

void UnwantedSnailActions::Reopen() {
  if (_selectedRoomController) _selectedRoomController->SetQueueOpen(true);
  // Forgetting the room turns a second call, such as OnDisable after a finished routine, into a
  // no-op.
  _selectedRoomController = nullptr;
}

}  // namespace sim
