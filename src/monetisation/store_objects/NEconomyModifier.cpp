/*
 * Decides whether a price rule holds at a date and works out the prices it makes. A rule needs
 * both its time and its variable condition, and the price functions don't check either, so callers
 * evaluate first.
 */
#include "monetisation/store_objects/NEconomyModifier.h"

#include "engine/core/Type.h"
#include "engine/platform/Rounding.h"

namespace monetisation {

ENGINE_TYPE(NEconomyModifier) {
  ENGINE_FIELDS(name, available, costAdditive, costPriceMultiplier, costAdditiveAmount,
                sellAdditive, sellpriceMultiplier, sellAdditiveAmount, timeLapse, variable);
}

bool NEconomyModifier::Evaluate(engine::DateTime date) const {
  return timeLapse.Evaluate(date) && variable.Evaluate();
}

bool NEconomyModifier::Evaluate(engine::DateTime date, const std::vector<double>& costs,
                                std::vector<double>& price) const {
  // The prices are filled in even when the result is false.
  price = GetPrices(costs);
  return Evaluate(date);
}

std::vector<double> NEconomyModifier::GetPrices(const std::vector<double>& costs) const {
  std::vector<double> prices;
  for (double cost : costs) {
    // Each price is cut separately: 15 at a multiplier of 0.5 is 7.5 and becomes 7.
    prices.push_back(engine::TruncateToInt(static_cast<double>(PriceOf(cost))));
  }
  return prices;
}

float NEconomyModifier::PriceOf(double cost) const {
  // In single precision 70% of 100 is 70; in double precision it would be a little less.
  auto amount = static_cast<float>(cost);
  return costAdditive ? amount + costAdditiveAmount : amount * costPriceMultiplier;
}

int LastApplying(const std::vector<NEconomyModifier>& modifiers, engine::DateTime date) {
  // The search runs from the back, so later rules win: if 0 and 1 of three apply, the result is 1.
  // An empty list starts at -1 and skips the loop.
  int index = static_cast<int>(modifiers.size()) - 1;
  while (index >= 0 && !modifiers[static_cast<size_t>(index)].Evaluate(date)) --index;
  return index;
}

}  // namespace monetisation
