/*
 * Compares the local clock with the date in the save whenever the registered controller is
 * enabled, and lengthens a saved text by one "*" if the clock is behind. Mark turns the length of
 * that text into the form shown to support. OnCreate must come first, as it registers the instance
 * the others use.
 */
#include "monetisation/support/TimeTravelerController.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"

namespace monetisation {

using framework::SaveManager;

ENGINE_TYPE(TimeTravelerController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(markGuid, lastDateGuid);
}

static engine::Ref<TimeTravelerController>& Instance() {
  struct Live {
    engine::Ref<TimeTravelerController> controller;
  };
  return engine::State<Live>().controller;
}

void TimeTravelerController::OnCreate() {
  if (Instance()) {
    engine::Destroy(this);
  } else {
    Instance() = this;
  }
}

void TimeTravelerController::OnEnable() {
  if (Instance() == this) CompareDates();
}

std::string TimeTravelerController::Mark() {
  return Instance() ? Instance()->GetMarkString() : "";
}

std::string TimeTravelerController::GetMarkString() const {
  if (timeTravelerMark.empty()) return {};
  return "-(" + engine::ToText(timeTravelerMark.size()) + ")*";
}

void TimeTravelerController::CompareDates() {
  engine::Log::Info("{} ({}) - CompareDates", Name(), Type().name);
  if (markGuid.empty() || lastDateGuid.empty()) return;
  timeTravelerMark = SaveManager::GetPersistentVariable<std::string>(markGuid, timeTravelerMark);
  engine::DateTime now = engine::Platform::Current().clock->LocalNow();
  // With no date saved yet, `now` stands in for it, so a first run counts nothing.
  auto last = SaveManager::GetPersistentVariable<engine::DateTime>(lastDateGuid, now);
  if (last != engine::DateTime::MinValue() && last > now) {
    timeTravelerMark += "*";
    SaveManager::SetPersistentVariable(markGuid, timeTravelerMark);
  }
  // Saved even after a set-back. Otherwise one change from 12:00 to 11:00 would count again at
  // each enabling until noon had passed.
  SaveManager::SetPersistentVariable(lastDateGuid, now);
}

}  // namespace monetisation
