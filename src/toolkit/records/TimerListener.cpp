#include "toolkit/records/TimerListener.h"

#include "engine/ui/Label.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/records/TimersController.h"

namespace toolkit {

constexpr double kRefreshSeconds = 0.2;

void TimerListener::LoadTimer() {
  Forget();
  _currentTimer = TimersController::Instance()->GetTimer(_timerId);
  if (!_currentTimer) return;
  _lastUpdate = -kRefreshSeconds;
  _currentTimer->Updated.Add(this, &TimerListener::OnUpdated);
  _currentTimer->Completed.Add(this, &TimerListener::Forget);
}

void TimerListener::OnUpdated(Timer::UpdateArgs args) {
  double now = engine::Time::SinceStartup();
  if (now - _lastUpdate < kRefreshSeconds) return;
  _lastUpdate = now;
  if (_txtTimer) _txtTimer->SetText(Extensions::DisplayTimeStandard(args.RemainingSpan()));
}

// The text keeps its last value.
void TimerListener::Forget() {
  if (!_currentTimer) return;
  _currentTimer->Updated.Remove(this, &TimerListener::OnUpdated);
  _currentTimer->Completed.Remove(this, &TimerListener::Forget);
  _currentTimer.reset();
}

ENGINE_TYPE(TimerListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_timerId, _txtTimer);
  ENGINE_METHODS(LoadTimer);
}

}  // namespace toolkit
