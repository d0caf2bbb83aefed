/*
 * Turns an authored controller into a form that can be run by index, and computes what its clips
 * show at a given time. Prepare runs as the load step: it lists the parameters first, then
 * resolves each layer's transitions against that list and the layer's states, so a mistake in the
 * data raises an AssetError there. Sampling keeps no state of its own: the caller passes the time
 * and the values the object had at the start, and gets back four floats.
 */
#include "engine/motion/AnimatorController.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "engine/core/AssetStore.h"
#include "engine/core/Math.h"

namespace engine {

ENGINE_TYPE(AnimationKey) {
  ENGINE_FIELDS(time, x, y, z, w);
  type.FromNumbers();
}
ENGINE_TYPE(AnimationTrack) {
  ENGINE_FIELDS(object, property, keys, ease, sprites, rate);
}
ENGINE_TYPE(AnimationEvent) {
  ENGINE_FIELDS(time, call);
}
ENGINE_TYPE(AnimationClip) {
  ENGINE_FIELDS(length, tracks, events);
}
ENGINE_TYPE(AnimatorTransition) {
  ENGINE_FIELDS(to, when, exitTime);
}
ENGINE_TYPE(AnimatorState) {
  ENGINE_FIELDS(name, clip, speed, loop, transitions, behaviours);
}
ENGINE_TYPE(AnimatorLayer) {
  ENGINE_FIELDS(weight, states, fromAny);
}
// Parameters, hashes, targets and parsed conditions are not among the described fields; Prepare
// derives them from these.
ENGINE_TYPE(AnimatorController) {
  ENGINE_FIELDS(_triggers, _bools, _numbers, _layers);
  type.Loaded<&AnimatorController::Prepare>();
}

// `start` and `values` each hold four floats and must not be the same array: the second key is
// read after `values` has been written, and may still need `start`. Keys must already be in order
// of time, as nothing here sorts them.
void AnimationTrack::Sample(float time, const float* start, float* values) const {
  auto read = [&](const AnimationKey& key, float* out) {
    const float given[] = {key.x, key.y, key.z, key.w};
    for (int i = 0; i < 4; ++i) out[i] = std::isnan(given[i]) ? start[i] : given[i];
    // Past this point the key gave exactly one number. On "scale", [0.2, 2] means (2, 2, 2); on
    // "rotation", [0.2, 90] keeps x and y of the start and sets z to 90.
    if (std::isnan(key.x) || !std::isnan(key.y)) return;
    if (property == "scale") out[1] = out[2] = key.x;
    if (property == "rotation") {
      out[0] = start[0];
      out[2] = key.x;
    }
  };
  if (keys.empty()) {
    std::copy(start, start + 4, values);
    return;
  }
  // Finds the first key later than `time`. At exactly a key's time that key is the one before
  // `next`, and of several keys at one time the last counts.
  auto next = std::upper_bound(keys.begin(), keys.end(), time,
                               [](float t, const AnimationKey& key) { return t < key.time; });
  if (next == keys.begin()) return read(*next, values);
  read(*(next - 1), values);
  // After the last key its value holds. "active" is a switch, so it keeps the earlier key's value
  // until the next key is reached instead of blending.
  if (next == keys.end() || property == "active") return;
  float end[4];
  read(*next, end);
  // The divisor can't be zero, since `next` is later than `time` and the key before it is not. The
  // blend is unclamped so that eases which overshoot can pass the key's value.
  float way = Evaluate(ease, (time - (next - 1)->time) / (next->time - (next - 1)->time));
  for (int i = 0; i < 4; ++i) values[i] = LerpUnclamped(values[i], end[i], way);
}

// Needs at least one sprite. Times before 0 give the first and times past the end the last: with 4
// sprites at rate 8, 0.3 s gives index 2 and 5 s gives index 3.
Sprite* AnimationTrack::SpriteAt(float time) const {
  size_t index = static_cast<size_t>(std::max(time * rate, 0.0f));
  return sprites[std::min(index, sprites.size() - 1)];
}

// Sprites decide the length before keys do: 12 sprites at rate 24 last 0.5 s. The last key's time
// stands for the whole track, which again relies on ordered keys.
float AnimationTrack::Length() const {
  if (!sprites.empty() && rate > 0) return static_cast<float>(sprites.size()) / rate;
  return keys.empty() ? 0 : keys.back().time;
}

// Never returns 0, so times counted in clip lengths have something to count in. Prepare stores the
// result in `length`, after which this returns it directly.
float AnimationClip::Length() const {
  if (length > 0) return length;
  float last = 0;
  for (const AnimationTrack& track : tracks) last = std::max(last, track.Length());
  for (const AnimationEvent& event : events) last = std::max(last, event.time);
  return last > 0 ? last : 1;
}

// Equality is exact, without tolerance. That suits the comparisons with 0 that ParseCondition
// makes for a bare or negated name.
bool AnimatorTransition::Condition::Holds(float is) const {
  switch (test) {
    case Equal:
      return is == value;
    case Unequal:
      return is != value;
    case Less:
      return is < value;
    case LessOrEqual:
      return is <= value;
    case Greater:
      return is > value;
    case GreaterOrEqual:
      return is >= value;
  }
  return false;
}

// 32-bit FNV-1a. The cast to uint8_t gives bytes above 127 the same hash whether char is signed or
// not, and the unsigned product wraps by design.
int AnimatorController::Hash(std::string_view name) {
  uint32_t hash = 2166136261u;
  for (char c : name) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
  return static_cast<int>(hash);
}

void AnimatorController::Fail(const std::string& what) const {
  throw AssetError("data/" + Path() + ".json: " + what);
}

// Parameters come before layers because ParseCondition looks names up in them. Conditions keep an
// index into this list, so its order, triggers, bools, then numbers, must not change afterwards.
void AnimatorController::Prepare() {
  _parameters.clear();
  for (const std::string& n : _triggers) {
    _parameters.push_back({n, AnimatorParameter::Trigger, Hash(n)});
  }
  for (const std::string& n : _bools) {
    _parameters.push_back({n, AnimatorParameter::Bool, Hash(n)});
  }
  for (const std::string& n : _numbers) {
    _parameters.push_back({n, AnimatorParameter::Number, Hash(n)});
  }
  if (_layers.empty()) Fail("there are no layers");
  for (AnimatorLayer& layer : _layers) {
    if (layer.states.empty()) Fail("a layer has no states");
    for (AnimatorTransition& transition : layer.fromAny) {
      // Checked before the call below, which would otherwise give a transition without condition
      // or exit time an exit at the clip's end.
      if (transition.when.empty()) Fail("a transition from any state needs a condition");
      Prepare(layer, transition);
    }
    for (AnimatorState& state : layer.states) {
      state.hash = Hash(state.name);
      state.clip.length = state.clip.Length();
      // Stable, so events at the same time keep the order they were authored in.
      std::stable_sort(
          state.clip.events.begin(), state.clip.events.end(),
          [](const AnimationEvent& a, const AnimationEvent& b) { return a.time < b.time; });
      for (AnimatorTransition& transition : state.transitions) Prepare(layer, transition);
    }
  }
}

// Targets are sought in the transition's own layer, so it can't lead into another one. If two
// states share a name, the first is taken.
void AnimatorController::Prepare(AnimatorLayer& layer, AnimatorTransition& transition) {
  auto target = std::find_if(layer.states.begin(), layer.states.end(),
                             [&](const AnimatorState& s) { return s.name == transition.to; });
  if (target == layer.states.end()) Fail("there is no state \"" + transition.to + "\"");
  transition.target = static_cast<int>(target - layer.states.begin());
  // The exit time is filled in only if there is no condition either. With conditions alone it
  // stays unset.
  if (transition.when.empty() && !transition.exitTime) transition.exitTime = 1.0f;
  transition.conditions.clear();
  for (const std::string& text : transition.when) {
    transition.conditions.push_back(ParseCondition(text));
  }
}

AnimatorTransition::Condition AnimatorController::ParseCondition(const std::string& text) const {
  using Condition = AnimatorTransition::Condition;
  static constexpr std::pair<const char*, Condition::Test> kTests[] = {
      {"==", Condition::Equal},       {"!=", Condition::Unequal}, {"<", Condition::Less},
      {"<=", Condition::LessOrEqual}, {">", Condition::Greater},  {">=", Condition::GreaterOrEqual},
  };
  // Words are split at blanks: "speed > 2" gives "speed", ">" and 2, while "speed>2" is one long
  // name and ends in the error below.
  std::istringstream in(text);
  std::string name, test;
  float value = 0;
  in >> name >> test >> value;
  bool isCompared = !test.empty();
  // A bare name leaves the stream failed too, so the failure counts only once a comparison sign
  // was read.
  if (isCompared && !in) Fail("\"" + text + "\" should read \"name > 2\"");
  bool isNegated = name.starts_with('!');
  if (isNegated) name.erase(0, 1);
  for (size_t i = 0; i < _parameters.size(); ++i) {
    if (_parameters[i].name != name) continue;
    // "Hooked" becomes "unequal to 0" and "!Closed" becomes "equal to 0", so Holds needs no case
    // for flags.
    if (!isCompared) return {i, isNegated ? Condition::Equal : Condition::Unequal, 0};
    for (const auto& [sign, kind] : kTests) {
      if (test == sign) return {i, kind, value};
    }
  }
  Fail("\"" + text + "\" is no condition on a declared parameter");
}

}  // namespace engine
