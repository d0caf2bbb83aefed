#pragma once

#include <string>
#include <vector>

#include "monetisation/store_objects/NCurrency.h"
#include "monetisation/store_objects/NEconomyModifier.h"

namespace engine {
class Sprite;
}

namespace monetisation {

class NStoreObject;

// Position of the last currency that stands for the same, or -1. A currency itself is found by
// identity only.
int FindCurrency(const std::vector<NCurrency>& currencies, const NCurrency& currency);
int FindCurrency(const std::vector<NCurrency>& currencies,
                 const framework::InventoryItemData& item);
int FindCurrency(const std::vector<NCurrency>& currencies, const framework::VariableBase& variable);

// Something that stores sell: a product or a service.
class GenericObject {
 public:
  virtual ~GenericObject() = default;

  // Of the first currency, as a whole number.
  int costAmmount() const;
  void SetcostAmmount(double amount);
  // The GUID of its first own currency; set by a variable's GUID or "Collection:Variable".
  std::string currency() const;
  void Setcurrency(const std::string& variable);

  // What it is paid in: its own currencies or the catalog's.
  const std::vector<NCurrency>& Currencies() const;
  // The balances in each of them.
  std::vector<double> CurrencyValues() const;
  void SetCurrencyValues(const std::vector<double>& values) const;
  // From now on it has this currency of its own.
  virtual void InitilizeCurrencies(const framework::VariableBase* currencyVar);
  template <class Wanted>
  int findCostCurrency(const Wanted& wanted) const {
    return FindCurrency(costCurrencies, wanted);
  }

  // Its own rules: the last one that applies sets the price, the first one the availability.
  int EvaluateModifiers(engine::DateTime date) const { return LastApplying(modifiers, date); }
  const NEconomyModifier* GetModifier(engine::DateTime date) const;
  bool isAvailable(engine::DateTime date) const;
  std::vector<double> GetPurchasePrices(engine::DateTime date) const;
  int GetPurchasePrice(engine::DateTime date) const;
  std::vector<double> GetPurchasePrices(const NStoreObject& store, engine::DateTime date) const;
  bool TryBuy(NStoreObject& fromStore, int quantity) const;

  virtual std::string Name() const { return {}; }
  virtual engine::Sprite* Picture() const { return nullptr; }
  // Its id in the trading catalog, or -1.
  virtual int index() const { return -1; }

  bool available = true;                // false makes it unavailable everywhere
  std::vector<double> costAmmounts{0};  // one for each currency
  bool defaultCurrency = true;
  std::vector<NCurrency> costCurrencies{NCurrency()};
  std::vector<NEconomyModifier> modifiers;
  std::string nameKey, descriptionKey;
};

}  // namespace monetisation
