#pragma once

#include <functional>
#include <vector>

#include "inn/catalog/Capabilities.h"

namespace screens {

// Calls back at whatever may turn a badge of products on or off: the player's coins and gems, and
// each product's ownership, availability, novelty and level.
class ProductWatch final : public engine::Tracked {
 public:
  using Products = std::vector<inn::ICatalogable*>;

  explicit ProductWatch(std::function<void()> changed) : _changed(std::move(changed)) {}

  // In place of what it followed so far.
  void Follow(const Products& products);
  void Stop() { _listening.End(); }

 private:
  void OnUnlock(inn::UnlockData&) { _changed(); }
  void OnUpgrade(inn::UpgradeData&) { _changed(); }
  void OnMoney(double) { _changed(); }

  std::function<void()> _changed;
  engine::Listening _listening;
};

}  // namespace screens
