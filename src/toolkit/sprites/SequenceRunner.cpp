/*
 * Drives a sprite sequence from a routine that steps it and waits in turn. The position lives in
 * the sequence, not here, so pausing just stops the routine and a later run continues from the
 * same frame.
 */
#include "toolkit/sprites/SequenceRunner.h"

namespace toolkit {

void SequenceRunner::OnEnable() {
  if (_runOnEnable) _routine = StartRoutine(Run());
}

void SequenceRunner::RunSequence() {
  _currentState = PlayState::Playing;
  // Whether this is a resumption is told by the frame, not by the paused state.
  bool resumes = _sequence && _sequence->CurrentFrame() != 0;
  (resumes ? SequenceUnpaused : SequenceStarted).Invoke();
  // Without this two routines would step the same sequence.
  StopRoutine(_routine);
  _routine = StartRoutine(Run());
}

void SequenceRunner::PauseSequence() {
  _currentState = PlayState::Paused;
  SequencePaused.Invoke();
  StopRoutine(_routine);
}

void SequenceRunner::StopSequence() {
  if (_currentState == PlayState::Stopped) return;
  _currentState = PlayState::Stopped;
  StopRoutine(_routine);
  if (_sequence) _sequence->SetCurrentFrame(0);
  SequenceStopped.Invoke();
}

engine::Routine SequenceRunner::Run() {
  engine::Seconds span(static_cast<double>(_updateRateInSeconds));
  while (_sequence && !_sequence->IsCompleted()) {
    if (_playMode == PlayMode::WaitFirst) {
      co_await span;
      // The sequence may have gone during the wait.
      if (!_sequence) co_return;
    }
    _sequence->NextSprite();
    if (_playMode == PlayMode::ChangeFirst) co_await span;
  }
  // With ChangeFirst, three pictures and a rate of 0.1, steps fall at 0 and 0.1, the loop ends at
  // 0.2 and this wait at 0.3.
  co_await span;
  if (!_sequence) co_return;
  if (_resetOnComplete == ResetOnCompleteMode::ResetWithoutUpdate) {
    // The last picture stays on show although the count is back at 0.
    _sequence->SetCurrentFrameWithoutUpdate(0);
    SequenceStopped.Invoke();
  } else if (_resetOnComplete == ResetOnCompleteMode::ResetAndUpdate) {
    StopSequence();
  }
}

ENGINE_ENUM(SequenceRunner::PlayMode, WaitFirst, ChangeFirst);
ENGINE_ENUM(SequenceRunner::ResetOnCompleteMode, None, ResetWithoutUpdate, ResetAndUpdate);
ENGINE_ENUM(SequenceRunner::PlayState, Stopped, Playing, Paused);

ENGINE_TYPE(SequenceRunner) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_sequence, _updateRateInSeconds, _runOnEnable, _playMode, _resetOnComplete,
                SequenceStarted, SequencePaused, SequenceUnpaused, SequenceStopped);
  ENGINE_METHODS(RunSequence, PauseSequence, StopSequence);
}

}  // namespace toolkit
