#pragma once

#include <string>

#include "engine/core/Type.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace engine {
class Label;
}

namespace screens {

// Whether the player may know yet what a product is worth. A record, authored by its class.
class IRevealStatCondition {
 public:
  virtual ~IRevealStatCondition() = default;
  virtual bool ShouldRevealStat(inn::IReputationIncreaser* product) = 0;
};

// One of the things that a product adds to the inn; hidden when it adds none of it.
class ReputationIncreaserView : public ItemPropertyDisplayer {
 public:
  enum class ReputationProperty {
    Reputation,
    Tips,
    ExtraIncome,
    Storage,
    VisitsConversion,
    FishingSkills,
  };
  static constexpr const char* HiddenStatText = "???";

  void DisplayProperty(inn::ICatalogable* product) override {
    SetReputationIncreaser(dynamic_cast<inn::IReputationIncreaser*>(product));
  }
  void SetReputationIncreaser(inn::IReputationIncreaser* product);
  void RevealStat() { SetReputationIncreaser(_reputationIncreaser); }
  void HideStat();

 private:
  ENGINE_DESCRIBED(ReputationIncreaserView);

  ReputationProperty _reputationProperty = ReputationProperty::Reputation;
  engine::Ref<engine::Label> _txtProperty;
  engine::Owned<IRevealStatCondition> _revealCondition;
  engine::Ref<inn::IReputationIncreaser> _reputationIncreaser;
};

}  // namespace screens
