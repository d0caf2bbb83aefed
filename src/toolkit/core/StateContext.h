#pragma once

#include "engine/core/Event.h"

namespace toolkit {

// One state of the context `T`.
template <class T>
class IState {
 public:
  virtual ~IState() = default;
  virtual engine::Event<IState*>& Started() = 0;
  virtual engine::Event<IState*>& Completed() = 0;
  virtual void SetContext(T* context) = 0;
  virtual void Enter() = 0;
  virtual void Exit() = 0;
};

// Overriding `Enter` and `Exit` call these first.
template <class T>
class StateGeneric : public IState<T>, public engine::Tracked {
 public:
  engine::Event<IState<T>*>& Started() override { return _started; }
  engine::Event<IState<T>*>& Completed() override { return _completed; }
  void SetContext(T* context) override { _context = context; }
  void Enter() override { _started.Invoke(this); }
  void Exit() override { _completed.Invoke(this); }

 protected:
  T* _context = nullptr;

 private:
  engine::Event<IState<T>*> _started, _completed;
};

// A state machine. The derived context, `T` itself, owns its states as members.
template <class T>
class StateContext : public engine::Tracked {
 public:
  // Builds the states and enters the first.
  virtual void Initialize() = 0;
  // Exits the current state, which stays the current one.
  virtual void Stop() {
    if (_currentState) _currentState->Exit();
  }

  // Setting the current state anew exits and enters it again.
  void SetState(IState<T>& state) {
    if (_currentState) _currentState->Exit();
    _currentState = &state;
    state.SetContext(static_cast<T*>(this));
    state.Enter();
  }
  IState<T>* CurrentState() const { return _currentState; }

 protected:
  StateContext() = default;

 private:
  IState<T>* _currentState = nullptr;
};

}  // namespace toolkit
