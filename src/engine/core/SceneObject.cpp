/*
 * Keeps the tree of objects: who is whose child, which scene they are in, where they stand and
 * whether they are active. _activeSelf is an object's own wish, while _active also depends on its
 * ancestors. An object without a parent is listed in its scene's roots, and Siblings hides that
 * difference from the methods that reorder or move it. Changes of activity go through
 * SetTreeActive, which updates the flags first and then lets the World activate or deactivate the
 * components.
 */
#include "engine/core/SceneObject.h"

#include <algorithm>

#include "engine/core/GameRun.h"

namespace engine {

namespace {

// Hooks may change the tree, so they run over a list taken before. Lists nest in one buffer.
std::vector<Ref<Component>> s_collected;

}  // namespace

SceneObject::SceneObject(std::string name, SceneObject* parent) : _name(std::move(name)) {
  if (parent) {
    _parent = parent;
    _scene = parent->_scene;
    _template = parent->_template;
    _active = parent->_active;
    // A child takes scene, template flag and activity from its parent. Without a parent, a run and
    // an active scene, the object stays outside any scene.
    parent->_children.push_back(this);
  } else if (GameRun::Exists() && GameRun::Current().scenes.Active()) {
    _scene = GameRun::Current().scenes.Active();
    _scene->_roots.push_back(this);
    _active = true;
  }
}

SceneObject::~SceneObject() = default;

void SceneObject::Attach(SceneObject* parent, Scene* scene) {
  _parent = parent;
  EnterScene(parent ? parent->_scene : scene);
  if (parent) {
    parent->_children.push_back(this);
  } else if (scene) {
    scene->_roots.push_back(this);
  }
  _moved = false;
  MarkMoved();
}

// Sets only the scene pointers of the subtree; the root lists are up to the caller.
void SceneObject::EnterScene(Scene* scene) {
  _scene = scene;
  for (SceneObject* child : _children) child->EnterScene(scene);
}

std::vector<SceneObject*>& SceneObject::Siblings() {
  static std::vector<SceneObject*> alone;
  if (_parent) return _parent->_children;
  if (_scene) return _scene->_roots;
  // An object with neither parent nor scene gets a shared list of just itself. It is refilled on
  // each such call, so changes to it are lost.
  alone.assign(1, this);
  return alone;
}

void SceneObject::Unlink() {
  std::erase(Siblings(), this);
}

void SceneObject::SetActive(bool active) {
  if (active == _activeSelf) return;
  _activeSelf = active;
  // Below an inactive parent only the wish is recorded, to take effect when the parent is
  // activated.
  if (_template || (_parent && !_parent->_active)) return;
  SetTreeActive(active);
}

void SceneObject::CollectComponents(std::vector<Ref<Component>>& out) const {
  for (Component* c : _components) out.push_back(c);
  for (SceneObject* child : _children) {
    // On activation, a child that is switched off itself was not marked, so its subtree is left
    // out.
    if (child->_active == _active) child->CollectComponents(out);
  }
}

void SceneObject::SetTreeActive(bool active) {
  auto mark = [](auto& self, SceneObject* o, bool value) -> void {
    o->_active = value;
    for (SceneObject* child : o->_children) {
      if (child->_activeSelf) self(self, child, value);
    }
  };
  if (_active == active) return;
  // The whole tree is marked before any hook runs, so that hooks see the final state of all its
  // objects.
  mark(mark, this, active);

  size_t first = s_collected.size();
  CollectComponents(s_collected);
  size_t last = s_collected.size();
  World& world = GameRun::Current().world;
  // Goes by index, since a nested call may reallocate the buffer. If this call holds entries 0 to
  // 4, a nested one appends from 5 and shrinks back to 5 before it returns.
  for (size_t i = first; i < last; ++i) {
    Component* c = s_collected[i];
    if (!c) continue;
    if (active) {
      world.Activate(c);
    } else {
      world.Deactivate(c);
    }
  }
  s_collected.resize(first);
}

SceneObject* SceneObject::Find(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (SceneObject* child : _children) {
    if (child->_name != first) continue;
    if (slash == std::string_view::npos) return child;
    // Names may repeat, so a failed branch is not the end: for "A/B" each child named A is tried
    // until one has a B.
    if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

// An object counts as its own child, which lets SetParent refuse both itself and its descendants
// as the new parent.
bool SceneObject::IsChildOf(const SceneObject* ancestor) const {
  for (const SceneObject* o = this; o; o = o->_parent) {
    if (o == ancestor) return true;
  }
  return false;
}

void SceneObject::SetParent(SceneObject* parent, KeepPlace keep) {
  if (parent == _parent || (parent && parent->IsChildOf(this))) return;
  Vec3 position;
  Quat rotation;
  Vec3 scale;
  // Read before the move, since these values depend on the old parent.
  if (keep == KeepPlace::World) {
    position = Position();
    rotation = Rotation();
    scale = WorldScale();
  }
  Unlink();
  Scene* scene = parent ? parent->_scene : _scene;
  if (!scene) scene = GameRun::Current().scenes.Active();
  _parent = parent;
  if (scene != _scene) EnterScene(scene);
  Siblings().push_back(this);
  _moved = false;
  MarkMoved();
  if (keep == KeepPlace::World) {
    SetPosition(position);
    SetRotation(rotation);
    Vec3 above = parent ? parent->WorldScale() : Vec3{1, 1, 1};
    // A world scale of 2 below a parent scaled by 4 gives 0.5. An axis on which the parent is 0
    // keeps the world value.
    auto divide = [](float a, float b) { return b != 0 ? a / b : a; };
    SetLocalScale({divide(scale.x, above.x), divide(scale.y, above.y), divide(scale.z, above.z)});
  }
  TellReparented(keep);
  // Moved out of a tree that is to be destroyed, it lives on.
  if (IsDoomed() && !_destroyAsked && !(parent && parent->IsDoomed())) {
    auto pardon = [](auto& self, SceneObject* o) -> void {
      o->Pardon();
      for (Component* c : o->_components) c->Pardon();
      for (SceneObject* child : o->_children) {
        // Children whose own destruction was asked for stay doomed, along with what is below them.
        if (!child->_destroyAsked) self(self, child);
      }
    };
    pardon(pardon, this);
  }
  // Comes last, so that hooks find the object in its new place. Moving below an inactive parent
  // deactivates it.
  if (!_template) SetTreeActive(_activeSelf && (!parent || parent->_active));
}

void SceneObject::TellReparented(KeepPlace keep) {
  // The size is read each round, as a hook may add components.
  for (size_t i = 0; i < _components.size(); ++i) _components[i]->OnReparent(keep);
}

int SceneObject::SiblingIndex() const {
  auto& siblings = const_cast<SceneObject*>(this)->Siblings();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  std::erase(siblings, this);
  // Clamped after the removal: among 3 siblings, an index of 9 becomes 2, the last place.
  index = std::clamp(index, 0, static_cast<int>(siblings.size()));
  siblings.insert(siblings.begin() + index, this);
}

SceneObject* SceneObject::Root() {
  SceneObject* o = this;
  while (o->_parent) o = o->_parent;
  return o;
}

void SceneObject::MarkTreeMoved() {
  _moved = true;
  ++_moveCount;
  for (SceneObject* child : _children) child->MarkMoved();
}

void SceneObject::UpdateWorld() const {
  _world = Mat4::TRS(_position, _rotation, _scale);
  // WorldMatrix of the parent already includes everything above it.
  if (_parent) _world = _parent->WorldMatrix() * _world;
  _moved = false;
}

void SceneObject::SetPosition(Vec3 world) {
  SetLocalPosition(_parent ? _parent->WorldMatrix().Inverse().Point(world) : world);
}

Quat SceneObject::Rotation() const {
  return _parent ? _parent->Rotation() * _rotation : _rotation;
}

void SceneObject::SetRotation(Quat world) {
  // Undoes the parent's part of Rotation, which is parent times local.
  SetLocalRotation(_parent ? _parent->Rotation().Inverse() * world : world);
}

Vec3 SceneObject::WorldScale() const {
  return _parent ? _parent->WorldScale() * _scale : _scale;
}

Component* SceneObject::Add(const TypeInfo& type) {
  types::Describe();
  if (!type.isComponent || !type.create) return nullptr;
  auto* c = static_cast<Component*>(type.toTracked(type.create()));
  c->_owner = this;
  c->_type = &type;
  _components.push_back(c);
  // Owner and type are set before the first hook. On a template it is the only one called here,
  // since the component is neither registered nor activated.
  c->OnAttach();
  if (!_template) {
    GameRun::Current().world.Register(c);
    if (_active) GameRun::Current().world.Activate(c);
  }
  return c;
}

SceneObject* FindObject(std::string_view name) {
  auto search = [name](auto& self, SceneObject* o) -> SceneObject* {
    // An inactive object hides its whole subtree from the search.
    if (!o->IsActive()) return nullptr;
    if (o->Name() == name) return o;
    for (SceneObject* child : o->Children()) {
      if (SceneObject* found = self(self, child)) return found;
    }
    return nullptr;
  };
  for (const auto& scene : GameRun::Current().scenes.All()) {
    for (SceneObject* root : scene->Roots()) {
      if (SceneObject* found = search(search, root)) return found;
    }
  }
  return nullptr;
}

}  // namespace engine
