/*
 * Describes the fields of the small item records to the engine and gives three of them a short
 * text form. A FromText handler fills the record it is handed and returns whether the text was
 * understood; names and icons take any text, while prices go through ParseAmount.
 */
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"
#include "inn/records/DrawableData.h"
#include "inn/records/NameData.h"
#include "inn/records/PurchaseData.h"
#include "inn/records/ReputationData.h"

namespace inn {

namespace {

struct Unit {
  std::string_view name;
  CurrencyType currency;
};
constexpr Unit kUnits[] = {
    {"coins", CurrencyType::SoftCurrency}, {"gems", CurrencyType::HardCurrency},
    {"tickets", CurrencyType::AdTicket},   {"reputation", CurrencyType::Reputation},
    {"days", CurrencyType::DailyReward},   {"spins", CurrencyType::Roulette},
    {"money", CurrencyType::IAP},
};

// An empty text is blank too, as the search then finds nothing.
bool IsBlank(const std::string& text) {
  return text.find_first_not_of(" \t\r\n") == std::string::npos;
}

}  // namespace

std::optional<PurchaseData> ParseAmount(std::string_view text) {
  if (text == "free") return PurchaseData(0, CurrencyType::Free);
  // "250 coins" splits at the first blank into 250 and "coins". The rest must equal a unit
  // exactly, so a second blank, a capital letter or an unknown unit gives no price.
  size_t blank = text.find(' ');
  if (blank == std::string_view::npos) return std::nullopt;
  std::optional<double> amount = engine::ParseDouble(text.substr(0, blank));
  if (!amount) return std::nullopt;
  for (const Unit& unit : kUnits) {
    if (text.substr(blank + 1) == unit.name) return PurchaseData(*amount, unit.currency);
  }
  return std::nullopt;
}

ENGINE_TYPE(NameData) {
  ENGINE_FIELDS(_name, _description);
  type.FromText([](void* record, std::string_view text) {
    auto& names = *static_cast<NameData*>(record);
    names._name = text;
    names._description = names._name + "Description";
    return true;
  });
}

bool NameData::IsValid() const {
  // Either text is enough.
  return !IsBlank(_name) || !IsBlank(_description);
}

ENGINE_TYPE(DrawableData) {
  ENGINE_FIELDS(_inGameVisuals, _icon, _smallIcon);
  type.FromText([](void* record, std::string_view text) {
    static_cast<DrawableData*>(record)->_icon = text;
    return true;
  });
}

ENGINE_TYPE(PurchaseData) {
  ENGINE_FIELDS(_price, _currencyType);
  type.FromText([](void* record, std::string_view text) {
    std::optional<PurchaseData> price = ParseAmount(text);
    // Assigned only on success, so a text that can't be read leaves the record as it was.
    if (price) *static_cast<PurchaseData*>(record) = *price;
    return price.has_value();
  });
}

ENGINE_TYPE(PurchaseDataDual) {
  ENGINE_FIELDS(_price1, _price2);
}

ENGINE_TYPE(ReputationData) {
  ENGINE_FIELDS(_reputationIncrease, _tipsIncrease, _storageAmount, _extraIncome, _visitsConversion,
                _fishingSkills);
}

}  // namespace inn
