#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/TipsCounter.h"
#include "toolkit/core/EventBus.h"

namespace screens {

// The tips in a counter. A tap asks to collect them.
class CounterAmountView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  engine::BoundEvent<bool> TipsFull;  // at every change
  engine::BoundEvent<> TipsIncreased;

  // None when no such counter is registered.
  inn::TipsCounter* CurrentCounter() const { return _currentCounter; }
  void OnTipsClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(CounterAmountView);
  void OnTipsChanged(double value);
  engine::Routine CountTo(double value);
  void Show();

  engine::Ref<inn::FurnitureData> _counter;
  engine::Ref<engine::Label> _txtTips;
  engine::Ref<inn::TipsCounter> _currentCounter;
  double _currentValue = -1;
  float _updateDuration = 0.3f;
  bool _roundToInt = false;
};

}  // namespace screens
