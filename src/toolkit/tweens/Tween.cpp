/*
 * Moves a number from its start to its end value as `Update` is fed elapsed time. Each step sets
 * time, progress and value, then calls the update callback. Reaching the full duration leads into
 * `Stop`, which is also the way to end a tween early.
 */
#include "toolkit/tweens/Tween.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/platform/TextForm.h"

namespace toolkit {

// The key is the target's id followed by the text: target 42 with "fade" gives "42fade". It is
// built from `_id`, as the parameter has been moved from by then.
Tween::Config::Config(engine::SceneObject* target, std::string id, float startValue, float endValue,
                      float duration, bool useUnscaledTime)
    : _sceneNode(target),
      _id(std::move(id)),
      _uniqueId(engine::ToText(target ? target->Id() : 0) + _id),
      _startValue(startValue),
      _endValue(endValue),
      _duration(duration),
      _useUnscaledTime(useUnscaledTime) {}

Tween::Config::Config(std::string uniqueId, float startValue, float endValue, float duration,
                      bool useUnscaledTime)
    : _id(uniqueId),
      _uniqueId(std::move(uniqueId)),
      _startValue(startValue),
      _endValue(endValue),
      _duration(duration),
      _useUnscaledTime(useUnscaledTime) {}

Tween::Tween(Config config, EaseFunction easeFunction, Callback updateCallback,
             Callback finishCallback)
    : _config(std::move(config)),
      _easeFunction(std::move(easeFunction)),
      _updateCallback(std::move(updateCallback)),
      _finishCallback(std::move(finishCallback)) {}

void Tween::Update(float elapsedTime) {
  if (_state != State::Running) return;
  // The upper bound is kept at 0 or more because `std::clamp` needs its bounds in order.
  _time = std::clamp(_time + elapsedTime, 0.0f, std::max(_config.Duration(), 0.0f));
  if (_time >= _config.Duration()) {
    Stop(StopAction::CompleteInterpolationAndCallFinish);
  } else {
    UpdateInterpolation();
  }
}

void Tween::UpdateInterpolation() {
  // A duration of zero counts as complete, which avoids dividing by zero.
  float progress = _config.Duration() > 0 ? _time / _config.Duration() : 1;
  _deltaProgress = progress - _progress;
  _progress = progress;
  float range = _config.EndValue() - _config.StartValue();
  float value = _config.StartValue() + range * _easeFunction(progress);
  _deltaValue = value - _value;
  _value = value;
  if (_updateCallback) _updateCallback(*this);
}

void Tween::Pause() {
  if (_state == State::Running) _state = State::Paused;
}

void Tween::Resume() {
  if (_state == State::Paused) _state = State::Running;
}

void Tween::Stop(StopAction stopAction) {
  if (_state == State::Stopped) return;
  // Set before any callback runs, so a callback that calls `Stop` again returns at once.
  _state = State::Stopped;
  if (stopAction == StopAction::DoNothing) return;
  if (stopAction == StopAction::CompleteInterpolationAndCallFinish) {
    _time = _config.Duration();
    UpdateInterpolation();
  }
  if (_finishCallback) _finishCallback(*this);
}

}  // namespace toolkit
