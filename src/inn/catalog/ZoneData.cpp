/*
 * Runs a zone of the inn: it starts up the zone's furniture and recipes, prices and unlocks the
 * zone, and measures how far it is decorated. Initialize hands the zone to its contents and
 * listens to every skin, so that an unlocked skin is announced as FurnitureUnlocked. Two views of
 * the furniture exist side by side: set-up uses the one that includes nested catalogs, while
 * counts and the visit chance use only the top level.
 */
#include "inn/catalog/ZoneData.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/RecipeData.h"
#include "inn/messages/GameplayMessages.h"
#include "online/TNAnalyticsAdapter.h"

namespace inn {

ENGINE_TYPE(ZoneData) {
  type.Base<GameProduct>();
  ENGINE_FIELDS(_discountPurchaseData, _normalPurchaseData, _unlockData, _iapPromo,
                _furnitureCatalog, _foodServiceCatalog, _workersCatalog, _foodToUnlock,
                _unlockedFromBundle, _showDefaultFurnitureCatalog, _unlockMessage, _lockedMessage,
                _overrideUnlockedScreen, _receivesGuests, _totalGuestsLimit, _dropsToNotify,
                _dropsLimit, RightZone, LeftZone, DownwardsZone, UpwardsZone);
  type.Loaded<&ZoneData::Complete>();
}

ENGINE_TYPE(ZonesGroup) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_zones);
}

namespace {

int CountUnlocked(const FurnitureData& item) {
  return static_cast<int>(std::ranges::count_if(
      item.Skins(), [](const auto& skin) { return skin->UnlockData().IsUnlocked(); }));
}

// Walks depth first, so furniture keeps its display order, with a nested catalog's items in that
// catalog's place. Empty entries are skipped. Catalogs must not contain one another in a circle,
// or the recursion would not end.
void CollectFurniture(const std::vector<ICatalogable*>& entries, std::vector<FurnitureData*>& all) {
  for (ICatalogable* entry : entries) {
    if (auto* item = dynamic_cast<FurnitureData*>(entry)) {
      all.push_back(item);
    } else if (entry) {
      CollectFurniture(entry->SubCatalog(), all);
    }
  }
}

}  // namespace

void ZoneData::Initialize() {
  _unlockData.SetOwner(this);
  for (FurnitureData* item : AllFurniture()) {
    item->Initialize(this);
    for (const auto& skin : item->Skins()) {
      // Subscribing after the item's own Initialize keeps any unlock made in there from being
      // announced as new.
      skin->UnlockData().UnlockStateChanged.Add(this, &ZoneData::OnSkinUnlocked);
    }
  }
  if (_foodServiceCatalog) {
    for (RecipeData* recipe : _foodServiceCatalog->ProductsOf<RecipeData>()) {
      recipe->Initialize(this);
    }
  }
}

void ZoneData::OnSelected() {
  // Only a zone just discovered moves on to Available; selecting a locked one leaves its status
  // alone.
  if (_unlockData.Status() == inn::UnlockData::AvailableStatus::JustDiscovered) {
    _unlockData.SetStatus(inn::UnlockData::AvailableStatus::Available);
  }
  for (const auto& miniGame : _minigames) {
    if (miniGame) miniGame->OnZoneSelected();
  }
}

inn::PurchaseData ZoneData::PurchaseData() const {
  if (_unlockData.Status() == inn::UnlockData::AvailableStatus::Locked) {
    return GameProduct::PurchaseData();
  }
  // The promotion is looked up at each call, so the price can change between two calls.
  return (IsPromoted() ? _discountPurchaseData : _normalPurchaseData).Price1();
}

bool ZoneData::IsPromoted() const {
  return _iapPromo && _iapPromo->IsAvailable();
}

void ZoneData::SetUnlocked() {
  // The recipe, the analytics event and the message belong to the first unlock only. Without this
  // test a repeated call would unlock the recipe again, and with it pay its reputation once more.
  if (!_unlockData.IsUnlocked()) {
    _unlockData.SetUnlocked();
    if (_foodToUnlock) _foodToUnlock->SetUnlocked();
    online::TNAnalyticsAdapter::SendGameEvent("ZoneUnlocked",
                                              {{"ProductId", _unlockData.SaveName()}});
    toolkit::EventBus::Instance().PublishEvent(this, ZoneUnlocked{.Zone = this});
  }
  // Runs on every call, also for a zone that was already unlocked.
  for (const auto& miniGame : _minigames) {
    if (miniGame) miniGame->OnRequested();
  }
}

void ZoneData::AddMinigame(IMiniGame* miniGame) {
  // The game must not be null, as its event is used at once.
  _minigames.push_back(miniGame);
  miniGame->AvailabilityChanged().Add(this, &ZoneData::OnMinigameAvailabilityChanged);
}

bool ZoneData::HasMinigamesReady() const {
  return std::ranges::any_of(_minigames, [](const auto& miniGame) {
    return miniGame && miniGame->IsReady() && miniGame->ShouldShowNotification();
  });
}

int ZoneData::GetAllSkinsCount() {
  // -1 means not counted yet. The result is kept, even when it is 0, so skins added later are not
  // noticed.
  if (_allSkinsCount < 0) {
    _allSkinsCount = 0;
    for (const FurnitureData* item : Furniture()) {
      _allSkinsCount += static_cast<int>(item->Skins().size());
    }
  }
  return _allSkinsCount;
}

int ZoneData::GetUnlockedSkinsCount() const {
  int count = 0;
  for (FurnitureData* item : Furniture()) {
    // Skins of locked furniture don't count. With items of 3 and 4 skins and the second item
    // locked, the result is at most 3 of 7.
    if (item->UnlockData().IsUnlocked()) count += CountUnlocked(*item);
  }
  return count;
}

bool ZoneData::IsCompleted() {
  // The first test keeps a zone without skins from passing as complete with 0 of 0.
  return GetAllSkinsCount() > 0 && GetUnlockedSkinsCount() >= GetAllSkinsCount();
}

bool ZoneData::IsCompletionRegistered() const {
  // The flag lies in the platform's preferences under the zone's name, so a renamed zone loses it.
  return engine::Platform::Current().preferences.GetInt(Name() + "Completion") == 1;
}

void ZoneData::SetCompletionRegistered(bool registered) {
  engine::Platform::Current().preferences.SetInt(Name() + "Completion", registered);
}

float ZoneData::VisitsConversion() const {
  float sum = ReputationData().VisitsConversion();
  for (const FurnitureData* item : Furniture()) {
    for (const auto& skin : item->Skins()) {
      if (skin->UnlockData().IsUnlocked()) sum += skin->ReputationData().VisitsConversion();
    }
  }
  // The bonuses simply add up and can pass 1: 0.7, 0.2 and 0.3 make 1.2, which becomes 1.
  return std::clamp(sum, 0.0f, 1.0f);
}

std::vector<FurnitureData*> ZoneData::Furniture() const {
  return _furnitureCatalog ? _furnitureCatalog->ProductsOf<FurnitureData>()
                           : std::vector<FurnitureData*>();
}

std::vector<FurnitureData*> ZoneData::AllFurniture() const {
  std::vector<FurnitureData*> all;
  if (_furnitureCatalog) CollectFurniture(_furnitureCatalog->Products(), all);
  return all;
}

void ZoneData::UnlockAll() {
  for (FurnitureData* item : Furniture()) {
    for (const auto& skin : item->Skins()) item->SetCurrentSkin(skin);
  }
}

void ZoneData::TestConversion() {
  engine::Log::Error(engine::ToText(VisitsConversion()));
}

void ZoneData::DebugUnlockedCount() {
  engine::Log::Error("{}/{}", GetUnlockedSkinsCount(), GetAllSkinsCount());
}

std::vector<ProductsCatalogData*> ZonesGroup::Catalogs() const {
  std::vector<ProductsCatalogData*> catalogs;
  for (const auto& zone : _zones) {
    // Zones without a catalog leave no gap, so a position here is not a zone index: if the second
    // of three zones has none, the third zone's catalog is at 1.
    if (zone && zone->FurnitureCatalog()) catalogs.push_back(zone->FurnitureCatalog());
  }
  return catalogs;
}

}  // namespace inn
