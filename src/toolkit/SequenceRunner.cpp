/*
 * Drives a `SpriteSequence` with a routine that steps it and waits in turn. The position lives in
 * the sequence, not here, so a pause merely stops the routine and a later run goes on from the
 * same frame. A sequence that repeats or swings back and forth never completes, so its routine
 * goes on until it is stopped or the sequence is gone.
 */
#include "toolkit/SequenceRunner.h"

namespace toolkit {

void SequenceRunner::OnEnable() {
  if (_runOnEnable) _routine = StartRoutine(Run());
}

void SequenceRunner::RunSequence() {
  _currentState = PlayState::Playing;
  // The frame decides, not the state: at frame 3 the run is told as unpaused, while one paused on
  // frame 0 is told as started.
  bool resumes = _sequence && _sequence->CurrentFrame() != 0;
  (resumes ? SequenceUnpaused : SequenceStarted).Invoke();
  // Otherwise two routines would step the same sequence, at double speed.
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
    // With three pictures and a rate of 0.1, `WaitFirst` changes at 0.1 and 0.2, `ChangeFirst` at
    // 0 and 0.1.
    if (_playMode == PlayMode::WaitFirst) {
      co_await span;
      // The sequence can be destroyed during a wait, so it is checked again after each one.
      if (!_sequence) co_return;
    }
    _sequence->NextSprite();
    if (_playMode == PlayMode::ChangeFirst) co_await span;
  }
  co_await span;
  if (!_sequence) co_return;
  if (_resetOnComplete == ResetOnCompleteMode::ResetWithoutUpdate) {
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
  type.Field("_sequence", &SequenceRunner::_sequence);
  type.Field("_updateRateInSeconds", &SequenceRunner::_updateRateInSeconds);
  type.Field("_runOnEnable", &SequenceRunner::_runOnEnable);
  type.Field("_playMode", &SequenceRunner::_playMode);
  type.Field("_resetOnComplete", &SequenceRunner::_resetOnComplete);
  type.Field("SequenceStarted", &SequenceRunner::SequenceStarted);
  type.Field("SequencePaused", &SequenceRunner::SequencePaused);
  type.Field("SequenceUnpaused", &SequenceRunner::SequenceUnpaused);
  type.Field("SequenceStopped", &SequenceRunner::SequenceStopped);
  type.Method("RunSequence", &SequenceRunner::RunSequence);
  type.Method("PauseSequence", &SequenceRunner::PauseSequence);
  type.Method("StopSequence", &SequenceRunner::StopSequence);
}

}  // namespace toolkit
