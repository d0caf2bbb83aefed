/*
 * Answers what a store object costs, in which currencies, and whether it can be had on a date.
 * Prices start from costAmmounts and pass through a modifier if one applies; currencies are the
 * object's own or TradingManager's defaults. The accessors for a single amount or currency use the
 * first entry of each list. When a store is given, pricing and buying are left to it.
 */
#include "monetisation/store_objects/GenericObject.h"

#include <algorithm>

#include "engine/graphics/Sprite.h"
#include "engine/platform/Rounding.h"
#include "framework/inventory/InventoryItemData.h"
#include "framework/save/SaveManager.h"
#include "monetisation/store_objects/NStoreObject.h"
#include "monetisation/store_objects/TradingManager.h"

namespace monetisation {

ENGINE_TYPE(GenericObject) {
  ENGINE_FIELDS(available, costAmmounts, defaultCurrency, costCurrencies, modifiers, nameKey,
                descriptionKey);
}

namespace {
template <class Match>
int LastMatch(const std::vector<NCurrency>& currencies, Match matches) {
  // Searches from the end and gives -1 for an empty list or no match. Of several matches the last
  // one wins: matches at 1 and 3 give 3.
  int index = static_cast<int>(currencies.size()) - 1;
  while (index >= 0 && !matches(currencies[static_cast<size_t>(index)])) --index;
  return index;
}
}  // namespace

int FindCurrency(const std::vector<NCurrency>& currencies, const NCurrency& currency) {
  // Compares addresses, not contents: the argument must be an element of this very vector, and an
  // equal copy gives -1.
  return LastMatch(currencies, [&](const NCurrency& each) { return &each == &currency; });
}

int FindCurrency(const std::vector<NCurrency>& currencies,
                 const framework::InventoryItemData& item) {
  return LastMatch(currencies, [&](const NCurrency& each) {
    // The kind is tested along with the id, so a variable with the same guid does not match an
    // item.
    return each.isInventoryItem() && each.guid == item.UniqueID();
  });
}

int FindCurrency(const std::vector<NCurrency>& currencies,
                 const framework::VariableBase& variable) {
  return LastMatch(currencies, [&](const NCurrency& each) {
    return each.isVariable() && each.GetGuid() == variable.IdVariable();
  });
}

int GenericObject::costAmmount() const {
  return costAmmounts.empty() ? 0 : engine::TruncateToInt(costAmmounts.front());
}

void GenericObject::SetcostAmmount(double amount) {
  // front() on an empty vector is undefined, so a first entry is made before it is set.
  if (costAmmounts.empty()) costAmmounts.resize(1);
  costAmmounts.front() = amount;
}

std::string GenericObject::currency() const {
  return costCurrencies.empty() ? "" : costCurrencies.front().guid;
}

void GenericObject::Setcurrency(const std::string& variable) {
  if (costCurrencies.empty()) costCurrencies.resize(1);
  // Replaces the first currency and keeps the others, whereas InitilizeCurrencies drops the whole
  // list.
  costCurrencies.front() =
      NCurrency(framework::SaveManager::GetPersistentVariableBase(std::string_view(variable)));
}

const std::vector<NCurrency>& GenericObject::Currencies() const {
  // With defaultCurrency set, costCurrencies is ignored, and changes made by Setcurrency don't
  // show here. The result is a reference, so it must not outlive the list behind it.
  return defaultCurrency ? TradingManager::GetDefaultCurrencies() : costCurrencies;
}

std::vector<double> GenericObject::CurrencyValues() const {
  std::vector<double> values;
  for (const NCurrency& each : Currencies()) values.push_back(each.GetValue());
  return values;
}

void GenericObject::SetCurrencyValues(const std::vector<double>& values) const {
  const auto& currencies = Currencies();
  // Stops at the shorter list: three values for two currencies set two, and the third is dropped.
  // The order must be that of CurrencyValues.
  for (size_t i = 0; i < std::min(values.size(), currencies.size()); ++i) {
    currencies[i].SetValue(values[i]);
  }
}

void GenericObject::InitilizeCurrencies(const framework::VariableBase* currencyVar) {
  costCurrencies = {NCurrency(currencyVar)};
}

const NEconomyModifier* GenericObject::GetModifier(engine::DateTime date) const {
  int applying = EvaluateModifiers(date);
  // A negative index means that no modifier applies. The pointer leads into `modifiers`, so it is
  // good only until that list changes.
  return applying < 0 ? nullptr : &modifiers[static_cast<size_t>(applying)];
}

bool GenericObject::isAvailable(engine::DateTime date) const {
  if (!available) return false;
  // The object's own flag comes first, and no modifier can overrule a false. After that the first
  // modifier in list order that holds on the date decides: if the first and third hold, the third
  // is not asked. With none, the object is available.
  auto first = std::ranges::find_if(
      modifiers, [&](const NEconomyModifier& modifier) { return modifier.Evaluate(date); });
  return first == modifiers.end() || first->available;
}

std::vector<double> GenericObject::GetPurchasePrices(engine::DateTime date) const {
  const NEconomyModifier* modifier = GetModifier(date);
  // Without a modifier the base prices are given unchanged, as a copy the caller may alter.
  return modifier ? modifier->GetPrices(costAmmounts) : costAmmounts;
}

int GenericObject::GetPurchasePrice(engine::DateTime date) const {
  std::vector<double> prices = GetPurchasePrices(date);
  // Gives the first price alone; 0 can also mean that there are no prices at all.
  return prices.empty() ? 0 : engine::TruncateToInt(prices.front());
}

std::vector<double> GenericObject::GetPurchasePrices(const NStoreObject& store,
                                                     engine::DateTime date) const {
  return store.GetPrice(*this, date);
}

bool GenericObject::TryBuy(NStoreObject& fromStore, int quantity) const {
  return fromStore.TryBuy(*this, quantity);
}

}  // namespace monetisation
