#pragma once

#include "engine/platform/DateTime.h"
#include "inn/economy/ProgressionData.h"
#include "inn/messages/GameplayMessages.h"

namespace screens {

// Picks the moments to ask for a rating: after a new level or zone, not too early in the game, not
// too often, and not again in a version that was rated.
class CustomRateMeController : public engine::Component {
 public:
  struct RateMeRequested : toolkit::IEvent {};

  void AskReview();
  static bool AreCurrentAndPreviousMayorVersionEquals();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(CustomRateMeController);
  // Once the celebration of what was reached is over.
  engine::Routine AskLater();
  void OnLevelUpdated(inn::ProgressionData&) { AskReview(); }
  void OnZoneUnlocked(toolkit::IEventPublisher*, const inn::ZoneUnlocked&) { AskReview(); }
  void OnRequested(toolkit::IEventPublisher*, const RateMeRequested&);

  int _levelToShowRateMe = 2;
  int _minutesBetweenAppearance = 3;
  engine::DateTime _lastTimeShown;  // UTC
};

// Bind a button to `OnOpenRateMeClicked`.
class RateMeShortcut : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnOpenRateMeClicked();
};

}  // namespace screens
