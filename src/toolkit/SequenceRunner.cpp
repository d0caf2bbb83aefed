#include "toolkit/SequenceRunner.h"

namespace toolkit {

ENGINE_ENUM(SequenceRunner::PlayMode, WaitFirst, ChangeFirst);
ENGINE_ENUM(SequenceRunner::ResetOnCompleteMode, None, ResetWithoutUpdate, ResetAndUpdate);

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

void SequenceRunner::OnEnable() {
  if (_runOnEnable) Restart();
}

void SequenceRunner::RunSequence() {
  _currentState = PlayState::Playing;
  (_sequence->CurrentFrame() != 0 ? SequenceUnpaused : SequenceStarted).Invoke();
  Restart();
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
  _sequence->SetCurrentFrame(0);
  SequenceStopped.Invoke();
}

void SequenceRunner::Restart() {
  StopRoutine(_routine);
  _routine = StartRoutine(UpdateSequence());
}

engine::Routine SequenceRunner::UpdateSequence() {
  engine::Seconds wait(_updateRateInSeconds);
  while (!_sequence->IsCompleted()) {
    if (_playMode == PlayMode::WaitFirst) {
      co_await wait;
      _sequence->NextSprite();
    } else {
      _sequence->NextSprite();
      co_await wait;
    }
  }
  co_await wait;
  if (_resetOnComplete == ResetOnCompleteMode::ResetWithoutUpdate) {
    _sequence->SetCurrentFrameWithoutUpdate(0);
    SequenceStopped.Invoke();
  } else if (_resetOnComplete == ResetOnCompleteMode::ResetAndUpdate) {
    StopSequence();
  }
}

}  // namespace toolkit
