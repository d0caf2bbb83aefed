#include "screens/hud/CounterAmountView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/GameRun.h"
#include "inn/messages/EconomyMessages.h"
#include "toolkit/Extensions.h"

namespace screens {

ENGINE_TYPE(CounterAmountView) {
  type.Base<engine::Component>();
  type.Field("TipsFull", &CounterAmountView::TipsFull);
  type.Field("TipsIncreased", &CounterAmountView::TipsIncreased);
  type.Field("_counter", &CounterAmountView::_counter);
  type.Field("_txtTips", &CounterAmountView::_txtTips);
  type.Field("_updateDuration", &CounterAmountView::_updateDuration);
  type.Field("_roundToInt", &CounterAmountView::_roundToInt);
  type.Method("OnTipsClicked", &CounterAmountView::OnTipsClicked);
}

void CounterAmountView::OnStart() {
  if (_counter) _currentCounter = inn::TipsCounter::GetCounter(_counter->Name());
  if (_currentCounter)
    _currentCounter->TipsCountChanged.Add(this, &CounterAmountView::OnTipsChanged);
}

void CounterAmountView::OnDestroy() {
  if (_currentCounter) {
    _currentCounter->TipsCountChanged.Remove(this, &CounterAmountView::OnTipsChanged);
  }
}

void CounterAmountView::OnTipsClicked() {
  toolkit::EventBus::Instance().PublishEvent(this, inn::TipsClicked{.Counter = this});
}

void CounterAmountView::OnTipsChanged(double value) {
  if (value > 0) TipsIncreased.Invoke();
  TipsFull.Invoke(_currentCounter->Tips() >= _currentCounter->TipsCapacity());
  if (!IsActiveAndEnabled()) {
    _currentValue = value;
    Show();
    return;
  }
  StopAllRoutines();
  StartRoutine(CountTo(value));
}

engine::Routine CounterAmountView::CountTo(double value) {
  double start = std::max(_currentValue, 0.0);
  for (float elapsed = 0; elapsed < _updateDuration;) {
    _currentValue = toolkit::Extensions::Lerp(start, value, elapsed / _updateDuration);
    if (_roundToInt) _currentValue = std::floor(_currentValue);
    Show();
    elapsed += static_cast<float>(engine::Time::Delta());
    co_await engine::NextFrame();
  }
  _currentValue = value;
  Show();
}

void CounterAmountView::Show() {
  if (_txtTips) _txtTips->SetText(toolkit::Extensions::DisplayNumber(_currentValue));
}

}  // namespace screens
