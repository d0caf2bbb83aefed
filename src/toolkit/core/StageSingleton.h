#pragma once

#include "engine/core/AssetStore.h"
#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace toolkit {

// Base of the managers of which exactly one exists. `T` is the manager itself:
//
//   class PoolManager : public StageSingleton<PoolManager> {
//    public:
//     void InitializeSingleton() override { SetAsPersistentSingleton(); }
//   };
//   ENGINE_TYPE(PoolManager) { PoolManager::Describe(type); }
template <class T>
class StageSingleton : public engine::Component {
 public:
  // Found in the loaded scenes, or else made: from the template named like the class, or bare.
  static T* Instance() {
    engine::Ref<T>& instance = Registered();
    if (instance) return instance;
    std::vector<T*> found = engine::FindAll<T>();
    if (!found.empty()) instance = found.front();
    if (found.size() > 1) {
      engine::Log::Error("There are more than one instances of " + ClassName());
    }
    if (!instance) instance = CreateDefaultInstance();
    return instance;
  }

  // Never creates one. Ask it in code that may run while the game ends.
  static bool IsInstanceAvailable() {
    return engine::GameRun::Exists() && Registered().Get() != nullptr;
  }

  static T* CreateDefaultInstance() {
    T* made = nullptr;
    if (auto* source = engine::Assets::Load<engine::SceneObject>(ClassName())) {
      made = engine::Instantiate(source)->template Get<T>();
      if (!made) engine::Log::Error("The template " + ClassName() + " has no such component");
    }
    if (!made) made = (new engine::SceneObject(ClassName() + "-Runtime"))->template Add<T>();
    // The creation hook of an inactive template has not run.
    StageSingleton* singleton = made;
    if (!singleton->_established) singleton->Establish();
    return made;
  }

  void OnCreate() override {
    T* other = Registered();
    if (other && other != this && !other->IsDoomed()) {
      engine::Destroy(Owner());
      return;
    }
    if (!_established) Establish();
  }

  engine::BoundEvent<> Initialized;

 protected:
  // The manager's own set-up. Runs once.
  virtual void InitializeSingleton() = 0;

  // Leaves its parent, keeping its place, and survives the loading of scenes.
  void SetAsPersistentSingleton() { engine::GameRun::Current().scenes.Persist(Owner()); }

 public:
  static void Describe(engine::TypeBuilder<T>& type) {
    type.template Base<engine::Component>();
    type.Field("Initialized", &T::Initialized);
  }

 private:
  struct Slot {
    engine::Ref<T> instance;
  };
  static engine::Ref<T>& Registered() { return engine::State<Slot>().instance; }
  static const std::string& ClassName() { return engine::RawTypeOf<T>().name; }

  void Establish() {
    _established = true;
    Registered() = static_cast<T*>(this);
    InitializeSingleton();
    Initialized.Invoke();
  }

  bool _established = false;
};

}  // namespace toolkit
