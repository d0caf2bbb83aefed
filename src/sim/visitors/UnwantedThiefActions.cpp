/*
 * Steals dropped coins one by one while its guest has health left, and pays them back in equal
 * rounded shares when repelled. Steal gets a room from FindRichRoom, walks to a coin there and
 * passes it to Take. Take adds to _stolenAmount and _collectedDrops, from which OnRepelled works
 * out the shares. Initialize clears both before it starts the routine, so a new visit counts from
 * zero.
 */
#include "sim/visitors/UnwantedThiefActions.h"

#include "engine/platform/Rounding.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/AdMessages.h"
#include "inn/messages/GameplayMessages.h"
#include "sim/guests/Drop.h"
#include "sim/guests/RoomController.h"
#include "sim/staff/Puff.h"
#include "sim/visitors/InnRooms.h"

namespace sim {

using engine::Seconds;
using toolkit::EventBus;

ENGINE_TYPE(UnwantedThiefActions) {
  type.Base<SpecialGuestActions>();
  ENGINE_FIELDS(_waitBetweenCurrencies, _updateFrequency, _smallPuffParticlePrefab);
}

namespace {
constexpr float kReach = 2;
}

void UnwantedThiefActions::Initialize() {
  EventBus::Instance().PublishEvent(this, inn::NewUnwantedComing{.Unwanted = Holder()->Guest()});
  _stolenAmount = 0;
  _collectedDrops = 0;
  _currentRoom = nullptr;
  StartRoutine(Steal());
}

RoomController* UnwantedThiefActions::FindRichRoom() const {
  // Once this room is empty, the first one in InnRooms() order that has coins is next.
  if (_currentRoom && _currentRoom->CurrentCurrencies() > 0) return _currentRoom;
  for (RoomController* room : InnRooms()) {
    if (room->CurrentCurrencies() > 0) return room;
  }
  return nullptr;
}

engine::Routine UnwantedThiefActions::Steal() {
  while (Holder()->CurrentHealth() > 0) {
    _currentRoom = FindRichRoom();
    if (_currentRoom) {
      // Held in a Ref across the walk, because it is tested again afterwards.
      engine::Ref<DroppedCurrency> coin =
          static_cast<DroppedCurrency*>(_currentRoom->GetCurrency());
      co_await WalkTo(_currentRoom->RoomFloor(), coin->Owner()->Position().XY());
      // One that was picked up meanwhile may lie elsewhere by now.
      if (coin && coin->Owner()->IsActive() &&
          Distance(coin->Owner()->Position().XY(), Place()) < kReach) {
        Take(*coin);
        co_await Seconds(static_cast<double>(_waitBetweenCurrencies));
      }
    }
    // Reached on each pass, so the loop also yields when no room has coins. After a theft it adds
    // to the wait above: with the defaults, 1 + 1 = 2 seconds.
    co_await Seconds(static_cast<double>(_updateFrequency));
  }
}

void UnwantedThiefActions::Take(DroppedCurrency& coin) {
  Holder()->Animator()->TransitionToHi();
  _stolenAmount += coin.Amount();
  ++_collectedDrops;
  // Read before StealDrop, so that the puff appears where the coin lay.
  engine::Vec2 place = coin.Owner()->Position().XY();
  coin.StealDrop();
  ShowPuff(_smallPuffParticlePrefab, place);
}

void UnwantedThiefActions::OnRepelled() {
  // Also keeps the division below from dividing by zero.
  if (_collectedDrops == 0) return;
  EventBus::Instance().PublishEvent(this, inn::TheftInsuranceAdScreenRequested{.Thief = this});
  // Halves go to the even neighbour: 10 taken in 4 coins is 2.5 each, paid as 2.
  double each = engine::RoundHalfEven(_stolenAmount / _collectedDrops);
  for (int i = 0; i < _collectedDrops; ++i) {
    engine::Vec3 aside(static_cast<float>(engine::Random::Range(-1, 2)),
                       static_cast<float>(engine::Random::Range(-1, 2)));
    inn::EconomyManager::Instance()->AddCurrencyFromParticles(
        each, Owner()->Position() + aside, inn::CurrencyType::SoftCurrency, true);
  }
}

}  // namespace sim
