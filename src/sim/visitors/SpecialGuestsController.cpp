/*
 * Brings in visitors from a catalog, with random pauses between them. SpawnRoutine draws an
 * unlocked kind, ShowGuest waits until it may appear, and Spawn takes a holder from the pool and
 * starts the visit. _currentSpecial marks the visit under way; the holder's Left event clears it
 * through OnGuestLeft, which lets the routine draw again. Call skips the waiting and replaces
 * whoever is there.
 */
#include "sim/visitors/SpecialGuestsController.h"

#include "engine/app/Walk.h"
#include "inn/HotelController.h"
#include "inn/Neighbours.h"
#include "sim/guests/GuestsController.h"
#include "toolkit/core/PoolManager.h"

namespace sim {

using engine::NextFrame;
using engine::Random;
using engine::Seconds;
using inn::SpecialGuestData;

ENGINE_TYPE(SpecialGuestsController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_specialGuests, _minSecondsToSpawn, _maxSecondsToSpawn);
  ENGINE_METHODS(UnlockGuest, UnlockRandom);
}

namespace {

constexpr double kRetrySeconds = 20;

template <class T>
T* AnyOf(const std::vector<T*>& list) {
  if (list.empty()) return nullptr;
  // Relies on Range leaving out its upper bound: 3 entries give index 0, 1 or 2.
  return list[static_cast<size_t>(Random::Range(0, static_cast<int>(list.size())))];
}

}  // namespace

std::vector<SpecialGuestData*> SpecialGuestsController::Catalog() const {
  return _specialGuests->ProductsOf<SpecialGuestData>();
}

std::vector<SpecialGuestData*> SpecialGuestsController::Kinds(bool unlocked) const {
  auto kinds = Catalog();
  // Drops the kinds whose lock state differs from the one asked for, so true keeps the unlocked
  // ones.
  std::erase_if(kinds, [unlocked](SpecialGuestData* guest) {
    return guest->UnlockData().IsUnlocked() != unlocked;
  });
  return kinds;
}

void SpecialGuestsController::OnStart() {
  for (auto* guest : Catalog()) guest->Initialize();
  StartRoutine(SpawnRoutine());
}

engine::Routine SpecialGuestsController::SpawnRoutine() {
  auto pause = [this] {
    return static_cast<double>(Random::Range(_minSecondsToSpawn, _maxSecondsToSpawn));
  };
  co_await Seconds(pause());
  while (true) {
    engine::Ref<SpecialGuestData> guest;
    while (_currentSpecial || !(guest = AnyOf(Kinds(true)))) co_await Seconds(kRetrySeconds);
    co_await ShowGuest(guest);
    // Counts from the spawn, not from the leaving: 110 to 260 s with the default limits. If the
    // visitor is still there afterwards, the loop above looks again every 20 s.
    co_await Seconds(pause() + kRetrySeconds);
  }
}

engine::Routine SpecialGuestsController::ShowGuest(engine::Ref<SpecialGuestData> guest) {
  while (!guest->ShouldSpawn(_lastTimeSpawned)) co_await NextFrame();
  while (inn::Neighbours::Current().isMiniGameOpen()) co_await NextFrame();
  Spawn(guest);
}

void SpecialGuestsController::Spawn(SpecialGuestData* guest) {
  engine::SceneObject* source = guest->GuestHolderPrefab();
  auto* object = toolkit::PoolManager::Instance()->GetRecycledObject(source->Name(), source);
  auto* holder = object->Get<SpecialGuestHolder>();
  Area* exit = inn::HotelController::Instance()->ExiteArea();
  // Place and area are set before Initialize, which starts the actions that may walk from here.
  object->SetPosition(engine::Vec3(exit->GetDispersedPosition()));
  holder->Navigation()->SetCurrentArea(exit);
  // Left is hooked up and _currentSpecial set before the visit starts, since OnGuestLeft reaches
  // the holder through _currentSpecial.
  holder->Left.Add(this, &SpecialGuestsController::OnGuestLeft);
  _currentSpecial = holder;
  holder->Initialize(guest);
}

void SpecialGuestsController::OnGuestLeft() {
  // The holder goes back into use from the pool, and a handler left behind would run twice at its
  // next visit.
  _currentSpecial->Left.Remove(this, &SpecialGuestsController::OnGuestLeft);
  _currentSpecial = nullptr;
  // ShouldSpawn gets this time for the next visitor; it is 0 until a first one has left.
  _lastTimeSpawned = static_cast<float>(engine::Time::SinceStartup());
}

void SpecialGuestsController::RepelCurrent() {
  if (_currentSpecial) _currentSpecial->OnRepelled();
}

bool SpecialGuestsController::UnlockGuest(const std::string& id) {
  for (SpecialGuestData* guest : Kinds(false)) {
    if (guest->UnlockData().InventoryItemName() != id) continue;
    guest->SetUnlocked();
    return true;
  }
  return false;
}

void SpecialGuestsController::UnlockRandom() {
  if (SpecialGuestData* guest = AnyOf(Kinds(false))) {
    guest->SetUnlocked();
  } else {
    engine::Log::Info("No more guests to unlock");
  }
}

SpecialGuestHolder* SpecialGuestsController::Call(SpecialGuestData* guest) {
  // Leave disables the holder, which raises Left and clears _currentSpecial. This has to happen
  // before Spawn stores the new one, or the new one would be cleared instead.
  if (_currentSpecial) _currentSpecial->Leave();
  Spawn(guest);
  return _currentSpecial;
}

void SpecialGuestsController::CallNext() {
  auto kinds = Catalog();
  // Goes round the catalog, locked kinds included: with 3 kinds the indices run 0, 1, 2, 0. The
  // catalog must not be empty.
  Call(kinds[_called++ % kinds.size()]);
}

// Both deeds cast to SpecialGuestsController, so the hotel's two visitor controllers have to be of
// this class.
static engine::WalkDeed s_callVisitor("call-visitor", [] {
  auto* guests = inn::HotelController::Instance()->GuestsController();
  static_cast<SpecialGuestsController*>(guests->SpecialGuests())->CallNext();
});
static engine::WalkDeed s_callTrouble("call-troublemaker", [] {
  auto* guests = inn::HotelController::Instance()->GuestsController();
  static_cast<SpecialGuestsController*>(guests->UnwantedGuests())->CallNext();
});

}  // namespace sim
