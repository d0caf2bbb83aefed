#pragma once

#include "toolkit/sprites/SpriteSequence.h"

namespace toolkit {

// Steps a sequence at a fixed rate of scaled time.
class SequenceRunner : public engine::Component {
 public:
  enum class PlayMode { WaitFirst, ChangeFirst };
  // What follows the last frame, which is shown for one more span.
  enum class ResetOnCompleteMode { None, ResetWithoutUpdate, ResetAndUpdate };
  enum class PlayState { Stopped, Playing, Paused };

  // Goes on where the sequence stands.
  void RunSequence();
  void PauseSequence();
  // Back to the first frame.
  void StopSequence();

  PlayState CurrentState() const { return _currentState; }
  SpriteSequence* Sequence() const { return _sequence; }

  engine::BoundEvent<> SequenceStarted, SequencePaused, SequenceUnpaused, SequenceStopped;

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(SequenceRunner);
  engine::Routine Run();

  engine::Ref<SpriteSequence> _sequence;
  float _updateRateInSeconds = 0.1f;
  bool _runOnEnable = false;
  PlayMode _playMode = PlayMode::WaitFirst;
  ResetOnCompleteMode _resetOnComplete = ResetOnCompleteMode::None;
  PlayState _currentState = PlayState::Stopped;
  engine::RoutineHandle _routine;
};

}  // namespace toolkit
