/*
 * Shows the time manager's clock and its offset in up to two labels, refreshed at each fixed step,
 * and lets an offset in hours be entered. A check box shows or hides the first label.
 */
#include "toolkit/debug/TimeDebug.h"

#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/time/NTimeManager.h"

namespace toolkit {

using framework::NTimeManager;

void TimeDebug::OnEnable() {
  if (!checkTimer) return;
  // The box takes on the clock's present state silently, since this is not a change made by the
  // user.
  checkTimer->SetOnWithoutNotice(DateTimeUI && DateTimeUI->Owner()->IsActive());
  checkTimer->onChanged.Add(WhileEnabled(this), &TimeDebug::ShowClock);
}

void TimeDebug::ShowClock(bool show) {
  if (DateTimeUI) DateTimeUI->Owner()->SetActive(show);
}

void TimeDebug::OnFixedStep() {
  engine::TimeSpan offset = NTimeManager::OverwrittenTime();
  std::string text = engine::FormatDate(NTimeManager::CurrentTime(), "yyyy/MM/dd HH:mm:ss") + " (" +
                     (offset.Hours() > 0 ? "+" : "") + engine::ToText(offset) + ")";
  for (engine::Label* label : {DateTimeUI.Get(), DateTime.Get()}) {
    if (label) label->SetText(text);
  }
}

void TimeDebug::OverwriteHours() {
  if (!OverwritenHours) return;
  engine::Log::Info("{}", OverwritenHours->Text());
  std::optional<int32_t> hours = engine::ParseInt(OverwritenHours->Text());
  // Text that is no whole number leaves the time as it was.
  if (!hours) return;
  engine::Log::Info("{}", *hours);
  NTimeManager::OverwriteCurrentTime(engine::TimeSpan(0, *hours, 0, 0));
}

ENGINE_TYPE(TimeDebug) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(DateTimeUI, DateTime, OverwritenHours, checkTimer);
  ENGINE_METHODS(OverwriteHours);
}

}  // namespace toolkit
