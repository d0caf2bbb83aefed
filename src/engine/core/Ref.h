#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <type_traits>

namespace engine {

// Something whose end a `Ref` notices. Copies are new things of their own. Main thread only.
class Tracked {
 public:
  Tracked() { Register(); }
  Tracked(const Tracked&) { Register(); }
  Tracked& operator=(const Tracked&) { return *this; }
  virtual ~Tracked() { Invalidate(); }

  // Set once the thing is to be destroyed: events skip it, references still read it.
  bool IsDoomed() const { return _generation == 0 || s_slots[_slot].doomed; }

 protected:
  void Doom() { s_slots[_slot].doomed = true; }
  void Pardon() { s_slots[_slot].doomed = false; }
  // Every reference reads as none from here on.
  void Invalidate();

 private:
  template <class T>
  friend class Ref;

  struct Slot {
    uint32_t generation;
    bool doomed;
  };
  void Register();

  // Never freed, so that statics may outlive it.
  static Slot* s_slots;
  uint32_t _slot = 0;
  uint32_t _generation = 0;
};

// Names an object without keeping it: reads as none once the object is gone. `T` may be any
// class or interface that a `Tracked` implements. Behaves like a plain pointer.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : _object(object) {
    if (!object) return;
    const Tracked* tracked;
    if constexpr (std::derived_from<T, Tracked>) {
      tracked = object;
    } else {
      tracked = dynamic_cast<const Tracked*>(object);
    }
    if (!tracked || tracked->_generation == 0) {
      _object = nullptr;
      return;
    }
    _slot = tracked->_slot;
    _generation = tracked->_generation;
  }
  template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
  Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}

  T* Get() const {
    return _object && Tracked::s_slots[_slot].generation == _generation ? _object : nullptr;
  }
  operator T*() const { return Get(); }
  T* operator->() const { return Get(); }
  // Tells "was set, and is gone now" from "was never set".
  bool WasSet() const { return _object != nullptr; }

 private:
  T* _object = nullptr;
  uint32_t _slot = 0;
  uint32_t _generation = 0;
};

}  // namespace engine
