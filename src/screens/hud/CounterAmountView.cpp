/*
 * Shows the tips of a counter and lets the number run to each new amount. OnStart finds the
 * counter by the name of its FurnitureData, and OnTipsChanged raises the bound events, then either
 * sets the number at once or starts CountTo. _currentValue is the number on display, so a count
 * that is cut short goes on from where it stood.
 */
#include "screens/hud/CounterAmountView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/GameRun.h"
#include "inn/messages/EconomyMessages.h"
#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_TYPE(CounterAmountView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(TipsFull, TipsIncreased, _counter, _txtTips, _updateDuration, _roundToInt);
  ENGINE_METHODS(OnTipsClicked);
}

void CounterAmountView::OnStart() {
  if (_counter) _currentCounter = inn::TipsCounter::GetCounter(_counter->Name());
  if (_currentCounter)
    _currentCounter->TipsCountChanged.Add(this, &CounterAmountView::OnTipsChanged);
}

void CounterAmountView::OnTipsClicked() {
  toolkit::EventBus::Instance().PublishEvent(this, inn::TipsClicked{.Counter = this});
}

void CounterAmountView::OnTipsChanged(double value) {
  if (value > 0) TipsIncreased.Invoke();
  TipsFull.Invoke(_currentCounter->Tips() >= _currentCounter->TipsCapacity());
  // No routine would count on a disabled view, so the number jumps.
  if (!IsActiveAndEnabled()) {
    _currentValue = value;
    Show();
    return;
  }
  StopAllRoutines();
  StartRoutine(CountTo(value));
}

engine::Routine CounterAmountView::CountTo(double value) {
  // _currentValue is -1 before the first change; the count then starts at 0.
  double start = std::max(_currentValue, 0.0);
  for (float elapsed = 0; elapsed < _updateDuration;) {
    _currentValue = toolkit::Extensions::Lerp(start, value, elapsed / _updateDuration);
    // From 0 to 5, half the duration gives 2.5, shown as 2.
    if (_roundToInt) _currentValue = std::floor(_currentValue);
    Show();
    elapsed += static_cast<float>(engine::Time::Delta());
    co_await engine::NextFrame();
  }
  // The loop ends before it reaches the full amount, and does not run at all for a duration of 0.
  _currentValue = value;
  Show();
}

void CounterAmountView::Show() {
  if (_txtTips) _txtTips->SetText(toolkit::Extensions::DisplayNumber(_currentValue));
}

}  // namespace screens
