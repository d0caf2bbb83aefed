/*
 * Drives components through their life: registration by type, creation, enabling, start, per-frame
 * hooks, disabling and destruction. Activate enters a running component in the hook lists and
 * queues its first start, RunStarts works that queue off, and RunHook passes over components that
 * haven't started. Destruction has two stages: Destroy dooms and queues, FinishDestroys later runs
 * the last hooks and releases. Hooks may change the very lists being walked, so loops go by index
 * or over a copy, and slots are emptied rather than erased.
 */
#include "engine/core/World.h"

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace engine {

namespace {

// A failing hook must not stop the frame.
template <class F>
void Guard(Component* c, F&& call) {
  // Only exceptions derived from std::exception end here; others pass on to the caller.
  try {
    call();
  } catch (const std::exception& e) {
    Log::Error("{} ({}): {}", c->Name(), c->Type().name, e.what());
  }
}

}  // namespace

World::World() = default;
World::~World() = default;

std::vector<size_t>& World::KnownTypes() {
  static std::vector<size_t> s_types;
  return s_types;
}

void World::Register(Component* c) {
  size_t type = static_cast<size_t>(c->_type->index);
  if (type >= _byType.size()) _byType.resize(type + 1);
  // Static like the list itself, so a type is listed once however many worlds register it.
  static std::vector<bool> s_isKnown;
  if (type >= s_isKnown.size()) s_isKnown.resize(type + 1);
  if (!s_isKnown[type]) {
    s_isKnown[type] = true;
    KnownTypes().push_back(type);
  }
  c->_typeSlot = static_cast<uint32_t>(_byType[type].size());
  _byType[type].push_back(c);
  ++_count;
}

void World::Unregister(Component* c) {
  auto& list = _byType[static_cast<size_t>(c->_type->index)];
  // The last entry fills the gap: removing A from [A, B, C] gives [C, B], and C's slot changes
  // from 2 to 0. Order within a type is therefore not kept.
  list[c->_typeSlot] = list.back();
  list[c->_typeSlot]->_typeSlot = c->_typeSlot;
  list.pop_back();
  --_count;
}

void World::Activate(Component* c) {
  Ref<Component> self = c;
  if (!c->_owner->_active) return;
  // Only the owner has to be active for this, so a disabled component still gets OnCreate, once.
  if (!c->_created) {
    c->_created = true;
    Guard(c, [c] { c->OnCreate(); });
  }
  // The hook may have switched the component or its object off again.
  if (!self || c->_running || !c->IsActiveAndEnabled()) return;
  // Set before OnEnable, so that a hook switching the component off again gets a full Deactivate.
  c->_running = true;
  for (int hook = 0; hook < kHookCount; ++hook) {
    if (!c->_type->hooks[hook]) continue;
    c->_hookSlots[hook] = static_cast<int32_t>(_hooks[hook].entries.size());
    _hooks[hook].entries.push_back(c);
  }
  if (!c->_started) _starts.push_back(c);
  Guard(c, [c] { c->OnEnable(); });
  // The hook may have listened after switching the component off.
  if (self && !c->_running) c->EndListening();
}

void World::Deactivate(Component* c) {
  // Callers change the active or enabled state first; a component that is still active is left
  // alone.
  if (!c->_running || c->IsActiveAndEnabled()) return;
  c->_running = false;
  for (int hook = 0; hook < kHookCount; ++hook) {
    if (c->_hookSlots[hook] < 0) continue;
    // Erasing would shift the entries under a running RunHook and make other components' slots
    // wrong.
    _hooks[hook].entries[static_cast<size_t>(c->_hookSlots[hook])] = nullptr;
    _hooks[hook].holes = true;
    c->_hookSlots[hook] = -1;
  }
  c->StopAllRoutines();
  c->EndListening();
  Guard(c, [c] { c->OnDisable(); });
}

void World::RunStarts() {
  // A start may bring further objects to life, which start in the same go.
  for (size_t i = 0; i < _starts.size(); ++i) {
    Component* c = _starts[i];
    // A component switched off and on before its start is queued twice; the flag lets it start
    // once.
    if (!c || c->_started || !c->_running) continue;
    c->_started = true;
    Guard(c, [c] { c->OnStart(); });
  }
  _starts.clear();
}

void World::RunHook(ComponentHook hook) {
  HookList& list = _hooks[hook];
  // Entries added during the pass wait for the next one.
  size_t count = list.entries.size();
  for (size_t i = 0; i < count; ++i) {
    Component* c = list.entries[i];
    if (!c || !c->_started) continue;
    try {
      c->_type->hooks[hook](c);
    } catch (const std::exception& e) {
      Log::Error("{} ({}): {}", c->Name(), c->Type().name, e.what());
    }
  }
  if (!list.holes) return;
  list.holes = false;
  size_t kept = 0;
  for (Component* c : list.entries) {
    if (!c) continue;
    // Closes the holes once the pass is over: [A, none, C] becomes [A, C], and C's slot goes from
    // 2 to 1.
    c->_hookSlots[hook] = static_cast<int32_t>(kept);
    list.entries[kept++] = c;
  }
  list.entries.resize(kept);
}

template <class... Args>
void World::Tell(void (Component::*hook)(Args...), Args... args) {
  std::vector<Component*> all;
  Collect(all, false);
  std::vector<Ref<Component>> listeners(all.begin(), all.end());
  for (const Ref<Component>& c : listeners) {
    // Checked right before each call, since an earlier listener may have destroyed or stopped this
    // one.
    if (c && c->_running) Guard(c, [&] { (c.Get()->*hook)(args...); });
  }
}

void World::Broadcast(void (Component::*hook)()) {
  Tell(hook);
}

void World::Broadcast(void (Component::*hook)(bool), bool value) {
  Tell(hook, value);
}

void World::Destroy(Object* object, float delay) {
  if (delay > 0) {
    _delayed.push_back({object, GameRun::Current().time.now + delay});
    return;
  }
  auto* tree = dynamic_cast<SceneObject*>(object);
  // A child doomed along with its parent can still be asked for by itself, so trees go by their
  // own flag. It then has its own queue entry, which counts if a hook moves it out of the parent.
  if (tree ? tree->_destroyAsked : object->IsDoomed()) return;
  if (tree) {
    tree->_destroyAsked = true;
    auto doom = [](auto& self, SceneObject* o) -> void {
      o->Doom();
      for (Component* c : o->_components) c->Doom();
      for (SceneObject* child : o->_children) self(self, child);
    };
    doom(doom, tree);
  } else {
    object->Doom();
  }
  _doomed.push_back(object);
}

void World::RunDelayedDestroys(double scaledNow) {
  for (size_t i = 0; i < _delayed.size();) {
    // Due at the exact time too: asked at 10 with a delay of 2.5, it goes once the time reaches
    // 12.5.
    if (_delayed[i].due > scaledNow) {
      ++i;
      continue;
    }
    Object* object = _delayed[i].object;
    _delayed.erase(_delayed.begin() + static_cast<std::ptrdiff_t>(i));
    if (object) Destroy(object, 0);
  }
}

void World::FinishDestroys() {
  // The size is read anew each round, so destroys that the hooks ask for are finished in this same
  // pass.
  for (size_t i = 0; i < _doomed.size(); ++i) {
    Object* object = _doomed[i];
    if (!object) continue;
    if (auto* tree = dynamic_cast<SceneObject*>(object)) {
      Finish(tree);
    } else if (auto* component = dynamic_cast<Component*>(object)) {
      Finish(component);
    } else {
      object->Release();
    }
  }
  _doomed.clear();
}

void World::Finish(SceneObject* object) {
  if (object->_active) {
    // Switching the tree off first makes OnDisable come before OnDestroy.
    object->_activeSelf = false;
    object->SetTreeActive(false);
  }
  // What the disable hooks moved elsewhere lives on.
  std::vector<Ref<Component>> components;
  auto collect = [&](auto& self, SceneObject* o) -> void {
    for (Component* c : o->_components) components.push_back(c);
    for (SceneObject* child : o->_children) self(self, child);
  };
  collect(collect, object);
  for (const Ref<Component>& c : components) {
    if (c && c->_created) Guard(c, [&] { c->OnDestroy(); });
  }
  object->Unlink();
  FreeTree(object);
}

void World::FreeTree(SceneObject* object) {
  for (Component* c : object->_components) {
    // Components of a template are released without being unregistered. For the others this must
    // precede the release, as it reads the component's slot.
    if (!object->_template) Unregister(c);
    c->Release();
  }
  for (SceneObject* child : object->_children) FreeTree(child);
  object->_components.clear();
  object->_children.clear();
  object->Release();
}

void World::Finish(Component* c) {
  // Without this, Deactivate would take the component for active and return early.
  c->_enabled = false;
  Deactivate(c);
  if (c->_created) Guard(c, [c] { c->OnDestroy(); });
  std::erase(c->_owner->_components, c);
  Unregister(c);
  c->Release();
}

}  // namespace engine
