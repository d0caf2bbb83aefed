#pragma once

#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/platform/DateTime.h"
#include "toolkit/records/Timer.h"

namespace inn {

// A wait on the device's UTC clock, so that it goes on while the game is closed. Its owner keeps
// the start and gives it back at the next launch.
class Cooldown : public engine::Tracked {
 public:
  enum class CooldownState { Idle, Cooling, Finished };

  // The id must be unique among running timers.
  explicit Cooldown(std::string id) : _id(std::move(id)) {}

  // One that ran out meanwhile is completed at once.
  void Initialize(CooldownState status, int64_t startTicks, float durationInSeconds);
  // Ignored while it runs.
  void StartCoolingNow();
  void ResetToIdle();
  void CompleteCooldown();

  const std::string& Id() const { return _id; }
  CooldownState Status() const { return _status; }
  bool IsCooling() const { return _status == CooldownState::Cooling; }
  const std::shared_ptr<toolkit::Timer>& CurrentTimer() const { return _timer; }
  // 0 unless it runs.
  double RemainingSeconds() const;
  double ElapsedPercentage() const;  // 0..1

  // On every change, also to the same status.
  engine::Event<Cooldown*> StatusChanged;

 private:
  void RegisterTimer();
  void ChangeState(CooldownState status);

  std::string _id;
  CooldownState _status = CooldownState::Idle;
  int64_t _startTicks = 0;
  double _duration = 0;
  std::shared_ptr<toolkit::Timer> _timer;
};

}  // namespace inn
