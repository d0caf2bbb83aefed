#pragma once

#include <string>
#include <vector>

#include "monetisation/store_objects/NTimeModifier.h"
#include "monetisation/store_objects/NVarModifier.h"

namespace monetisation {

// Changes prices, and says whether the thing can be bought, while its conditions hold.
class NEconomyModifier {
 public:
  bool Evaluate(engine::DateTime date) const;
  bool Evaluate(engine::DateTime date, const std::vector<double>& costs,
                std::vector<double>& price) const;
  // Whole numbers; may be negative.
  std::vector<double> GetPrices(const std::vector<double>& costs) const;
  // One amount, not cut to a whole number.
  float PriceOf(double cost) const;

  const std::string& Name() const { return name; }
  bool Available() const { return available; }
  bool CostAdditive() const { return costAdditive; }
  float CostAdditiveAmount() const { return costAdditiveAmount; }
  float CostPriceMultiplier() const { return costPriceMultiplier; }
  bool SellAdditive() const { return sellAdditive; }
  float SellAdditiveAmount() const { return sellAdditiveAmount; }
  float SellpriceMultiplier() const { return sellpriceMultiplier; }

  std::string name;
  bool available = true;
  bool costAdditive = false;
  float costPriceMultiplier = 1;
  float costAdditiveAmount = 0;
  bool sellAdditive = false;
  float sellpriceMultiplier = 1;
  float sellAdditiveAmount = 0;
  NTimeModifier timeLapse;
  NVarModifier variable;
};

// Position of the last one that applies, or -1.
int LastApplying(const std::vector<NEconomyModifier>& modifiers, engine::DateTime date);

}  // namespace monetisation
