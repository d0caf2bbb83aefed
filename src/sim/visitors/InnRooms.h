#pragma once

#include <vector>

namespace sim {

class RoomController;

// The inn's rooms in their order, also those that aren't open yet.
std::vector<RoomController*> InnRooms();

}  // namespace sim
