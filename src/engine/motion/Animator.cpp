/*
 * Plays the states of a controller on a scene object, with one current state in each begun layer.
 * Enabling binds the controller, enters the first states and registers `Step`, which moves each
 * layer's time on, writes the pose, raises events and then looks for a transition. Layers and
 * parameters are laid out for `_bound`, so entry points call `Bind` before they use them. Writing
 * a pose or calling an event can run code that changes the state, so each entry into a state gets
 * a new number to check against.
 */
#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Copying.h"
#include "engine/core/GameRun.h"
#include "engine/motion/AnimatedProperty.h"
#include "engine/platform/Log.h"

namespace engine {

ENGINE_TYPE(Animator) {
  ENGINE_FIELDS(_controller, _speed, _keepState, _unscaled);
  type.Method("Play", &Animator::PlayNamed);
  type.Method("SetTrigger", &Animator::TriggerNamed);
  ENGINE_METHODS(Rebind);
}

namespace {

// A name known only by its hash is logged as "#" and the number.
std::string Describe(const Animator::Name& name) {
  return name.text.empty() ? "#" + std::to_string(name.hash) : std::string(name.text);
}

Component* FindComponent(const SceneObject& object, std::string_view type) {
  for (Component* c : object.Components()) {
    if (c->Type().name == type) return c;
  }
  return nullptr;
}

}  // namespace

void Animator::SetController(AnimatorController* controller) {
  _controller = controller;
  Bind();
  if (IsActiveAndEnabled()) BeginLayers();
}

void Animator::Bind() {
  // With the same controller nothing happens, so repeated calls keep the states and parameters.
  if (_bound == _controller) return;
  _bound = _controller;
  _layers.clear();
  _behaviours.clear();
  if (!_bound) return;
  for (const AnimatorLayer& layer : _bound->Layers()) {
    _layers.emplace_back().weight = layer.weight;
    for (const AnimatorState& state : layer.states) {
      // The controller's behaviours serve as models: this animator gets its own copies, so changes
      // to their fields stay with it. The entry also keeps the address of its state, which `Enter`
      // compares later, so states must not move while bound.
      for (const auto& shared : state.behaviours) {
        const StateBehaviour& original = *shared;
        const TypeInfo* type = types::Find(typeid(original));
        Owned<StateBehaviour> own(dynamic_cast<StateBehaviour*>(type->toTracked(type->create())));
        // Casting to `void*` gives the start of the complete object, whichever base the pointer
        // had.
        CopyFields(*type, dynamic_cast<const void*>(&original), dynamic_cast<void*>(own.get()), {});
        _behaviours.push_back({&state, std::move(own)});
      }
    }
  }
  Reset();
}

// State -1 means not begun. The new entry number stops loops that are still working on the old
// state, and the parameters are sized to match the indexes used by conditions.
void Animator::Reset() {
  for (Layer& layer : _layers) {
    layer.state = -1;
    layer.time = 0;
    layer.entry = ++_entries;
    layer.tracks.clear();
  }
  _parameters.assign(_bound ? _bound->Parameters().size() : 0, 0.0f);
}

void Animator::BeginLayers() {
  for (size_t i = 0; i < _layers.size(); ++i) {
    // Layers that already have a state go on from there, which is how a kept state survives
    // disabling.
    if (_layers[i].state < 0) Enter(i, 0);
  }
}

void Animator::OnEnable() {
  Bind();
  BeginLayers();
  GameRun::Current().animating.Add(this, &Animator::Step);
}

void Animator::OnDisable() {
  GameRun::Current().animating.Remove(this, &Animator::Step);
  // Disabling just the component keeps the state; it is reset only when the object itself is
  // inactive.
  if (!_keepState && !Owner()->IsActive()) Reset();
}

// Starts over even if the controller is the same. Entering the first states again also looks up
// the animated objects anew, which is needed after they were replaced.
void Animator::Rebind() {
  Bind();
  Reset();
  if (IsActiveAndEnabled()) BeginLayers();
}

// Restarts the state if it is already playing. It works while disabled too: the state is entered
// at once and enabling doesn't replace it.
void Animator::Play(Name name, int index) {
  Layer* layer = FindLayer(index);
  if (layer) {
    const auto& states = _bound->Layers()[static_cast<size_t>(index)].states;
    for (size_t i = 0; i < states.size(); ++i) {
      if (states[i].hash == name.hash) {
        return Enter(static_cast<size_t>(index), static_cast<int>(i));
      }
    }
  }
  Log::Warning("The animator of \"{}\" has no state \"{}\"", Owner()->Name(), Describe(name));
}

// Name and kind must both match, so a bool can't be set as a trigger. The pointer is good only
// until the parameters are next reset.
float* Animator::Parameter(const Name& name, AnimatorParameter::Kind kind) {
  Bind();
  if (_bound) {
    const auto& parameters = _bound->Parameters();
    for (size_t i = 0; i < parameters.size(); ++i) {
      if (parameters[i].hash == name.hash && parameters[i].kind == kind) return &_parameters[i];
    }
  }
  // Indexed by `kind`, so the order must follow the enum.
  static constexpr const char* kKinds[] = {"trigger", "bool", "number"};
  Log::Warning("The animator of \"{}\" has no {} \"{}\"", Owner()->Name(), kKinds[kind],
               Describe(name));
  return nullptr;
}

// The trigger stays set until a transition that tests it is taken, or the animator is reset.
void Animator::SetTrigger(Name trigger) {
  if (float* p = Parameter(trigger, AnimatorParameter::Trigger)) *p = 1;
}
void Animator::SetBool(Name name, bool value) {
  if (float* p = Parameter(name, AnimatorParameter::Bool)) *p = value;
}
void Animator::SetNumber(Name name, float value) {
  if (float* p = Parameter(name, AnimatorParameter::Number)) *p = value;
}
bool Animator::Bool(Name name) {
  const float* p = Parameter(name, AnimatorParameter::Bool);
  return p && *p != 0;
}
float Animator::Number(Name name) {
  const float* p = Parameter(name, AnimatorParameter::Number);
  return p ? *p : 0;
}

Animator::Layer* Animator::FindLayer(int layer) {
  Bind();
  // A negative layer turns into a huge index, so one comparison refuses it too.
  size_t index = static_cast<size_t>(layer);
  return index < _layers.size() ? &_layers[index] : nullptr;
}

const AnimatorState* Animator::StateOf(int index) {
  const Layer* layer = FindLayer(index);
  if (!layer) return nullptr;
  // A layer that hasn't begun reports its first state.
  size_t state = static_cast<size_t>(std::max(layer->state, 0));
  return &_bound->Layers()[static_cast<size_t>(index)].states[state];
}

bool Animator::CurrentStateIs(Name name, int layer) {
  const AnimatorState* state = StateOf(layer);
  return state && state->hash == name.hash;
}
float Animator::NormalizedTime(int layer) {
  const AnimatorState* state = StateOf(layer);
  // Not wrapped for loops: 5 seconds into a clip of 2 give 2.5.
  return state ? _layers[static_cast<size_t>(layer)].time / state->clip.length : 0;
}
void Animator::SetLayerWeight(int index, float weight) {
  if (Layer* layer = FindLayer(index)) layer->weight = Clamp01(weight);
}

void Animator::Step() {
  if (!IsActiveAndEnabled()) return;
  // A negative speed counts as 0: time stands still, but transitions are still tested.
  float seconds = (_unscaled ? Time::UnscaledDelta() : Time::Delta()) * std::max(_speed, 0.0f);
  for (size_t i = 0; i < _layers.size(); ++i) Advance(i, seconds);
}

void Animator::Advance(size_t index, float seconds) {
  Layer& layer = _layers[index];
  // The time that passed before the state began is not its own.
  if (layer.state < 0 || layer.enteredFrame == Time::Frame()) return;
  const AnimatorLayer& shared = _bound->Layers()[index];
  const AnimatorState& state = shared.states[static_cast<size_t>(layer.state)];
  const uint64_t entry = layer.entry;
  // A fresh state starts from -1 so that events at time 0 pass the `at <= from` test and are
  // raised once.
  float from = layer.isFresh ? -1 : layer.time;
  layer.isFresh = false;
  layer.time += seconds * state.speed;
  float to = layer.time;
  ApplyPose(index);
  if (IsStill(index, entry)) RaiseEvents(index, from, to);
  if (!IsStill(index, entry)) return;
  // Transitions from any state come first; if one is taken, those of the state just left are no
  // longer tried.
  if (!TakeTransition(index, shared.fromAny)) TakeTransition(index, state.transitions);
}

void Animator::Enter(size_t index, int state) {
  Layer& layer = _layers[index];
  const auto& states = _bound->Layers()[index].states;
  // Restarting the same state doesn't count as leaving it, so its behaviours get no `OnExit`.
  const AnimatorState* left = layer.state >= 0 && layer.state != state
                                  ? &states[static_cast<size_t>(layer.state)]
                                  : nullptr;
  layer.state = state;
  layer.time = 0;
  layer.isFresh = true;
  layer.enteredFrame = Time::Frame();
  layer.entry = ++_entries;
  // Binding comes first because it records the start values, which the pose then overwrites. The
  // pose at time 0 is written right away, without waiting for the next step.
  BindTracks(layer, states[static_cast<size_t>(state)].clip);
  ApplyPose(index);
  if (!left) return;
  // `OnExit` comes last, so a behaviour that asks the animator already sees the new state.
  for (size_t i = 0; i < _behaviours.size(); ++i) {
    if (_behaviours[i].state == left) _behaviours[i].behaviour->OnExit(*this);
  }
}

// A track with sprites needs something that shows a picture, a property such as "Door.angle" names
// a float field of a component, and a name without a dot is looked up among the known properties.
// A track that finds no target is logged and left out, while the others still play.
void Animator::BindTracks(Layer& layer, const AnimationClip& clip) {
  layer.tracks.clear();
  for (const AnimationTrack& track : clip.tracks) {
    SceneObject* object = track.object.empty() ? Owner() : Owner()->Find(track.object);
    BoundTrack bound{&track, nullptr, nullptr, nullptr, {}};
    size_t dot = track.property.find('.');
    if (object && !track.sprites.empty()) {
      bound.target = FindPicture(*object);
    } else if (object && dot != std::string::npos) {
      Component* component = FindComponent(*object, track.property.substr(0, dot));
      const FieldInfo* field =
          component ? component->Type().Field(track.property.substr(dot + 1)) : nullptr;
      // Values are passed on as floats, so other field types are refused, and so is a field with a
      // getter but no setter.
      if (field && field->type->kind == ValueKind::Float && field->type->size == sizeof(float) &&
          (!field->get || field->set)) {
        bound.target = component;
        bound.field = field;
      }
    } else if (object) {
      auto [property, carrier] = FindAnimatedProperty(*object, track.property);
      bound.property = property;
      bound.target = carrier;
    }
    if (!bound.target) {
      Log::Warning("The animator of \"{}\" can't move {} of \"{}\"", Owner()->Name(),
                   track.sprites.empty() ? track.property : "the picture", track.object);
      continue;
    }
    if (track.sprites.empty()) bound.Get(bound.start);
    layer.tracks.push_back(bound);
  }
}

void Animator::BoundTrack::Get(float* values) const {
  if (property) return property->get(*target, values);
  // The field's offset counts from the start of the complete component, which this cast gives.
  void* component = dynamic_cast<void*>(target.Get());
  if (field->get) {
    field->get(component, values);
  } else {
    *values = *reinterpret_cast<float*>(static_cast<char*>(component) + field->offset);
  }
}

void Animator::BoundTrack::Set(const float* values) const {
  if (property) return property->set(*target, values);
  void* component = dynamic_cast<void*>(target.Get());
  if (field->set) {
    field->set(component, values);
  } else {
    *reinterpret_cast<float*>(static_cast<char*>(component) + field->offset) = *values;
  }
}

void Animator::ApplyPose(size_t index) {
  const Layer& layer = _layers[index];
  if (layer.weight <= 0) return;
  const AnimatorState& state = _bound->Layers()[index].states[static_cast<size_t>(layer.state)];
  const float length = state.clip.length;
  // With a clip of 2 seconds, time 5 shows second 1 when looping and holds second 2 otherwise.
  const float time = state.loop ? std::fmod(layer.time, length) : std::min(layer.time, length);
  const uint64_t entry = layer.entry;
  // Switching objects off may end the state in the midst.
  for (size_t i = 0; IsStill(index, entry) && i < layer.tracks.size(); ++i) {
    const BoundTrack& bound = layer.tracks[i];
    // The target may have been destroyed since the track was bound.
    if (!bound.target) continue;
    if (!bound.track->sprites.empty()) {
      ShowSprite(*bound.target, bound.track->SpriteAt(time));
      continue;
    }
    float values[4];
    bound.track->Sample(time, bound.start, values);
    if (layer.weight < 1) {
      // Blends with the value there now, which a lower layer may have just written: 10 below and
      // 20 sampled at weight 0.25 give 12.5. `Get` may fill fewer than four numbers, so the rest
      // start at zero.
      float below[4] = {};
      bound.Get(below);
      for (int v = 0; v < 4; ++v) values[v] = Lerp(below[v], values[v], layer.weight);
    }
    bound.Set(values);
  }
}

void Animator::RaiseEvents(size_t index, float from, float to) {
  const Layer& layer = _layers[index];
  const AnimatorState& state = _bound->Layers()[index].states[static_cast<size_t>(layer.state)];
  if (state.clip.events.empty()) return;
  const uint64_t entry = layer.entry;
  const float length = state.clip.length;
  // Each cycle touched by the step is checked. With length 2 and an event at 0.5, a step from 1.9
  // to 2.6 covers cycles 0 and 1: 0.5 is already past, 2.5 is raised. Leaving out `from` but
  // including `to` keeps an event on the border of two steps from being raised twice. Without a
  // loop only cycle 0 counts.
  const int first = state.loop ? static_cast<int>(std::max(from, 0.0f) / length) : 0;
  const int last = state.loop ? static_cast<int>(to / length) : 0;
  for (int cycle = first; cycle <= last; ++cycle) {
    for (const AnimationEvent& event : state.clip.events) {
      float at = event.time + static_cast<float>(cycle) * length;
      if (at <= from || at > to) continue;
      Call(event);
      // The call may have ended the state; its remaining events are dropped then.
      if (!IsStill(index, entry)) return;
    }
  }
}

// The part before the dot names a component on the animator's own object, the rest a method called
// without arguments. Without a dot there is no method, which is logged like a failed call.
void Animator::Call(const AnimationEvent& event) {
  size_t dot = event.call.find('.');
  Component* component = FindComponent(*Owner(), event.call.substr(0, dot));
  const MethodInfo* method = component && dot != std::string::npos
                                 ? component->Type().Method(event.call.substr(dot + 1))
                                 : nullptr;
  if (!method || !method->call(*method, dynamic_cast<void*>(component), {})) {
    Log::Warning("The animator of \"{}\" can't call {}", Owner()->Name(), event.call);
  }
}

// The first transition that fits wins, so their order matters. One without conditions fits as soon
// as its exit time, if any, is reached.
bool Animator::TakeTransition(size_t index, const std::vector<AnimatorTransition>& transitions) {
  const Layer& layer = _layers[index];
  const AnimatorState& state = _bound->Layers()[index].states[static_cast<size_t>(layer.state)];
  for (const AnimatorTransition& transition : transitions) {
    // The exit time is a fraction of the clip: 0.75 of 2 seconds waits until 1.5. As the layer's
    // time isn't wrapped, a looping state stays past it in later cycles.
    if (transition.exitTime && layer.time < *transition.exitTime * state.clip.length) continue;
    const auto& conditions = transition.conditions;
    if (!std::all_of(conditions.begin(), conditions.end(),
                     [&](const auto& c) { return c.Holds(_parameters[c.parameter]); })) {
      continue;
    }
    // Triggers are used up only once all conditions hold, so one can wait for the others. This
    // happens before `Enter`, whose `OnExit` calls may set them again.
    for (const auto& condition : conditions) {
      if (_bound->Parameters()[condition.parameter].kind == AnimatorParameter::Trigger) {
        _parameters[condition.parameter] = 0;
      }
    }
    Enter(index, transition.target);
    return true;
  }
  return false;
}

}  // namespace engine
