#pragma once

#include "engine/core/Asset.h"
#include "engine/platform/DateTime.h"
#include "inn/catalog/Capabilities.h"
#include "inn/economy/RewardData.h"

namespace inn {

// A package that the shop sells.
class IapProduct : public engine::DataAsset, public ICatalogable, public IRewardable {
 public:
  // Whether it is on offer for a time, counted from its first showing, or on certain dates.
  enum class TemporalType { None, Expirable, DatedEvent };

  // On offer now.
  virtual bool IsAvailable() = 0;
  virtual TemporalType TempType() const { return TemporalType::None; }
  // Zero for a product that stays.
  virtual engine::TimeSpan GetTimedProductRemainingTime() { return {}; }

  const inn::RewardableData& RewardableData() const override { return _rewardableData; }
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }

 protected:
  inn::RewardableData _rewardableData;
  engine::Ref<engine::Object> _owner;
};

}  // namespace inn
