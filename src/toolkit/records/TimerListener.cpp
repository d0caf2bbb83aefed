/*
 * Follows one timer, looked up by id, and writes its remaining time to a label until it completes.
 */
#include "toolkit/records/TimerListener.h"

#include "engine/ui/Label.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/records/TimersController.h"

namespace toolkit {

constexpr double kRefreshSeconds = 0.2;

void TimerListener::LoadTimer() {
  // Ends the earlier listening, so that loading twice doesn't subscribe twice.
  Forget();
  auto timer = TimersController::Instance()->GetTimer(_timerId);
  if (!timer) return;
  // Lets the first update through, even at time 0.
  _lastUpdate = -kRefreshSeconds;
  timer->Updated.Add(While(_ofTimer, this), &TimerListener::OnUpdated);
  timer->Completed.Add(While(_ofTimer, this), &TimerListener::Forget);
}

void TimerListener::OnUpdated(Timer::UpdateArgs args) {
  double now = engine::Time::SinceStartup();
  // Limits the text to about five changes a second, however often the timer updates.
  if (now - _lastUpdate < kRefreshSeconds) return;
  _lastUpdate = now;
  if (_txtTimer) _txtTimer->SetText(Extensions::DisplayTimeStandard(args.RemainingSpan()));
}

ENGINE_TYPE(TimerListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_timerId, _txtTimer);
  ENGINE_METHODS(LoadTimer);
}

}  // namespace toolkit
