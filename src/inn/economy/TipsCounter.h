#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "inn/ValueEvent.h"
#include "inn/economy/AdType.h"

namespace framework {
class VariableBase;
}

namespace inn {

class CharacterData;
class FurnitureData;
class TipsCalculator;

// A counter that fills with tips until the player collects them.
class TipsCounter : public engine::Component {
 public:
  TipsCounter();

  // By the name of the counter's furniture. The first one registered counts.
  static TipsCounter* GetCounter(const std::string& id);
  static void RegisterCounter(const std::string& id, TipsCounter* counter);
  // What the counter "ReceptionCounter" earns: the measure of every dynamic reward.
  static double ReceptionTipsPerMinute();

  ValueEvent<double> TipsCountChanged;

  double Tips() const;
  void SetTips(double tips);
  double TipsCapacity() const;
  void AddTips(double amount);
  // Pays them, with the bellboy's bonus, from the place in the interface.
  void ClaimTips(engine::Vec2 position, int multiplier);

  inn::AdType AdType() const { return _adType; }
  inn::TipsCalculator* TipsCalculator() const { return _tipsCalculator; }
  void SetTipsCalculator(inn::TipsCalculator* calculator);

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(TipsCounter);
  framework::VariableBase* Variable() const;

  std::string _tipsCounterVar;
  engine::Ref<FurnitureData> _counter;
  engine::Ref<CharacterData> _bellboy;
  inn::AdType _adType = inn::AdType::CollectedTipsLobby;
  mutable framework::VariableBase* _variable = nullptr;
  engine::Ref<inn::TipsCalculator> _tipsCalculator;
};

}  // namespace inn
