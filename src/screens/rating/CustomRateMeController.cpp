/*
 * Leads to the rating prompt by two paths. Level and zone events go through AskReview, whose
 * checks must pass before AskLater waits for a free moment and asks; a click on RateMeShortcut
 * publishes a request that OnRequested answers at once, without those checks. Both paths stamp
 * _lastTimeShown, so a request by hand also delays the next automatic one.
 */
#include "screens/rating/CustomRateMeController.h"

#include "engine/app/Platform.h"
#include "framework/tools/Tovra.h"
#include "inn/economy/EconomyManager.h"
#include "monetisation/RateMeManager.h"
#include "screens/popups/PopUpUtilities.h"

namespace screens {

using framework::Tovra;
using inn::EconomyManager;
using monetisation::RateMeManager;
using toolkit::EventBus;

ENGINE_TYPE(CustomRateMeController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_levelToShowRateMe, _minutesBetweenAppearance);
}

ENGINE_TYPE(RateMeShortcut) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OnOpenRateMeClicked);
}

namespace {

std::string RatedVersion() {
  return engine::Platform::Current().preferences.GetText("RateManager_VersionLastRated");
}

engine::DateTime Now() {
  return engine::Platform::Current().clock->UtcNow();
}

}  // namespace

void RateMeShortcut::OnOpenRateMeClicked() {
  EventBus::Instance().PublishEvent(this, CustomRateMeController::RateMeRequested{});
}

void CustomRateMeController::OnStart() {
  EventBus::Instance().SubscribeListener(this, &CustomRateMeController::OnZoneUnlocked);
  EventBus::Instance().SubscribeListener(this, &CustomRateMeController::OnRequested);
  EconomyManager::Instance()->Progression().LevelUpdated.Add(
      this, &CustomRateMeController::OnLevelUpdated);
}

bool CustomRateMeController::AreCurrentAndPreviousMayorVersionEquals() {
  // An empty text means that no rated version is stored, which counts as different from the
  // current one.
  std::string rated = RatedVersion();
  return !rated.empty() && RateMeManager::MajorMinor(rated) ==
                               RateMeManager::MajorMinor(RateMeManager::CurrentVersion());
}

void CustomRateMeController::AskReview() {
  if (EconomyManager::Instance()->Progression().CurrentLevel() < _levelToShowRateMe) return;
  // With the default of 3, a level gained 2.5 minutes after the last stamp is passed over, and one
  // gained after 3 minutes goes on.
  if ((Now() - _lastTimeShown).TotalMinutes() < _minutesBetweenAppearance) return;
  if (AreCurrentAndPreviousMayorVersionEquals()) return;
  // A stored version that gets this far differs from the current one, so the flag set for it is
  // cleared; with nothing stored the flag stays as it is.
  if (!RatedVersion().empty()) {
    engine::Platform::Current().preferences.SetInt("RateManager_DontShow", 0);
  }
  // Stamped before the wait, so that another level or zone reached meanwhile does not start a
  // second routine within the interval.
  _lastTimeShown = Now();
  StartRoutine(AskLater());
}

engine::Routine CustomRateMeController::AskLater() {
  co_await engine::Until([] { return PopUpUtilities::CanOpenPopUp(true); });
  if (auto* manager = Tovra::RateMe()) manager->AskForReview();
}

void CustomRateMeController::OnRequested(toolkit::IEventPublisher*, const RateMeRequested&) {
  if (auto* manager = Tovra::RateMe()) manager->AskForReviewNow();
  _lastTimeShown = Now();
}

}  // namespace screens
