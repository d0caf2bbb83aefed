#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/core/Routine.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

class AssetStore;

// Everything that a restart of the game throws away. Exactly one exists while the game runs.
class GameRun {
 public:
  explicit GameRun(uint64_t seed = 1);
  ~GameRun();
  GameRun(const GameRun&) = delete;

  static GameRun& Current() { return *s_current; }
  static bool Exists() { return s_current != nullptr; }

  // One frame of game logic, without drawing; `realSeconds` have passed.
  void Step(double realSeconds);
  // Whatever waits for the end of the frame, then destroyed objects and scene changes.
  void EndFrame();
  void Pause(bool paused) {
    world.Broadcast(&Component::OnPause, paused);
    if (paused) leaving.Invoke();
  }
  void Focus(bool focused) {
    world.Broadcast(&Component::OnFocus, focused);
    if (!focused) leaving.Invoke();
  }
  void Quit() {
    world.Broadcast(&Component::OnQuit);
    leaving.Invoke();
  }

  // The game starts anew at this frame's end, as after a first launch.
  void RequestRestart() { _restart = true; }
  bool RestartRequested() const { return _restart; }
  // Objects are being torn down: nothing may be created or saved any more.
  bool IsEnding() const { return _ending; }

  // The run's one `T`, made on first use. This is where state behind static functions lives.
  template <class T>
  T& State() {
    static const size_t index = s_stateCount++;
    if (index >= _states.size()) _states.resize(index + 1);
    if (!_states[index]) {
      _states[index] = std::make_shared<T>();
      _order.push_back(index);
    }
    return *static_cast<T*>(_states[index].get());
  }

  // Steps of a frame for the engine's own systems: before OnFrame (touches), after each OnFixedStep
  // (physics), and between the routines and OnLateFrame (tweens, animators). A system subscribes
  // when its state is made.
  Event<> beforeFrame, afterFixedStep, animating;
  // Nothing is half done: whatever belongs together has happened.
  Event<> frameEnded;
  // The player may never come back: paused, out of focus or quitting, and every component knows.
  Event<> leaving;

  Time time;
  Random random;
  RoutineScheduler routines;
  std::unique_ptr<AssetStore> assets;
  World world;
  SceneManager scenes;

 private:
  static GameRun* s_current;
  static size_t s_stateCount;

  std::vector<std::shared_ptr<void>> _states;
  std::vector<size_t> _order;
  bool _restart = false;
  bool _ending = false;
};

template <class T>
T& State() {
  return GameRun::Current().State<T>();
}

// The oldest active component of the type, a base or an interface of it, in all loaded scenes.
template <class T>
T* FindFirst(bool includeInactive = false) {
  return GameRun::Current().world.FindFirst<T>(includeInactive);
}
template <class T>
std::vector<T*> FindAll(bool includeInactive = false) {
  std::vector<T*> all;
  GameRun::Current().world.Collect(all, includeInactive);
  return all;
}
// An active object by its name.
SceneObject* FindObject(std::string_view name);

template <class T>
T* Instantiate(const T* component, SceneObject* parent) {
  const SceneObject* source = component->Owner();
  const auto& siblings = source->Components();
  size_t index = 0;
  while (siblings[index] != component) ++index;
  return static_cast<T*>(Instantiate(source, parent)->Components()[index]);
}

}  // namespace engine
