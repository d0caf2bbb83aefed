#pragma once

#include "engine/core/Component.h"
#include "engine/core/GameRun.h"

namespace online {

// Base of the online layer's components of which a scene holds one. A second one is destroyed with
// its object. Unlike the toolkit's managers they go with their scene.
template <class T>
class Singleton : public engine::Component {
 public:
  // Found in the loaded scenes, or else made on an object "Controller"; never none.
  static T* Instance() {
    engine::Ref<T>& instance = Registered();
    if (!instance || instance->IsDoomed()) instance = engine::FindFirst<T>();
    if (!instance) instance = (new engine::SceneObject("Controller"))->template Add<T>();
    return instance;
  }
  // Without making one.
  static T* Existing() {
    if (!engine::GameRun::Exists()) return nullptr;
    T* instance = Registered().Get();
    return instance && !instance->IsDoomed() ? instance : nullptr;
  }

  void OnCreate() override {
    T* other = Existing();
    if (other && other != this) {
      engine::Destroy(Owner());
      return;
    }
    Registered() = static_cast<T*>(this);
  }

 private:
  struct Slot {
    engine::Ref<T> instance;
  };
  static engine::Ref<T>& Registered() { return engine::State<Slot>().instance; }
};

}  // namespace online
