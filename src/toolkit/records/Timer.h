#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/platform/DateTime.h"

namespace toolkit {

// A countdown on the device's UTC clock, so that it goes on while the game is closed.
class Timer : public engine::Tracked {
 public:
  struct UpdateArgs {
    double durationInSeconds = 0;
    double elapsedInSeconds = 0;
    double Remaining() const { return durationInSeconds - elapsedInSeconds; }
    engine::TimeSpan RemainingSpan() const { return engine::TimeSpan::FromSeconds(Remaining()); }
  };

  // Starts now.
  Timer(std::string id, float durationInSeconds);
  Timer(std::string id, engine::DateTime startingTime, double durationInSeconds);

  const std::string& Id() const { return _id; }
  // As of the last update.
  double ElapsedSeconds() const { return _elapsedSeconds; }
  double RemainingSeconds() const { return _durationInSeconds - _elapsedSeconds; }
  bool IsTimerCompleted() const { return _isTimerCompleted; }

  void Update();
  void ReduceDuration(float secondsToReduce);
  void ForwardTime(float secondsToAdd);
  // Raises `Completed`, also when the timer had run out before.
  void Finish();
  // Only tells the listeners; `TimersController::CancelTimer` ends the timer too.
  void Cancel() { Cancelled.Invoke(); }

  engine::Event<> Completed, Cancelled, Reduced;
  engine::Event<UpdateArgs> Updated;

 private:
  std::string _id;
  engine::DateTime _startingTime;
  double _durationInSeconds;
  double _fastForwardSeconds = 0;
  double _elapsedSeconds = 0;
  bool _isTimerCompleted = false;
};

}  // namespace toolkit
