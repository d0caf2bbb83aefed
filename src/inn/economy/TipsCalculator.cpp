/*
 * Credits tips for the time that has passed since a saved moment. One routine multiplies the rate
 * of the unlocked furniture by the minutes elapsed, moves the saved moment to now and adds the
 * result to the counters. Because that moment is in the save, the first pass after a start covers
 * the absence as well.
 */
#include "inn/economy/TipsCalculator.h"

#include "engine/app/Platform.h"
#include "engine/platform/Rounding.h"
#include "framework/save/SaveManager.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/TipsCounter.h"

namespace inn {

using engine::DateTime;
using framework::SaveManager;

ENGINE_TYPE(TipsCalculator) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_lastTimeUpdatedVar, _zones, _updateRate, _counters);
}

namespace {

DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}

}  // namespace

double TipsCalculator::GetTipsPerMinute() const {
  double sum = 0;
  for (const auto& zone : _zones) {
    if (!zone) continue;
    for (FurnitureData* item : zone->Furniture()) {
      if (!item->CurrentSkin() || !item->UnlockData().IsUnlocked()) continue;
      // Every unlocked skin of the item counts, not just the current one: two unlocked skins worth
      // 3 and 5 add 8.
      for (const auto& skin : item->Skins()) {
        if (skin->UnlockData().IsUnlocked()) sum += skin->ReputationData().TipsIncrease();
      }
    }
  }
  return sum;
}

DateTime TipsCalculator::LastTimeUpdated() const {
  return SaveManager::GetPersistentVariable<DateTime>(_lastTimeUpdatedVar, UtcNow());
}

double TipsCalculator::GetMinutesSinceLastUpdate() const {
  DateTime last = LastTimeUpdated();
  // An unset date counts as no time at all; subtracting it would yield centuries of tips.
  return last == DateTime::MinValue() ? 0 : (UtcNow() - last).TotalMinutes();
}

void TipsCalculator::OnEnable() {
  // Does nothing until OnStart has run, so the counters know their calculator before the first
  // credit.
  if (_hasStarted) StartRoutine(CreditTips());
}

void TipsCalculator::OnStart() {
  _hasStarted = true;
  for (const auto& counter : _counters) {
    if (counter) counter->SetTipsCalculator(this);
  }
  StartRoutine(CreditTips());
}

engine::Routine TipsCalculator::CreditTips() {
  while (true) {
    // Must be computed before the next line overwrites the saved moment, or the elapsed time would
    // be about zero.
    double tips = GetTipsPerMinute() * GetMinutesSinceLastUpdate();
    SaveManager::SetPersistentVariable(_lastTimeUpdatedVar, UtcNow());
    // A clock set back gives negative minutes, which credit nothing.
    if (tips > 0) {
      for (const auto& counter : _counters) {
        // Each counter gets the full amount; it is not divided among them. Halves round to the
        // even number: 2.5 gives 2, 3.5 gives 4.
        if (counter) counter->AddTips(engine::RoundHalfEven(tips));
      }
    }
    co_await engine::RealSeconds(static_cast<double>(_updateRate));
  }
}

}  // namespace inn
