/*
 * Makes several queues look like one, so that a caller can treat a group like a single row.
 * Members may be groups themselves, as the calls go through IQueue. Closing the group hides its
 * capacity but not the occupants already there.
 */
#include "sim/queues/QueueSelector.h"

#include <algorithm>

#include "engine/core/Random.h"

namespace sim {

ENGINE_TYPE(QueueSelector) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_isAvailable, _queues);
  ENGINE_METHODS(SetIsAvailable);
}

namespace {

int Sum(const std::vector<engine::Ref<IQueue>>& queues, int (IQueue::*count)() const) {
  int sum = 0;
  for (IQueue* queue : queues) {
    if (queue) sum += (queue->*count)();
  }
  return sum;
}

bool HasRoom(IQueue* queue) {
  return queue && queue->HasCapacity();
}

}  // namespace

int QueueSelector::GetAvailableCapacity() const {
  return _isAvailable ? Sum(_queues, &IQueue::GetAvailableCapacity) : 0;
}

int QueueSelector::GetCurrentUsedCount() const {
  return Sum(_queues, &IQueue::GetCurrentUsedCount);
}

int QueueSelector::GetMaxCapacity() const {
  return _isAvailable ? Sum(_queues, &IQueue::GetMaxCapacity) : 0;
}

bool QueueSelector::HasCapacity() const {
  return _isAvailable && std::ranges::any_of(_queues, HasRoom);
}

LocationQueue* QueueSelector::GetLocationQueue() {
  auto found = std::ranges::find_if(_queues, HasRoom);
  return found == _queues.end() ? nullptr : (*found)->GetLocationQueue();
}

LocationQueue* QueueSelector::GetRandomLocationQueue() {
  auto count = static_cast<int>(std::ranges::count_if(_queues, HasRoom));
  if (count == 0) return nullptr;
  int wanted = engine::Random::Range(0, count);
  for (IQueue* queue : _queues) {
    // With three members having room and `wanted` at 1, the first lowers it to 0 and the second is
    // chosen; full members don't count down.
    if (HasRoom(queue) && wanted-- == 0) return queue->GetLocationQueue();
  }
  return nullptr;
}

std::vector<LocationQueue*> QueueSelector::GetQueues() {
  std::vector<LocationQueue*> queues;
  // A null member yields a null entry, so the indices match those of _queues.
  for (IQueue* queue : _queues) queues.push_back(queue ? queue->GetLocationQueue() : nullptr);
  return queues;
}

}  // namespace sim
