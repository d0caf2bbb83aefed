/*
 * Listens for events of the game and answers them with requests to the ClientSpawnController. Bus
 * messages are subscribed in OnCreate; the level event belongs to the economy manager, so a
 * coroutine first waits for that to exist. A single guest is asked for at once, while a series is
 * spread over time by a coroutine. These coroutines run independently, so two events close
 * together have their guests interleaved.
 */
#include "sim/queues/ClientSpawnControllerBridge.h"

#include "inn/HotelController.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/economy/EconomyManager.h"
#include "sim/guests/ZoneController.h"
#include "sim/queues/ClientSpawnController.h"

namespace sim {

ENGINE_TYPE(ClientSpawnControllerBridge) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_spawnController);
}

namespace {

using Bridge = ClientSpawnControllerBridge;

constexpr float kSecondsBetweenGuests = 0.7f;
constexpr int kGuestsForNewZone = 3;
// While the inn is being filled: slower as long as each guest still gets a boat.
constexpr float kSecondsBetweenBoats = 0.5f, kSecondsBetweenVirtualGuests = 0.1f;
// Compared with the queue just after a request: at 3 the next one waits 0.5 seconds, at 4 only
// 0.1.
constexpr int kLongestQueueOfBoats = 3;

}  // namespace

void ClientSpawnControllerBridge::OnCreate() {
  auto& bus = toolkit::EventBus::Instance();
  bus.SubscribeListener(this, &Bridge::OnPromoteCompleted);
  bus.SubscribeListener(this, &Bridge::OnNormalGuestUnlocked);
  bus.SubscribeListener(this, &Bridge::OnZoneUnlocked);
  bus.SubscribeListener(this, &Bridge::OnFillHotel);
  bus.SubscribeListener(this, &Bridge::OnSpawnGuest);
}

void ClientSpawnControllerBridge::OnStart() {
  StartRoutine(FollowLevelCoroutine());
}

engine::Routine ClientSpawnControllerBridge::FollowLevelCoroutine() {
  while (!inn::EconomyManager::IsInstanceAvailable()) co_await engine::NextFrame();
  inn::EconomyManager::Instance()->Progression().LevelUpdated.Add(this, &Bridge::OnLevelUpdated);
}

void ClientSpawnControllerBridge::OnPromoteCompleted(toolkit::IEventPublisher*,
                                                     const inn::PromoteEvents::PromoteCompleted&) {
  _spawnController->SpawnClient();
}

void ClientSpawnControllerBridge::OnNormalGuestUnlocked(toolkit::IEventPublisher*,
                                                        const inn::NormalGuestUnlocked& message) {
  // Naming the kind puts it in the controller's queue even if there is no room now, so the new
  // guest turns up with a later request.
  _spawnController->SpawnClient(message.Guest);
}

void ClientSpawnControllerBridge::OnZoneUnlocked(toolkit::IEventPublisher*,
                                                 const inn::ZoneUnlocked& message) {
  if (!message.Zone || !message.Zone->ReceivesGuests()) return;
  auto* zone = inn::HotelController::Instance()->GetZoneController(message.Zone.Get());
  if (zone) StartRoutine(SpawnAtZoneCoroutine(zone));
}

void ClientSpawnControllerBridge::OnFillHotel(toolkit::IEventPublisher*,
                                              const inn::PromoteEvents::FillHotelTriggered&) {
  StartRoutine(FillCoroutine());
}

void ClientSpawnControllerBridge::OnSpawnGuest(
    toolkit::IEventPublisher*, const inn::PromoteEvents::SpawnGuestTriggered& message) {
  // Without a controller for the zone, the guest comes by boat instead.
  if (auto* zone = inn::HotelController::Instance()->GetZoneController(message.Zone.Get())) {
    _spawnController->SpawnGuestAtZone(zone);
  } else {
    _spawnController->SpawnClient();
  }
}

void ClientSpawnControllerBridge::OnLevelUpdated(inn::ProgressionData& progression) {
  // The level is the number of guests: level 5 asks for five, at about 0, 0.7, 1.4, 2.1 and 2.8
  // seconds.
  StartRoutine(SpawnCoroutine(progression.CurrentLevel()));
}

engine::Routine ClientSpawnControllerBridge::SpawnCoroutine(int count) {
  for (; count > 0; --count) {
    _spawnController->SpawnClient();
    co_await engine::Seconds(kSecondsBetweenGuests);
  }
}

// The zone is held as a Ref across the waits; if it is destroyed meanwhile, SpawnGuestAtZone gets
// null and does nothing.
engine::Routine ClientSpawnControllerBridge::SpawnAtZoneCoroutine(
    engine::Ref<ZoneController> zone) {
  for (int i = 0; i < kGuestsForNewZone; ++i) {
    _spawnController->SpawnGuestAtZone(zone);
    co_await engine::Seconds(kSecondsBetweenGuests);
  }
}

engine::Routine ClientSpawnControllerBridge::FillCoroutine() {
  // Asked again on each pass, because guests from other requests may take places during the wait.
  while (_spawnController->TotalAvailableCapacity() > 0) {
    _spawnController->SpawnClient();
    bool boats = _spawnController->CurrentQueueSize() <= kLongestQueueOfBoats;
    co_await engine::Seconds(boats ? kSecondsBetweenBoats : kSecondsBetweenVirtualGuests);
  }
}

}  // namespace sim
