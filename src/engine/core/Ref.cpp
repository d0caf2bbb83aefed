/*
 * Keeps the slots by which a `Ref` learns that its object is gone. An object takes a slot and
 * copies its generation; its end raises the slot's number, so older references no longer match
 * when the slot is used again.
 */
#include "engine/core/Ref.h"

#include <vector>

namespace engine {

namespace {

struct SlotPool {
  std::vector<uint32_t> free;
  uint32_t used = 0;
  uint32_t capacity = 0;
};

SlotPool& Pool() {
  static auto* pool = new SlotPool;
  return *pool;
}

}  // namespace

Tracked::Slot* Tracked::s_slots = nullptr;

void Tracked::Register() {
  SlotPool& pool = Pool();
  if (!pool.free.empty()) {
    _slot = pool.free.back();
    pool.free.pop_back();
  } else {
    if (pool.used == pool.capacity) {
      uint32_t capacity = pool.capacity ? pool.capacity * 2 : 1024;
      auto* slots = new Slot[capacity];
      for (uint32_t i = 0; i < capacity; ++i) {
        // Generations start at 1, as 0 marks an object already invalidated.
        slots[i] = i < pool.used ? s_slots[i] : Slot{1, false};
      }
      delete[] s_slots;
      s_slots = slots;
      pool.capacity = capacity;
    }
    _slot = pool.used++;
  }
  _generation = s_slots[_slot].generation;
}

void Tracked::Invalidate() {
  // The destructor calls this again after `Release`; the slot must not be freed twice.
  if (_generation == 0) return;
  _generation = 0;
  Slot& slot = s_slots[_slot];
  slot.doomed = false;
  // Skips 0 when the count wraps round.
  if (++slot.generation == 0) slot.generation = 1;
  Pool().free.push_back(_slot);
}

}  // namespace engine
