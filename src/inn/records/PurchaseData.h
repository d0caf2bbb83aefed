#pragma once

#include <optional>
#include <string_view>

#include "engine/core/Type.h"
#include "inn/economy/CurrencyType.h"

namespace inn {

// A price. Authored as "250 coins", "5 gems", "3 tickets", "2 days" (of daily rewards) or "free".
class PurchaseData {
 public:
  PurchaseData() = default;
  PurchaseData(double price, inn::CurrencyType currency) : _price(price), _currencyType(currency) {}

  double Price() const { return _price; }
  void SetPrice(double price) { _price = price; }
  inn::CurrencyType CurrencyType() const { return _currencyType; }
  void SetCurrencyType(inn::CurrencyType currency) { _currencyType = currency; }
  bool IsValid() const { return _price >= 0; }

 private:
  ENGINE_DESCRIBED(PurchaseData);
  double _price = 0;
  inn::CurrencyType _currencyType = inn::CurrencyType::SoftCurrency;
};

// Reads such a text.
std::optional<PurchaseData> ParseAmount(std::string_view text);

// Two prices to choose from.
class PurchaseDataDual {
 public:
  const PurchaseData& Price1() const { return _price1; }
  const PurchaseData& Price2() const { return _price2; }

 private:
  ENGINE_DESCRIBED(PurchaseDataDual);
  PurchaseData _price1;
  PurchaseData _price2;
};

}  // namespace inn
