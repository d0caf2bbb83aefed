#pragma once

#include <functional>
#include <string>

#include "engine/core/SceneObject.h"
#include "toolkit/tweens/EasingCurves.h"

namespace toolkit {

// Moves one number, known by a target and an id; the callbacks apply it. Made by `TweenManager`. To
// move an object's own place, colour or size use the engine's tweens.
class Tween {
 public:
  enum class State { Running, Paused, Stopped };
  enum class StopAction { CompleteInterpolationAndCallFinish, CallFinish, DoNothing };

  class Config {
   public:
    // The target and the id together are the tween's key.
    Config(engine::SceneObject* target, std::string id, float startValue, float endValue,
           float duration, bool useUnscaledTime = false);
    // The id alone is the key.
    Config(std::string uniqueId, float startValue, float endValue, float duration,
           bool useUnscaledTime = false);

    engine::SceneObject* SceneNode() const { return _sceneNode; }
    const std::string& Id() const { return _id; }
    const std::string& UniqueId() const { return _uniqueId; }
    float StartValue() const { return _startValue; }
    float EndValue() const { return _endValue; }
    float Length() const {
      return _endValue < _startValue ? _startValue - _endValue : _endValue - _startValue;
    }
    float Duration() const { return _duration; }
    bool UseUnscaledTime() const { return _useUnscaledTime; }
    bool HasLostTarget() const { return _sceneNode.WasSet() && !_sceneNode; }

   private:
    engine::Ref<engine::SceneObject> _sceneNode;
    std::string _id, _uniqueId;
    float _startValue, _endValue, _duration;
    bool _useUnscaledTime;
  };
  using Callback = std::function<void(Tween&)>;

  Tween(Config config, EaseFunction easeFunction, Callback updateCallback, Callback finishCallback);

  const Config& CurrentConfig() const { return _config; }
  State CurrentState() const { return _state; }
  float Time() const { return _time; }
  float Progress() const { return _progress; }
  // What the last step changed. The value counts from 0 at first.
  float DeltaProgress() const { return _deltaProgress; }
  float Value() const { return _value; }
  float DeltaValue() const { return _deltaValue; }

  void Update(float elapsedTime);
  void Pause();
  void Resume();
  // Final, and calls back once at most.
  void Stop(StopAction stopAction);

 private:
  void UpdateInterpolation();

  Config _config;
  EaseFunction _easeFunction;
  Callback _updateCallback, _finishCallback;
  State _state = State::Running;
  float _time = 0;
  float _progress = 0, _deltaProgress = 0;
  float _value = 0, _deltaValue = 0;
};

}  // namespace toolkit
