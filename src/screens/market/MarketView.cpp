/*
 * Runs a market whose goods change after some time or for a price. SetUp makes a view for each
 * filled place, ConfigureEconomyModifiers influences which goods are shown, and OnFrame counts
 * down and calls OnTimeUp at the end. A paid restock reaches the same point through MarketRestock,
 * which first deletes the store's saved preference. The places in itemsOnStore tell what is on the
 * cart, and with that whether a restock is worth offering.
 */
#include "screens/market/MarketView.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/texts/Localization.h"
#include "framework/time/NTimeManager.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using framework::Localization;
using framework::NTimeManager;

ENGINE_TYPE(MarketView) {
  type.Base<monetisation::NStoreController>();
  ENGINE_FIELDS(_txtRestock, _txtRestockPrice, _restockCurrency, _restockButton, _nothingLeft,
                _restockService);
  ENGINE_METHODS(OnRestockClicked);
}
ENGINE_TYPE(MarketRestock) {}

// Others sell the same things, and nobody has room for two.
static void MarkIfOwned(monetisation::NStoreItemBase& place) {
  framework::InventoryItemData* item = place.InventoryItem();
  // Only a full stock is marked: with a top amount of 1, owning 1 is enough. Things without an
  // inventory entry or without a limit stay as they are.
  if (!item || item->HasUnlimitedAmount() || item->GetAmount() < item->TopAmount()) return;
  // The record is a copy, so the flag takes effect only when it is put back.
  monetisation::NStoreItemSerializable record = place.SerializedData();
  record.tierUnlocked = true;
  place.SetSerializableData(record);
}

void MarketView::SetUp() {
  NStoreController::SetUp();
  bool hasGoods = false;
  for (const Place& place : itemsOnStore) {
    if (!place) continue;
    hasGoods = true;
    // Marked before its view is made, so that Setup already finds the new state.
    MarkIfOwned(*place);
    engine::Instantiate(itemTemplate.Get(), itemsHolder)->Get<MarketItemView>()->Setup(place, this);
  }
  // A sold place still counts as goods; the notice appears only when no place is filled.
  _nothingLeft->SetActive(!hasGoods);
  ShowRestock();
  if (const auto* service = store->GetService(_restockService)) {
    MarketPrice::Of(*service, *store).Show(*_txtRestockPrice, *_restockCurrency);
  }
}

MarketView::Place MarketView::OnBuyItem(Place item) {
  Place sold = NStoreController::OnBuyItem(std::move(item));
  // Checked after the purchase, because what was just bought can change what is still offered.
  ShowRestock();
  return sold;
}

bool MarketView::IsOnCart(int product) const {
  return std::ranges::any_of(
      itemsOnStore, [product](const Place& place) { return place && place->Index() == product; });
}

// Chance may choose what lies there already: then the last place gets something new.
std::vector<MarketView::Place> MarketView::ConfigureEconomyModifiers(
    const std::vector<Place>& storeItems, bool refreshSerializedData) {
  std::vector<Place> goods = storeItems;
  auto fresh = std::ranges::find_if(
      goods, [this](const Place& place) { return place && !IsOnCart(place->Index()); });
  auto shown = store->numberOfShowedItems;
  // With 3 places shown and the first new thing at index 5, it trades places with index 2. If a
  // new one is already among the first 3, or there is none, the order stays, as it does when saved
  // data isn't refreshed.
  if (refreshSerializedData && shown > 0 && fresh != goods.end() &&
      fresh - goods.begin() >= shown) {
    std::iter_swap(goods.begin() + shown - 1, fresh);
  }
  return NStoreController::ConfigureEconomyModifiers(goods, refreshSerializedData);
}

// Nothing new would come when all that the player lacks is on the cart already.
void MarketView::ShowRestock() {
  auto offered = store->GetAvailableProducts(NTimeManager::CurrentTime());
  // One offered product that isn't on the cart is enough to show the button. An empty offer hides
  // it, since all_of holds for an empty range.
  _restockButton->SetActive(!std::ranges::all_of(
      offered, [this](const auto* product) { return IsOnCart(product->index()); }));
}

void MarketView::OnTimeUp() {
  // SetUp only adds views, so the old ones have to go before new goods are set up.
  ClearItems();
  NStoreController::OnTimeUp();
}

void MarketView::OnFrame() {
  auto next = ReloadTime();
  if (!next) return OnTimeUp();
  std::string left = toolkit::Extensions::DisplayTimeStandard(*next - NTimeManager::CurrentTime());
  // The exchange keeps the new text and returns the old one, so the label is touched only when the
  // visible time changes, not on each frame.
  if (left != std::exchange(_timeLeft, left)) {
    _txtRestock->SetText(Localization::GetFormat("MARKET_RESTOCK_IN", left));
  }
}

void MarketView::OnRestockClicked() {
  const auto* service = store->GetService(_restockService);
  if (!service) return;
  MarketPrice price = MarketPrice::Of(*service, *store);
  if (price.IsAffordable(this) && store->buyService(*service, 1)) price.PlaySound();
}

void MarketRestock::OnBuyService(const monetisation::ServiceObject&,
                                 const monetisation::NStoreObject& store, std::span<const double>,
                                 std::span<const monetisation::NCurrency>) {
  // The next visit finds new goods; a market that is open shows them now.
  engine::Platform::Current().preferences.Delete(store.StorePref());
  // The deletion has to come first, or the open market could set itself up from the old record.
  if (auto* market = engine::FindFirst<MarketView>()) market->OnTimeUp();
}

}  // namespace screens
