#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace engine {

// All live components of one run: their hooks, their index by type, and what is to be destroyed.
class World {
 public:
  World();
  ~World();

  void RunStarts();
  void RunHook(ComponentHook hook);
  void Destroy(Object* object, float delay);
  void RunDelayedDestroys(double scaledNow);
  // Takes effect for all that was asked until now and meanwhile.
  void FinishDestroys();
  void Broadcast(void (Component::*hook)());
  void Broadcast(void (Component::*hook)(bool), bool value);
  int ComponentCount() const { return _count; }

  template <class T>
  void Collect(std::vector<T*>& out, bool includeInactive) const;
  template <class T>
  T* FindFirst(bool includeInactive) const;
  // Calls `visit(component, part)` for each running component that is a `T`, in no order. Nothing
  // may be made, switched or destroyed meanwhile.
  template <class T, class F>
  void ForEachRunning(F&& visit) const;

 private:
  friend class SceneObject;
  friend class AssetStore;
  friend class SceneBuild;
  friend class Component;

  template <class... Args>
  void Tell(void (Component::*hook)(Args...), Args... args);
  void Register(Component* c);
  void Unregister(Component* c);
  void Activate(Component* c);
  void Deactivate(Component* c);
  void Finish(SceneObject* object);
  void Finish(Component* component);
  void FreeTree(SceneObject* object);

  struct HookList {
    std::vector<Component*> entries;  // holes while the list runs
    bool holes = false;
  };
  struct Delayed {
    Ref<Object> object;
    double due;
  };

  std::vector<std::vector<Component*>> _byType;
  HookList _hooks[kHookCount];
  std::vector<Ref<Component>> _starts;
  std::vector<Ref<Object>> _doomed;
  std::vector<Delayed> _delayed;
  int _count = 0;
};

template <class T>
void World::Collect(std::vector<T*>& out, bool includeInactive) const {
  std::vector<std::pair<uint64_t, T*>> found;
  for (const auto& list : _byType) {
    if (list.empty() || !detail::CastComponent<T>(list.front())) continue;
    for (Component* c : list) {
      if (includeInactive || c->Owner()->IsActive()) {
        found.emplace_back(c->Id(), detail::CastComponent<T>(c));
      }
    }
  }
  std::sort(found.begin(), found.end());
  for (auto& [id, component] : found) out.push_back(component);
}

template <class T, class F>
void World::ForEachRunning(F&& visit) const {
  for (const auto& list : _byType) {
    if (list.empty() || !detail::CastComponent<T>(list.front())) continue;
    for (Component* c : list) {
      if (c->_running) visit(c, detail::CastComponent<T>(c));
    }
  }
}

template <class T>
T* World::FindFirst(bool includeInactive) const {
  Component* first = nullptr;
  for (const auto& list : _byType) {
    if (list.empty() || !detail::CastComponent<T>(list.front())) continue;
    for (Component* c : list) {
      if ((includeInactive || c->Owner()->IsActive()) && (!first || c->Id() < first->Id())) {
        first = c;
      }
    }
  }
  return first ? detail::CastComponent<T>(first) : nullptr;
}

}  // namespace engine
