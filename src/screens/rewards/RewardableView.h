#pragma once

#include <vector>

#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace inn {
class RewardData;
}

namespace screens {

class RewardPayoutView;

// What a reward holds, as far as there are slots for it: first the money, then the characters.
class RewardableView : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;
  // None empties the slots.
  void LoadRewardData(const inn::RewardData* reward);

 private:
  ENGINE_DESCRIBED(RewardableView);

  std::vector<engine::Ref<RewardPayoutView>> _rewards;
  bool _showSpecialGuests = false;
};

}  // namespace screens
