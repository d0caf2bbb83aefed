/*
 * Chooses what a store's screen offers and keeps that choice in the preferences until the restock
 * is due. OnEnable empties the holder and calls SetUp, which either draws new places or rebuilds
 * the saved ones, depending on the saved restock date. Each place has its own record, found by the
 * screen's key and the place number, and a sale updates that record. The results land in
 * itemsOnStore; no visible objects are created here.
 */
#include "monetisation/store_objects/NStoreController.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "framework/inventory/InventoryItemData.h"
#include "framework/time/NTimeManager.h"
#include "online/FirebaseManager.h"
#include "toolkit/core/ListExtensionMethods.h"

namespace monetisation {

namespace Log = engine::Log;
using framework::NTimeManager;

ENGINE_TYPE(NStoreControllerBase) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(store, itemTemplate, itemsHolder);
}
ENGINE_TYPE(NStoreController) {
  type.Base<NStoreControllerBase>();
  ENGINE_FIELDS(storeName);
}

namespace {

// Saved dates are written and parsed with this same form; after a change, dates saved in the old
// form may no longer parse, and a restock follows.
constexpr const char* kDateForm = "yyyy-MM-dd HH:mm:ss";

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

}  // namespace

std::string NStoreControllerBase::StorePref() const {
  return engine::Format("StoreReload_{0}", GetPrefsKey());
}

// Key 7 and place 2 give "7_Item_2". GetPrefsKey is virtual, so screens with different keys keep
// separate places and restock dates.
std::string NStoreControllerBase::PlaceKey(int place) const {
  return engine::Format("{0}_Item_{1}", GetPrefsKey(), place);
}

void NStoreControllerBase::OnEnable() {
  if (!itemsHolder) return;
  ClearItems();
  SetUp();
}

void NStoreControllerBase::ClearItems() {
  // The loop runs over a copy of the list, so it stays valid if destroying a child changes the
  // holder's own list.
  for (engine::SceneObject* child : std::vector(itemsHolder->Children())) {
    child->SetActive(false);
    engine::Destroy(child);
  }
}

void NStoreControllerBase::SetUp() {
  if (CanReload()) {
    Log::Info("Reloading");
    SetUpNewItems();
  } else {
    Log::Info("Persistent");
    SetUpItemsFromPersistentData();
  }
}

// --- Restocking ----------------------------------------------------------------------------------

std::optional<engine::DateTime> NStoreControllerBase::ReloadTime() const {
  auto date = engine::ParseDateExact(Stored().GetText(StorePref()), kDateForm);
  // With a wait of 3600 seconds, a date 1800 seconds ahead is kept, while one that has passed or
  // lies 7200 seconds ahead counts as due. A missing or unreadable date gives 0 and is due as
  // well.
  double left = date ? (*date - NTimeManager::CurrentTime()).TotalSeconds() : 0;
  // More than a whole wait is left if the clock was set back.
  return left > 0 && left <= store->restockTimeInSeconds ? date : std::nullopt;
}

bool NStoreControllerBase::CanReload() const {
  return !ReloadTime();
}

void NStoreControllerBase::StartReloadTimer() {
  SaveReloadTime(engine::FormatDate(
      NTimeManager::CurrentTime().AddSeconds(store->restockTimeInSeconds), kDateForm));
}

void NStoreControllerBase::SaveReloadTime(const std::string& dateString) {
  Stored().SetText(StorePref(), dateString);
}

void NStoreControllerBase::OnTimeUp() {
  // The date has to go first: while it is still valid, SetUp would bring back the saved places.
  Stored().Delete(StorePref());
  SetUp();
}

void NStoreControllerBase::SetUpNewItems() {
  StartReloadTimer();
  std::vector<Place> candidates = GetNewItemsToShow();
  int cheap = std::max(store->minNumberOfCheapItems, 0);
  if (cheap > 0) {
    // Sorting puts the cheapest first, so the low positions can be drawn from the cheap end. With
    // cheap at 2, positions 0 and 1 each swap with an index from Range(0, 6), limited to the last
    // candidate. With no candidates, last is -1 and the loop doesn't run.
    std::ranges::stable_sort(candidates, {}, [](const Place& place) { return place->Cost(); });
    int last = static_cast<int>(candidates.size()) - 1;
    for (int i = 0; i < std::min(cheap, last + 1); ++i) {
      toolkit::Swap(candidates, i, std::min(engine::Random::Range(0, 3 * cheap), last));
    }
  }
  toolkit::Shuffle(candidates, cheap);
  itemsOnStore = ConfigureEconomyModifiers(candidates, true);
}

std::vector<NStoreControllerBase::Place> NStoreControllerBase::GetNewItemsToShow() {
  return GetRandomUniqueItems(store->GetAllInventoryItems());
}

// This filters and draws nothing by lot: candidates keep the order of the list, and an item listed
// twice gives two places. Chance comes in later, in SetUpNewItems.
std::vector<NStoreControllerBase::Place> NStoreControllerBase::GetRandomUniqueItems(
    const std::vector<framework::InventoryItemData*>& list) {
  std::vector<Place> candidates;
  for (framework::InventoryItemData* item : list) {
    const ProductObject* product = store->GetProductByInventoryItem(*item);
    if (!product || !store->IsAvailable(*product, NTimeManager::CurrentTime())) continue;
    // With 3 of at most 10 owned, a product is offered if it is renewable; with 10 of 10 it isn't,
    // renewable or not.
    bool hasRoom = item->HasUnlimitedAmount() || item->GetAmount() < item->TopAmount();
    if (hasRoom && (item->GetAmount() == 0 || product->isRenewable)) {
      candidates.push_back(std::make_shared<NStoreItemBase>(*product));
    }
  }
  return candidates;
}

std::vector<NStoreControllerBase::Place> NStoreControllerBase::ConfigureEconomyModifiers(
    const std::vector<Place>& storeItems, bool refreshSerializedData) {
  std::vector<Place> places = storeItems;
  // Surplus candidates are dropped and missing ones become empty places: 3 candidates for 5 places
  // leave the last two empty.
  places.resize(static_cast<size_t>(std::max(store->numberOfShowedItems, 0)));
  if (!refreshSerializedData) return places;
  for (size_t i = 0; i < places.size(); ++i) {
    int place = static_cast<int>(i);
    if (places[i]) {
      // The new record starts with tierUnlocked false, so restocking a place also clears its sold
      // mark.
      NStoreItemSerializable record{.itemId = places[i]->Index(), .prefId = place};
      WritePlace(record);
      places[i]->SetSerializableData(record);
    } else {
      // Otherwise a record from the previous stock would come back as an offer when the screen
      // next opens.
      Stored().Delete(PlaceKey(place));
    }
  }
  return places;
}

// --- Kept places ---------------------------------------------------------------------------------

std::optional<NStoreItemSerializable> NStoreControllerBase::ReadPlace(int place) const {
  // A text that can't be read as a record counts as an empty place, so one bad entry doesn't stop
  // the others from loading.
  try {
    return engine::json::FromFields<NStoreItemSerializable>(Stored().GetText(PlaceKey(place)));
  } catch (const engine::json::Error& error) {
    Log::Warning("{}: {}", PlaceKey(place), error.what());
    return std::nullopt;
  }
}

void NStoreControllerBase::WritePlace(const NStoreItemSerializable& record) const {
  Stored().SetText(PlaceKey(record.prefId), engine::json::ToFields(record));
}

// Empty and unknown places are skipped, so a position in itemsOnStore can differ from the record's
// prefId. Sales are saved by prefId and still reach the right record.
void NStoreControllerBase::SetUpItemsFromPersistentData() {
  itemsOnStore.clear();
  for (int place = 0; place < static_cast<int>(store->itemIds.size()); ++place) {
    auto record = ReadPlace(place);
    if (!record) continue;
    const ProductObject* product = store->GetProduct(record->itemId);
    if (!product || store->GetInternalIndex(*product) < 0) {
      Log::Error("The item {} doesn't exist int the store \"{}\"", record->itemId,
                 store->storeName);
      continue;
    }
    // The modifier is looked up again for the current time, so a kept place may cost something
    // else than when it was drawn.
    auto item = std::make_shared<NStoreItemBase>(
        product->GetInventoryItem(), *product,
        store->GetModifier(*product, NTimeManager::CurrentTime()), record->itemId);
    item->SetSerializableData(*record);
    itemsOnStore.push_back(std::move(item));
  }
}

// Looks at the saved records, not at itemsOnStore. Places without a record and ids unknown to the
// store don't count as unsold, so a store with no records at all is sold out.
bool NStoreControllerBase::IsStoreSoldOut() const {
  for (int place = 0; place < static_cast<int>(store->itemIds.size()); ++place) {
    auto record = ReadPlace(place);
    if (!record) continue;
    if (std::ranges::find(store->itemIds, record->itemId) == store->itemIds.end()) {
      Log::Error("The item {} doesn't exist int the store \"{}\"", record->itemId,
                 store->storeName);
    } else if (!record->tierUnlocked) {
      return false;
    }
  }
  return true;
}

NStoreControllerBase::Place NStoreControllerBase::OnBuyItem(Place item) {
  framework::InventoryItemData* owned = item->InventoryItem();
  online::FirebaseManager::SendEvents(
      "ItemPurchase", {{"Store", store->storeName},
                       {"ItemID", int64_t{item->Index()}},
                       {"AmountOnInventory", int64_t{owned ? owned->GetAmount() : 0}},
                       {"Cost", static_cast<double>(item->Cost())},
                       {"Currency", "No premium"},
                       {"Status", "Purchased"}});
  // The copy keeps itemId and prefId, so the sale overwrites the place's own record. Saving keeps
  // it sold after a restart, and setting it on the item makes IsSold true at once.
  NStoreItemSerializable record = item->SerializedData();
  record.tierUnlocked = true;
  WritePlace(record);
  item->SetSerializableData(record);
  return item;
}

}  // namespace monetisation
