#pragma once

#include <algorithm>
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

  // The types, by index, whose components have a T part; those without any component may lack.
  template <class T>
  const std::vector<size_t>& KindsOf() const;
  // All types that ever had a component, in any game.
  static std::vector<size_t>& KnownTypes();

  std::vector<std::vector<Component*>> _byType;
  HookList _hooks[kHookCount];
  std::vector<Ref<Component>> _starts;
  std::vector<Ref<Object>> _doomed;
  std::vector<Delayed> _delayed;
  int _count = 0;
};

template <class T>
const std::vector<size_t>& World::KindsOf() const {
  static std::vector<size_t> s_kinds, s_open;  // sorted; not yet looked at
  static size_t s_seen = 0;
  const std::vector<size_t>& known = KnownTypes();
  while (s_seen < known.size()) s_open.push_back(known[s_seen++]);
  if (s_open.empty()) return s_kinds;
  std::erase_if(s_open, [this](size_t type) {
    if (type >= _byType.size() || _byType[type].empty()) return false;
    if (detail::CastComponent<T>(_byType[type].front())) {
      s_kinds.insert(std::ranges::upper_bound(s_kinds, type), type);
    }
    return true;
  });
  return s_kinds;
}

template <class T>
void World::Collect(std::vector<T*>& out, bool includeInactive) const {
  std::vector<std::pair<uint64_t, T*>> found;
  for (size_t type : KindsOf<T>()) {
    if (type >= _byType.size()) break;
    const auto& list = _byType[type];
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
  for (size_t type : KindsOf<T>()) {
    if (type >= _byType.size()) break;
    const auto& list = _byType[type];
    for (Component* c : list) {
      if (c->_running) visit(c, detail::CastComponent<T>(c));
    }
  }
}

template <class T>
T* World::FindFirst(bool includeInactive) const {
  Component* first = nullptr;
  for (size_t type : KindsOf<T>()) {
    if (type >= _byType.size()) break;
    const auto& list = _byType[type];
    for (Component* c : list) {
      if ((includeInactive || c->Owner()->IsActive()) && (!first || c->Id() < first->Id())) {
        first = c;
      }
    }
  }
  return first ? detail::CastComponent<T>(first) : nullptr;
}

}  // namespace engine
