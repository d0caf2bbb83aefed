#pragma once

#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Type.h"

namespace engine {

// Base of everything the engine owns: scene objects, components and assets.
class Object : public Tracked {
 public:
  Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  virtual const std::string& Name() const = 0;
  // Grows with every object made; never used twice in a run of the program.
  uint64_t Id() const { return _id; }

 protected:
  // Frees the memory once no `Keep` names the object. References read as none at once.
  void Release();

 private:
  template <class T>
  friend class Keep;
  friend class World;
  friend class AssetStore;
  friend class SceneObject;

  uint64_t _id;
  uint32_t _keeps = 0;
  bool _released = false;
};

// Keeps the memory of an object that may be destroyed, so that its plain fields can still be read.
template <class T>
class Keep {
 public:
  Keep() = default;
  Keep(T* object) : _object(object) {
    if (_object) ++_object->_keeps;
  }
  Keep(const Keep& other) : Keep(other._object) {}
  Keep& operator=(Keep other) {
    std::swap(_object, other._object);
    return *this;
  }
  ~Keep() {
    if (_object && --_object->_keeps == 0 && _object->_released) delete _object;
  }

  // Also after the object's destruction.
  T* Memory() const { return _object; }
  bool IsAlive() const { return _object && !_object->_released; }

 private:
  T* _object = nullptr;
};

// Marks the object at once: events skip it from now on. At the frame's end its disable and destroy
// hooks run and references to it read as none. `delay` is in scaled seconds.
void Destroy(Object* object, float delay = 0);

}  // namespace engine
