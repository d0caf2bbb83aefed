/*
 * Polls the inn's capacity once a second from a routine begun at enabling, and activates the
 * objects when the minimum is reached. The routine then ends.
 */
#include "screens/hud/InnSizeGate.h"

#include "inn/HotelController.h"
#include "sim/queues/QueueSelector.h"

namespace screens {

ENGINE_TYPE(InnSizeGate) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_minCapacity, _objects);
}

namespace {
constexpr double kCheckSeconds = 1;
}

void InnSizeGate::OnEnable() {
  StartRoutine(Watch());
}

engine::Routine InnSizeGate::Watch() {
  // Null makes the loop wait at least once before it looks at the capacity.
  sim::QueueSelector* rooms = nullptr;
  // The rooms open during the first frame.
  while (!rooms || rooms->GetMaxCapacity() < _minCapacity) {
    co_await engine::Seconds(kCheckSeconds);
    rooms = inn::HotelController::Instance()->Rooms();
  }
  for (engine::SceneObject* object : _objects) object->SetActive(true);
}

}  // namespace screens
