#pragma once

#include "engine/core/Component.h"
#include "engine/motion/AnimatorController.h"

namespace engine {

struct AnimatedProperty;
struct FieldInfo;

// Plays a controller's states on its object and what is below, also off screen. Values that a state
// does not move stay as they are. Deactivating the object returns it to its first state.
class Animator : public Component {
 public:
  // A state or parameter, by name or hash.
  struct Name {
    Name(const char* text) : Name(std::string_view(text)) {}
    Name(const std::string& text) : Name(std::string_view(text)) {}
    Name(std::string_view text) : hash(AnimatorController::Hash(text)), text(text) {}
    Name(int hash) : hash(hash) {}
    int hash;
    std::string_view text;
  };
  static int Hash(std::string_view name) { return AnimatorController::Hash(name); }

  AnimatorController* Controller() const { return _controller; }
  void SetController(AnimatorController* controller);

  // From the state's start, at once; on an inactive object it goes on when activated.
  void Play(Name state, int layer = 0);
  // Stays set until a transition uses it.
  void SetTrigger(Name trigger);
  void SetBool(Name name, bool value);
  void SetNumber(Name name, float value);
  bool Bool(Name name);
  float Number(Name name);

  bool CurrentStateIs(Name state, int layer = 0);
  // In lengths of the state's clip; grows on beyond 1.
  float NormalizedTime(int layer = 0);
  void SetLayerWeight(int layer, float weight);

  // Back to the first states; triggers and the other parameters are cleared.
  void Rebind();
  void SetKeepsState(bool keeps) { _keepState = keeps; }
  void SetUnscaled(bool unscaled) { _unscaled = unscaled; }

  // All of a type (or of a base), on any state.
  template <class T>
  std::vector<T*> Behaviours() {
    std::vector<T*> found;
    Bind();
    for (const Attached& attached : _behaviours) {
      if (T* match = dynamic_cast<T*>(attached.behaviour.get())) found.push_back(match);
    }
    return found;
  }

  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(Animator);

  struct BoundTrack {
    const AnimationTrack* track;
    Ref<Object> target;
    const AnimatedProperty* property;
    const FieldInfo* field;
    float start[4];

    void Get(float* values) const;
    void Set(const float* values) const;
  };
  struct Layer {
    int state = -1;  // none: the first begins with the object
    float time = 0;
    float weight = 1;
    uint64_t enteredFrame = 0;
    uint64_t entry = 0;  // a new number each time a state begins
    bool isFresh = true;
    std::vector<BoundTrack> tracks;
  };
  struct Attached {
    const AnimatorState* state;
    Owned<StateBehaviour> behaviour;
  };

  void Bind();
  void Reset();
  void BeginLayers();
  void Step();
  void Advance(size_t layer, float seconds);
  void Enter(size_t layer, int state);
  void BindTracks(Layer& layer, const AnimationClip& clip);
  void ApplyPose(size_t layer);
  void RaiseEvents(size_t layer, float from, float to);
  void Call(const AnimationEvent& event);
  bool TakeTransition(size_t layer, const std::vector<AnimatorTransition>& transitions);
  bool IsStill(size_t layer, uint64_t entry) const {
    return layer < _layers.size() && _layers[layer].entry == entry;
  }
  Layer* FindLayer(int layer);
  const AnimatorState* StateOf(int layer);
  float* Parameter(const Name& name, AnimatorParameter::Kind kind);
  void PlayNamed(std::string state) { Play(state); }
  void TriggerNamed(std::string trigger) { SetTrigger(trigger); }

  Ref<AnimatorController> _controller;
  float _speed = 1;
  bool _keepState = false;
  bool _unscaled = false;

  Ref<AnimatorController> _bound;
  std::vector<Layer> _layers;
  std::vector<float> _parameters;
  std::vector<Attached> _behaviours;
  uint64_t _entries = 0;
};

}  // namespace engine
