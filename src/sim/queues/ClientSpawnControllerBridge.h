/*
 * A component that receives game messages and the level event and passes them on as requests for
 * guests, a series of them through private coroutines.
 */
#pragma once

#include "engine/core/Component.h"
#include "inn/messages/GameplayMessages.h"

namespace inn {
class ProgressionData;
}

namespace sim {

class ClientSpawnController;
class ZoneController;

// Brings guests when something in the game calls for them.
class ClientSpawnControllerBridge : public engine::Component {
 public:
  void OnPromoteCompleted(toolkit::IEventPublisher*, const inn::PromoteEvents::PromoteCompleted&);
  void OnNormalGuestUnlocked(toolkit::IEventPublisher*, const inn::NormalGuestUnlocked& message);
  void OnZoneUnlocked(toolkit::IEventPublisher*, const inn::ZoneUnlocked& message);
  void OnFillHotel(toolkit::IEventPublisher*, const inn::PromoteEvents::FillHotelTriggered&);
  void OnSpawnGuest(toolkit::IEventPublisher*,
                    const inn::PromoteEvents::SpawnGuestTriggered& message);
  // Hooked to the progression's own event, not to the bus, hence no publisher argument.
  void OnLevelUpdated(inn::ProgressionData& progression);

  void OnCreate() override;
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ClientSpawnControllerBridge);
  engine::Routine FollowLevelCoroutine();
  // Makes `count` requests; zero or less ends it at once.
  engine::Routine SpawnCoroutine(int count);
  engine::Routine SpawnAtZoneCoroutine(engine::Ref<ZoneController> zone);
  engine::Routine FillCoroutine();

  // Must be set before the first message arrives, since the handlers use it unchecked.
  engine::Ref<ClientSpawnController> _spawnController;
};

}  // namespace sim
