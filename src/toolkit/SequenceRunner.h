#pragma once

#include "toolkit/SpriteSequence.h"

namespace toolkit {

// Steps through a sequence of pictures, by scaled time.
class SequenceRunner : public engine::Component {
 public:
  enum class PlayMode { WaitFirst, ChangeFirst };
  // When the last picture has had its time: it stays; it stays and the next run begins anew; or the
  // sequence stops.
  enum class ResetOnCompleteMode { None, ResetWithoutUpdate, ResetAndUpdate };
  enum class PlayState { Stopped, Playing, Paused };

  engine::BoundEvent<> SequenceStarted;
  engine::BoundEvent<> SequencePaused;
  engine::BoundEvent<> SequenceUnpaused;
  engine::BoundEvent<> SequenceStopped;

  void OnEnable() override;

  // From where it stands.
  void RunSequence();
  void PauseSequence();
  // Back to the first picture. Nothing happens to one that is stopped.
  void StopSequence();
  // Starting by itself when enabled doesn't count as playing.
  PlayState CurrentState() const { return _currentState; }
  SpriteSequence* Sequence() const { return _sequence; }

 private:
  ENGINE_DESCRIBED(SequenceRunner);
  engine::Routine UpdateSequence();
  void Restart();

  engine::Ref<SpriteSequence> _sequence;
  float _updateRateInSeconds = 0.1f;
  bool _runOnEnable = false;
  PlayMode _playMode = PlayMode::WaitFirst;
  ResetOnCompleteMode _resetOnComplete = ResetOnCompleteMode::None;
  PlayState _currentState = PlayState::Stopped;
  engine::RoutineHandle _routine;
};

}  // namespace toolkit
