#pragma once

#include "engine/core/Asset.h"

namespace inn {

// The reward of each day.
class DailyRewardsManager : public engine::DataAsset {
 public:
  // Counts the rewards claimed, not the days that passed.
  virtual int GetCurrentDay() = 0;
};

}  // namespace inn
