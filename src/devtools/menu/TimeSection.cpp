/*
 * Shows the real and the shifted time on each frame and shifts the game's clock by the days and
 * hours typed. Both fields are parsed and checked together before NTimeManager gets the shift.
 */
#include "devtools/menu/TimeSection.h"

#include <optional>

#include "devtools/cheats/CheatsManager.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/time/CastleTime.h"
#include "framework/time/NTimeManager.h"

namespace devtools {

using framework::NTimeManager;

// Whatever is added to today stays a date.
constexpr int kMostDays = 365 * 1000;

ENGINE_TYPE(TimeCheatsUISection) {
  type.Base<CheatsUISection>();
  ENGINE_FIELDS(currentTimeText, overwrittenTimeText, daysInputField, hoursInputField);
  ENGINE_METHODS(OnOverwriteHoursButtonClick, OnResetTimeButtonClick, OnReloadSceneButtonClick);
}

static std::string Shown(engine::DateTime time) {
  return engine::FormatDate(time, "dd/MM/yyyy hh:mm tt");
}

void TimeCheatsUISection::OnStart() {
  NTimeManager::OverwriteCurrentTime(engine::TimeSpan(0));
}

void TimeCheatsUISection::OnFrame() {
  currentTimeText->SetText("Current: " + Shown(framework::CastleTime::Now()));
  overwrittenTimeText->SetText("Overwritten: " + Shown(NTimeManager::CurrentTime()));
}

// An empty field counts as 0, so days can be given without hours. Text that is no number gives
// nothing, and the click then changes nothing.
static std::optional<int> Typed(const engine::InputField& field) {
  return field.Text().empty() ? 0 : engine::ParseInt(field.Text());
}

void TimeCheatsUISection::OnOverwriteHoursButtonClick() {
  std::optional<int> days = Typed(*daysInputField), hours = Typed(*hoursInputField);
  // The sizes are added whatever their signs, in 64 bits so that the lowest int has an absolute
  // value too. With 364999 days, 48 hours make 365001 and are refused, while 47 hours count as one
  // day and pass.
  if (!days || !hours || std::abs(int64_t{*days}) + std::abs(int64_t{*hours}) / 24 > kMostDays)
    return;
  NTimeManager::OverwriteCurrentTime(engine::TimeSpan(*days, *hours, 0, 0));
  NotifyResult("Time Overwritten");
}

void TimeCheatsUISection::OnResetTimeButtonClick() {
  NTimeManager::OverwriteCurrentTime(engine::TimeSpan(0));
  NotifyResult("Time Reset");
}

void TimeCheatsUISection::OnReloadSceneButtonClick() {
  NotifyResult("Scene Reloaded");
  CheatsManager::ReloadScene();
}

}  // namespace devtools
