#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/DateTime.h"
#include "inn/messages/FeverMessages.h"
#include "toolkit/core/StateContext.h"
#include "toolkit/records/Timer.h"

namespace framework {
class VariableBase;
}

namespace sim {

class FeverStateContext;

// The orders that the player takes fill the thermometer.
class FeverListeningState final : public toolkit::StateGeneric<FeverStateContext>,
                                  public toolkit::IEventPublisher {
 public:
  void Enter() override;
  void Exit() override;

 private:
  void OnOrderTaken(const std::string& statistic, double count);
  engine::Listening _untilExit;
};

// The game runs at double speed.
class FeverRunningState final : public toolkit::StateGeneric<FeverStateContext>,
                                public toolkit::IEventPublisher {
 public:
  void Enter() override;
  void Exit() override;

 private:
  void OnTimerUpdated(toolkit::Timer::UpdateArgs time);
  void OnTimerCompleted();
  engine::RoutineHandle _ending;
};

class FeverCooldownState final : public toolkit::StateGeneric<FeverStateContext>,
                                 public toolkit::IEventPublisher {
 public:
  void Enter() override;
  void Exit() override;

 private:
  void OnTimerCompleted();
  engine::RoutineHandle _ending;
};

// The settings of the fever and where it stands. The horde is the number of fevers of the day; each
// makes the next one later and dearer.
class FeverStateContext final : public toolkit::StateContext<FeverStateContext> {
 public:
  FeverListeningState Listening;
  FeverRunningState Fever;
  FeverCooldownState Cooldown;
  engine::Ref<engine::Component> Runner;  // of the states' routines

  void Initialize() override;
  void Stop() override;

  int FeverDuration() const { return _feverDuration; }
  float FeverTimeScale() const { return _feverTimeScale; }
  int MinHotelCapacity() const { return _minHotelCapacity; }
  int CurrentTarget() const { return _initialGuestsTarget + _targetIncrement * Horde(); }
  float CurrentCooldownDuration() const;
  double CurrentRushCost() const { return _initialRushCost + _rushCostIncrement * Horde(); }
  int Horde() const;
  void CountFever();
  // Tells how much of a fever is still to come, from 1 to 0. So much of its price comes back if the
  // game ends now.
  void KeepRushPrice(double left);
  void RefundMissedRush();

  engine::DateTime CooldownStart() const;
  void SetCooldownStart(engine::DateTime utc);
  bool IsCooldownExpired() const;

  // Sets the state in the next frame.
  engine::RoutineHandle SetStateLater(toolkit::IState<FeverStateContext>& state);

 private:
  ENGINE_DESCRIBED(FeverStateContext);
  void OnRushed(toolkit::IEventPublisher*, const inn::FeverMessages::FeverRushed& message);

  engine::Listening _untilStop;
  std::string _currentDayVariable, _currentHordeVariable, _cooldownStartVariable, _rushGemsVariable,
      _rushTicketsVariable;
  int _feverDuration = 60;
  int _initialGuestsTarget = 50;
  int _targetIncrement = 10;
  float _feverTimeScale = 2;
  float _cooldownDuration = 600;
  float _cooldownIncrement = 300;
  double _initialRushCost = 20;
  double _rushCostIncrement = 20;
  int _minHotelCapacity = 3;
  double _paidGems = 0, _paidTickets = 0;  // for the fever that runs
};

// The inn's rush hour: listening, fever, cooldown, and again. Others follow it by FeverMessages.
class FeverController final : public engine::Component {
 public:
  static constexpr const char* FeverTimer = "FeverTimer";
  static constexpr const char* CooldownTimer = "FeverCooldown";

  const FeverStateContext& Context() const { return _context; }

  void OnStart() override;
  void OnPause(bool paused) override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(FeverController);
  void OnCostRequested(toolkit::IEventPublisher*,
                       const inn::FeverMessages::FeverRushCostRequested& request);

  FeverStateContext _context;
};

}  // namespace sim
