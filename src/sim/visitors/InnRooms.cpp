/*
 * Builds the list of rooms by walking the hotel's queues in order. Null queues and queues without
 * a RoomController on their scene node are skipped, and without a selector the list is empty.
 */
#include "sim/visitors/InnRooms.h"

#include "inn/HotelController.h"
#include "sim/guests/RoomController.h"
#include "sim/queues/QueueSelector.h"

namespace sim {

std::vector<RoomController*> InnRooms() {
  std::vector<RoomController*> rooms;
  auto* selector = inn::HotelController::Instance()->Rooms();
  if (!selector) return rooms;
  for (IQueue* queue : selector->Queues()) {
    if (auto* room = queue ? queue->GetSceneNode()->Get<RoomController>() : nullptr) {
      rooms.push_back(room);
    }
  }
  return rooms;
}

}  // namespace sim
