#pragma once

#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/motion/Ease.h"

namespace engine {

class Animator;

// Authored as `[time, value...]`. Numbers left out stand for what the object had when the state
// began: `[[0], [0.2, 0]]` fades out from wherever it was. One number scales evenly or turns about
// the view axis.
struct AnimationKey {
  static constexpr float kUnset = std::numeric_limits<float>::quiet_NaN();
  float time = 0;
  float x = kUnset, y = kUnset, z = kUnset, w = kUnset;
};

// One property of one object over time.
struct AnimationTrack {
  std::string object;  // path below the animator's object; empty for that object itself
  // A name of AnimatedProperties.cpp ("position", "scale", "alpha"...) or any float field of a
  // component: "Light._radius".
  std::string property;
  std::vector<AnimationKey> keys;
  Ease ease = Ease::Linear;  // between keys

  // `start` fills in what a key leaves out.
  void Sample(float time, const float* start, float* values) const;
};

// Calls a method without parameter of a component on the animator's object: "Rod.OnFishCaptured".
struct AnimationEvent {
  float time = 0;
  std::string call;
};

struct AnimationClip {
  float length = 0;  // 0: up to the last key or event; a second without any
  std::vector<AnimationTrack> tracks;
  std::vector<AnimationEvent> events;

  float Length() const;
};

// Sits on a state; every animator has its own copies.
class StateBehaviour : public Tracked {
 public:
  // The animator has just left the state. Not when it stops because its object is deactivated.
  virtual void OnExit(Animator& animator) {}
};

// Authored without `when`, it is taken at the clip's end. Each condition is a parameter ("Hooked",
// "!Closed") or a comparison ("speed > 2"); all must hold.
struct AnimatorTransition {
  std::string to;
  std::vector<std::string> when;
  std::optional<float> exitTime;  // in lengths of the clip; the earliest moment

  struct Condition {
    size_t parameter;
    enum Test { Equal, Unequal, Less, LessOrEqual, Greater, GreaterOrEqual } test;
    float value;
    bool Holds(float parameterValue) const;
  };
  // Made from the above.
  std::vector<Condition> conditions;
  int target = 0;
};

struct AnimatorState {
  std::string name;
  AnimationClip clip;
  float speed = 1;
  bool loop = false;
  std::vector<AnimatorTransition> transitions;
  std::vector<Owned<StateBehaviour>> behaviours;

  int hash = 0;
};

struct AnimatorLayer {
  float weight = 1;
  std::vector<AnimatorState> states;  // starts in the first
  std::vector<AnimatorTransition> fromAny;
};

struct AnimatorParameter {
  std::string name;
  enum Kind { Trigger, Bool, Number } kind;
  int hash;
};

// What an animator may do, shared by all that name it. Later layers write over earlier ones.
class AnimatorController : public DataAsset {
 public:
  static int Hash(std::string_view name);

  const std::vector<AnimatorLayer>& Layers() const { return _layers; }
  const std::vector<AnimatorParameter>& Parameters() const { return _parameters; }

 private:
  ENGINE_DESCRIBED(AnimatorController);
  void Prepare();
  void Prepare(AnimatorLayer& layer, AnimatorTransition& transition);
  AnimatorTransition::Condition ParseCondition(const std::string& text) const;
  [[noreturn]] void Fail(const std::string& what) const;

  std::vector<std::string> _triggers, _bools, _numbers;
  std::vector<AnimatorLayer> _layers;

  std::vector<AnimatorParameter> _parameters;
};

}  // namespace engine
