#pragma once

#include "engine/core/Listening.h"
#include "engine/core/Object.h"
#include "engine/core/Routine.h"

namespace engine {

class SceneObject;
enum class KeepPlace;

// A piece of behaviour on a scene object. Hooks are public and come in this order: OnCreate once
// when the object first becomes active, OnEnable, OnStart before the first frame; OnDisable and
// OnDestroy at the end.
class Component : public Object {
 public:
  // As soon as the component has its object, in templates too.
  virtual void OnAttach() {}
  // The object has another parent, or is a new copy that just got its first; before activation.
  virtual void OnReparent(KeepPlace keep) {}
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnFixedStep() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnPause(bool paused) {}
  virtual void OnFocus(bool focused) {}
  virtual void OnQuit() {}

  SceneObject* Owner() const { return _owner; }
  const std::string& Name() const override;
  const TypeInfo& Type() const { return *_type; }

  // The component's own switch; it runs while its object is active too.
  bool IsEnabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  bool IsActiveAndEnabled() const;

  // Runs the routine at once up to its first wait. Fails softly, with a warning and an empty
  // handle, while the component does not run.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(RoutineHandle& routine);
  // May be called by one of the component's own routines, which then ends at its next wait.
  void StopAllRoutines();

  // Ends all that was added `WhileEnabled`, as the component's switching off does before its hook.
  void EndListening() { _whileEnabled.End(); }

  template <class T>
  T* Get() const;
  template <class T>
  T* GetInChildren(bool includeInactive = false) const;
  template <class T>
  T* GetInParents() const;

 private:
  friend class SceneObject;
  friend class World;
  friend class RoutineScheduler;
  template <std::derived_from<Component> T>
  friend TimedListener<T> WhileEnabled(T* component);

  SceneObject* _owner = nullptr;
  const TypeInfo* _type = nullptr;
  uint32_t _typeSlot = 0;
  int32_t _hookSlots[kHookCount] = {-1, -1, -1};
  uint32_t _firstRoutine = 0;
  Listening _whileEnabled;
  bool _enabled = true;
  bool _created = false;
  bool _running = false;
  bool _started = false;
};

// Listens to an event until the component is switched off.
template <std::derived_from<Component> T>
TimedListener<T> WhileEnabled(T* component) {
  return While(component->_whileEnabled, component);
}

}  // namespace engine

#include "engine/core/SceneObject.h"
