/*
 * Holds the fishing slots, restores them from the save once and writes a single slot back after a
 * change. Each step asks for its own state: starting needs an empty slot, rushing one that is
 * fishing, preparing a reward one that is hooked. A call in another state is ignored. The slots
 * are held by pointer, so their addresses outlast growth of the list.
 */
#include "house_activities/fishing/FishingManager.h"

#include <algorithm>
#include <limits>

#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "engine/platform/Rounding.h"
#include "engine/platform/TextForm.h"
#include "framework/save/SaveManager.h"
#include "inn/Neighbours.h"

namespace house_activities {

using framework::SaveManager;

ENGINE_TYPE(FishingManager) {
  FishingManager::Describe(type);
  ENGINE_FIELDS(_collection, _varName, _durationCurve, _rewardsPool);
}

void FishingManager::InitializeSingleton() {
  SetAsPersistentSingleton();
  Load();
  inn::Neighbours::Current().fishingWaits = &Waits;
}

std::vector<float> FishingManager::Waits() {
  std::vector<float> waits;
  // Neighbours holds this as a bare function, which can be called when no manager exists.
  if (!IsInstanceAvailable()) return waits;
  for (const auto& slot : Instance()->_slots) {
    // Other slots are left out, so a place in the result does not tell the seat.
    if (slot->Status() == FishingSlot::FishingStatus::Fishing) {
      waits.push_back(static_cast<float>(slot->RemainingSeconds()));
    }
  }
  return waits;
}

void FishingManager::Load() {
  for (int index = 0; index < SlotCount; ++index) {
    // The slot is added before its record is read, so a missing or broken record still leaves a
    // seat at this index.
    auto& slot = _slots.emplace_back(std::make_unique<FishingSlot>(index));
    std::string text = SaveManager::GetPersistentVariable<std::string>(
        _collection, _varName + engine::ToText(index), "");
    try {
      auto record = engine::json::FromFields<FishingSlot::Record>(text);
      if (record) slot->Initialize(*record, CalculateDuration(index, record->_currentFishingCount));
    } catch (const engine::json::Error& e) {
      engine::Log::Error("The fishing seat " + slot->SlotId() + " starts anew: " + e.what());
    }
  }
}

FishingSlot* FishingManager::GetSlot(int index) const {
  return index >= 0 && index < static_cast<int>(_slots.size())
             ? _slots[static_cast<size_t>(index)].get()
             : nullptr;
}

float FishingManager::CalculateDuration(int index, int catchCount) const {
  // Later seats wait longer: a curve value of 59.6 is rounded to 60, and index 2 makes it 180. The
  // result is then held between the curve's values at 0 and at its far end, so with 30 and 120
  // there it becomes 120. The far value must not be the smaller one, as std::clamp requires
  // ordered bounds.
  double seconds = engine::RoundHalfEven(_durationCurve.Evaluate(static_cast<float>(catchCount)));
  return std::clamp(static_cast<float>(seconds * (index + 1)), _durationCurve.Evaluate(0),
                    _durationCurve.Evaluate(std::numeric_limits<float>::max()));
}

void FishingManager::StartFishing(int index, const std::string& guestId) {
  FishingSlot* slot = GetSlot(index);
  if (!slot || slot->Status() != FishingSlot::FishingStatus::Empty) return;
  slot->StartFishing(CalculateDuration(index, slot->CurrentFishingCount()), guestId);
  SaveSlot(*slot);
}

void FishingManager::PrepareReward(int index) {
  FishingSlot* slot = GetSlot(index);
  if (!slot || slot->Status() != FishingSlot::FishingStatus::Hooked) return;
  slot->PrepareFishingReward(_rewardsPool->GetReward(*slot));
}

void FishingManager::ClaimFishingReward(int index, engine::Vec2 position) {
  FishingSlot* slot = GetSlot(index);
  // A release that reports false leaves the save untouched.
  if (slot && slot->ReleaseFishing(position)) SaveSlot(*slot);
}

void FishingManager::RushFishingSlot(int index) {
  FishingSlot* slot = GetSlot(index);
  if (!slot || slot->Status() != FishingSlot::FishingStatus::Fishing) return;
  slot->CompleteFishing();
  SaveSlot(*slot);
  // Sent last, so listeners meet a slot that is completed and stored.
  toolkit::EventBus::Instance().PublishEvent(this, FishingRushed{.Slot = slot});
}

void FishingManager::SaveSlot(const FishingSlot& slot) {
  // By default the first key is FishingSystem:FishingSlot0. Load passes collection and name
  // separately, so change both places together.
  SaveManager::SetPersistentVariable(_collection + ":" + _varName + engine::ToText(slot.Id()),
                                     engine::json::ToFields(slot.Save()));
}

}  // namespace house_activities
