/*
 * Sorts the guests of the first two catalogs into a list of all and a list of the unlocked ones at
 * start, and listens for the unlocking of the rest. UnlockGuest changes only the guest's own data;
 * the list of unlocked guests grows in OnGuestUnlocked, the handler of the guest's
 * CharacterUnlocked event. The lookups by id and by chance read these lists and find nothing
 * before OnStart has run. Unlocking by index or at random reads the catalogs anew instead.
 */
#include "sim/guests/GuestsController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "inn/messages/GameplayMessages.h"

namespace sim {

using inn::CharacterData;
using inn::NormalGuestData;
using inn::ProductsCatalogData;

ENGINE_TYPE(GuestsController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_guests, _unwantedGuests, _specialGuests);
  ENGINE_METHODS(UnlockNormalGuest, UnlockUniqueGuest, UnlockRandomNormalGuest);
}

namespace {

constexpr size_t kNormalGuests = 0;
constexpr size_t kGuestCatalogs = 2;  // normal and unique ones

}  // namespace

void GuestsController::OnStart() {
  std::vector<ProductsCatalogData*> catalogs = _guests->Catalogs();
  // Covers all catalogs, also those past the first two, and comes before any unlock state is read
  // below.
  for (ProductsCatalogData* catalog : catalogs) {
    for (auto* character : catalog->ProductsOf<CharacterData>()) character->Initialize();
  }
  // The smaller number keeps the loop inside a group that has fewer than two catalogs.
  for (size_t i = 0; i < std::min(catalogs.size(), kGuestCatalogs); ++i) {
    for (auto* guest : catalogs[i]->ProductsOf<NormalGuestData>()) {
      _allNormalGuests.push_back(guest);
      if (guest->UnlockData().IsUnlocked()) {
        _unlockedGuests.push_back(guest);
      } else {
        guest->CharacterUnlocked.Add(this, &GuestsController::OnGuestUnlocked);
      }
    }
  }
  _isInitialized = true;
  engine::Log::Info("Normal guests available {}", _unlockedGuests.size());
}

void GuestsController::OnGuestUnlocked(CharacterData* character) {
  // The cast holds because OnStart adds this handler to normal guests only.
  auto* guest = static_cast<NormalGuestData*>(character);
  toolkit::EventBus::Instance().PublishEvent(this, inn::NormalGuestUnlocked{.Guest = guest});
  // A repeated event publishes its message again but must not list the guest twice, which would
  // double its chance in GetRandomUnlockedGuest.
  bool isListed = std::any_of(_unlockedGuests.begin(), _unlockedGuests.end(),
                              [&](NormalGuestData* other) { return other == guest; });
  if (!isListed) _unlockedGuests.push_back(guest);
}

NormalGuestData* GuestsController::GetRandomUnlockedGuest() const {
  if (_unlockedGuests.empty()) return nullptr;
  // The upper bound is excluded: three guests give 0, 1 or 2.
  int index = engine::Random::Range(0, static_cast<int>(_unlockedGuests.size()));
  return _unlockedGuests[static_cast<size_t>(index)];
}

NormalGuestData* GuestsController::GetGuestById(std::string_view id) const {
  for (NormalGuestData* guest : _allNormalGuests) {
    if (guest && guest->UnlockData().SaveName() == id) return guest;
  }
  return nullptr;
}

bool GuestsController::UnlockGuest(NormalGuestData* guest) {
  if (!guest || guest->UnlockData().IsUnlocked()) return false;
  guest->SetUnlocked();
  return true;
}

NormalGuestData* GuestsController::GuestAt(size_t catalog, int index) const {
  std::vector<ProductsCatalogData*> catalogs = _guests->Catalogs();
  if (catalog >= catalogs.size()) return nullptr;
  std::vector<inn::ICatalogable*> products = catalogs[catalog]->Products();
  if (index < 0 || index >= static_cast<int>(products.size())) return nullptr;
  // The index counts all products of the catalog. One that is no normal guest gives null, which
  // UnlockGuest answers with false.
  return dynamic_cast<NormalGuestData*>(products[static_cast<size_t>(index)]);
}

std::vector<NormalGuestData*> GuestsController::LockedGuests() const {
  std::vector<ProductsCatalogData*> catalogs = _guests->Catalogs();
  if (catalogs.empty()) return {};
  // A copy, so the erasing below leaves the catalog as it is.
  auto locked = catalogs[kNormalGuests]->ProductsOf<NormalGuestData>();
  std::erase_if(locked, [](NormalGuestData* guest) {
    return guest->IsPremium() || guest->UnlockData().IsUnlocked();
  });
  return locked;
}

int GuestsController::RemainingGuestsToUnlock() const {
  return static_cast<int>(LockedGuests().size());
}

void GuestsController::UnlockRandomNormalGuest() {
  std::vector<NormalGuestData*> locked = LockedGuests();
  if (locked.empty()) {
    engine::Log::Info("No more guests to unlock");
    return;
  }
  int index = engine::Random::Range(0, static_cast<int>(locked.size()));
  UnlockGuest(locked[static_cast<size_t>(index)]);
}

}  // namespace sim
