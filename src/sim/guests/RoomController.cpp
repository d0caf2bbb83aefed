/*
 * Switches a room between its locked and unlocked containers and opens or closes its queue along
 * with them. OnStart applies the initial state and then follows the furniture's SkinChanged, where
 * a skin unlocks the room and none locks it. The furniture's level picks the queue for one guest
 * or those for two. Coins and dirt aren't stored here: each question goes to DropsManager with a
 * type made from the room's object. RoomLock only publishes a request to open the room's
 * furniture.
 */
#include "sim/guests/RoomController.h"

#include <algorithm>

#include "inn/catalog/FurnitureData.h"
#include "inn/messages/ViewMessages.h"
#include "sim/guests/DropsManager.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"
#include "sim/visuals/FurnitureSource.h"

namespace sim {

ENGINE_TYPE(RoomController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_roomQueue, _lockedContainer, _unlockedContainer, _isUnlocked, _furnitureSource,
                _oneSpotQueue, _twoSpotsQueue, _roomFloor, _dropsFilled, _dropsCleared);
  ENGINE_METHODS(SetUnlocked, Unlock, Lock, SetQueueOpen);
}
ENGINE_TYPE(RoomLock) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_source);
  ENGINE_METHODS(OnLockClicked);
}

void RoomController::OnCreate() {
  // The message is filled in once here; RoomDropsFilled publishes this same one each time.
  _dropsFilledEvent.RoomController = this;
  // Puts the bound listeners into the cleared state before any drops are reported.
  _dropsCleared.Invoke();
}

void RoomController::OnStart() {
  SetUnlocked(_isUnlocked);
  _furnitureSource->FurnitureData()->SkinChanged.Add(this, &RoomController::OnSkinChanged);
  DropsManager::Instance()->DropsCollected.Add(this, &RoomController::OnDropsCollected);
}

void RoomController::SetUnlocked(bool unlocked) {
  _isUnlocked = unlocked;
  if (_lockedContainer) _lockedContainer->SetActive(!unlocked);
  if (_unlockedContainer) _unlockedContainer->SetActive(unlocked);
  SetQueueOpen(unlocked);

  int level = _furnitureSource->FurnitureData()->CurrentLevel();
  // Below 0 there is no level to choose by, so the queues keep their setting. Level 0 opens the
  // single spot; 1 and above open the others instead.
  if (level < 0) return;
  if (_oneSpotQueue) _oneSpotQueue->SetIsAvailable(level == 0);
  for (LocationQueue* queue : _twoSpotsQueue) {
    if (queue) queue->SetIsAvailable(level > 0);
  }
}

void RoomController::SetQueueOpen(bool open) {
  _roomQueue->SetIsAvailable(open);
}

void RoomController::RoomDropsFilled() {
  toolkit::EventBus::Instance().PublishEvent(this, _dropsFilledEvent);
  _dropsFilled.Invoke();
}

void RoomController::OnDropsCollected(const std::string& type) {
  if (type.find(Owner()->Name()) != std::string::npos) _dropsCleared.Invoke();
}

int RoomController::CurrentCurrencies() const {
  return DropsManager::Instance()->GetDropsCount(DropsManager::PaymentType(Owner()));
}

int RoomController::CurrentTrashes() const {
  return DropsManager::Instance()->GetDropsCount(DropsManager::DirtType(Owner()));
}

Drop* RoomController::GetCurrency() const {
  return DropsManager::Instance()->GetRandomDrop(DropsManager::PaymentType(Owner()));
}

Drop* RoomController::GetTrash() const {
  return DropsManager::Instance()->GetRandomDrop(DropsManager::DirtType(Owner()));
}

bool RoomController::IsAvailable() const {
  return _roomQueue->IsAvailable();
}

int RoomController::GetCurrentUsedCount() const {
  return _roomQueue->GetCurrentUsedCount();
}

bool RoomController::HasGuestInFirstSpot() const {
  auto isTaken = [](const LocationQueue* queue) { return queue && queue->GetFirstSpot(); };
  // Looks at both kinds of queue, whatever the level has made available. A queue that isn't set
  // counts as free.
  return isTaken(_oneSpotQueue) || std::ranges::any_of(_twoSpotsQueue, isTaken);
}

void RoomLock::OnLockClicked() {
  toolkit::EventBus::Instance().PublishEvent(
      this, inn::OpenFurnitureRequested{.Furniture = _source->FurnitureData()});
}

}  // namespace sim
