/*
 * Runs one seat through Empty, Fishing, Hooked, RewardLoaded and back to Empty. StartFishing sets
 * a timer whose end calls CompleteFishing; PrepareFishingReward then stores the catch and
 * ReleaseFishing pays it. The last two refuse to act in the wrong status, which keeps the order.
 * Changes are announced both through StatusChanged and on the event bus, and the tally of fish is
 * saved as text.
 */
#include "house_activities/fishing/FishingSlot.h"

#include <cmath>
#include <utility>

#include "engine/app/Platform.h"
#include "engine/platform/TextForm.h"
#include "inn/economy/RewardsManager.h"

namespace house_activities {

ENGINE_ENUM(FishingSlot::FishingStatus, Empty, Fishing, Hooked, RewardLoaded);

ENGINE_TYPE_AS(FishingSlot::Record, FishingSlotRecord) {
  ENGINE_FIELDS(_status, _currentFishingCount, _startTimeTicks, _guestId, _unlockedFishesRecord,
                SmallFishRepetitionCount, MediumFishRepetitionCount, LargeFishRepetitionCount);
}

static engine::DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}

std::string FishingSlot::SlotId() const {
  return "FishingSlot" + engine::ToText(_id);
}

void FishingSlot::Initialize(const Record& record, float duration) {
  _guestId = record._guestId;
  _status = record._status;
  _currentFishingCount = record._currentFishingCount;
  _startTimeTicks = record._startTimeTicks;
  _durationInSeconds = duration;
  for (const std::string& entry : record._unlockedFishesRecord) {
    // "trout;2" becomes a count of 2. An entry without a semicolon is skipped, and an unreadable
    // count becomes 0. The first semicolon splits, so a fish's name must not contain one.
    size_t end = entry.find(';');
    if (end == std::string::npos) continue;
    _unlockedFishes[entry.substr(0, end)] = engine::ParseInt(entry.substr(end + 1)).value_or(0);
  }
  if (_status == FishingStatus::Fishing) {
    // With a wait of 600 seconds, a start 700 seconds ago completes at once. A start 200 seconds
    // ago gets a timer from the old start, with 400 seconds left.
    double elapsed = (UtcNow() - engine::DateTime(_startTimeTicks)).TotalSeconds();
    // More than a whole wait before its start, the device's clock was set back.
    if (std::abs(elapsed) >= _durationInSeconds) {
      CompleteFishing();
    } else {
      RegisterTimer();
    }
  }
  StatusChanged.Invoke(this);
}

std::vector<std::string> FishingSlot::UnlockedFishesRecord() const {
  std::vector<std::string> record;
  for (const auto& [fish, count] : _unlockedFishes) {
    record.push_back(fish + ";" + engine::ToText(count));
  }
  return record;
}

FishingSlot::Record FishingSlot::Save() const {
  return {_status,
          _currentFishingCount,
          _startTimeTicks,
          _guestId,
          UnlockedFishesRecord(),
          SmallFishRepetitionCount,
          MediumFishRepetitionCount,
          LargeFishRepetitionCount};
}

void FishingSlot::StartFishing(float duration, const std::string& guestId) {
  _durationInSeconds = duration;
  _status = FishingStatus::Fishing;
  _startTimeTicks = UtcNow().Ticks();
  _guestId = guestId;
  // Comes after the fields above, because the timer is built from the start and duration, and
  // FishingStarted goes out from inside this call.
  RegisterTimer();
  StatusChanged.Invoke(this);
}

void FishingSlot::RegisterTimer() {
  // One that was rushed in this frame may still be there.
  toolkit::TimersController::Instance()->RemoveTimer(SlotId());
  _currentTimer = toolkit::TimersController::Instance()->AddTimer(
      SlotId(), engine::DateTime(_startTimeTicks), _durationInSeconds);
  _currentTimer->Completed.Add(this, &FishingSlot::CompleteFishing);
  toolkit::EventBus::Instance().PublishEvent(this, FishingStarted{.Slot = this});
}

void FishingSlot::CompleteFishing() {
  _status = FishingStatus::Hooked;
  // Reached when the timer ends or when the wait is cut short. The handler is removed before
  // Finish, so that ending the timer here cannot call this method a second time. A restored wait
  // that is already over has no timer.
  if (auto timer = std::exchange(_currentTimer, nullptr)) {
    timer->Completed.Remove(this, &FishingSlot::CompleteFishing);
    if (!timer->IsTimerCompleted()) timer->Finish();
  }
  toolkit::EventBus::Instance().PublishEvent(this, FishingCompleted{.Slot = this});
  StatusChanged.Invoke(this);
}

bool FishingSlot::PrepareFishingReward(const inn::RewardData& reward) {
  // Also keeps a second reward from replacing one that is loaded and not yet paid.
  if (_status != FishingStatus::Hooked) return false;
  _reward = reward;
  _status = FishingStatus::RewardLoaded;
  StatusChanged.Invoke(this);
  toolkit::EventBus::Instance().PublishEvent(this, FishingRewardLoaded{.Slot = this});
  return true;
}

bool FishingSlot::ReleaseFishing(engine::Vec2 position) {
  if (_status != FishingStatus::RewardLoaded) return false;
  // The reward is taken out and the status emptied before the claim, so a call made during the
  // payment returns false instead of paying twice.
  inn::RewardData reward = *std::exchange(_reward, std::nullopt);
  _status = FishingStatus::Empty;
  ++_currentFishingCount;
  inn::RewardsManager::Instance()->ClaimReward(reward, position, true, 1);
  StatusChanged.Invoke(this);
  toolkit::EventBus::Instance().PublishEvent(this, FishingReleased{.Slot = this});
  return true;
}

double FishingSlot::RemainingSeconds() const {
  return _status == FishingStatus::Fishing && _currentTimer ? _currentTimer->RemainingSeconds() : 0;
}

int FishingSlot::GetFishCount(const std::string& fishId) const {
  auto found = _unlockedFishes.find(fishId);
  return found == _unlockedFishes.end() ? 0 : found->second;
}

void FishingSlot::ResetFishRecord(const std::string& fishId) {
  // Adds no entry for a fish that never bit here. One that did stays in the record with a count of
  // 0.
  if (auto found = _unlockedFishes.find(fishId); found != _unlockedFishes.end()) found->second = 0;
}

}  // namespace house_activities
