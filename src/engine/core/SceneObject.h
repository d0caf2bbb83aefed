#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

class RectTransform;
class Scene;
class SortingGroup;

// What a new parent leaves as it was.
enum class KeepPlace { World, Local };

// A named place in a scene's tree that carries components. Inactive with its parent.
class SceneObject final : public Object {
 public:
  explicit SceneObject(std::string name = "Object", SceneObject* parent = nullptr);
  ~SceneObject() override;

  const std::string& Name() const override { return _name; }
  void SetName(std::string name) { _name = std::move(name); }

  // Own switch; see IsActive for the one that counts.
  bool IsActiveSelf() const { return _activeSelf; }
  bool IsActive() const { return _active; }
  // Hooks run before this returns. Does nothing when the own switch already stands so.
  void SetActive(bool active);

  int Layer() const { return _layer; }
  void SetLayer(int layer) { _layer = layer; }

  // Tree
  SceneObject* Parent() const { return _parent; }
  Scene* InScene() const { return _scene; }
  const std::vector<SceneObject*>& Children() const { return _children; }
  int ChildCount() const { return static_cast<int>(_children.size()); }
  SceneObject* Child(int index) const { return _children[static_cast<size_t>(index)]; }
  // By name or by path ("Panel/Title"), inactive ones included.
  SceneObject* Find(std::string_view path) const;
  void SetParent(SceneObject* parent, KeepPlace keep = KeepPlace::World);
  bool IsChildOf(const SceneObject* ancestor) const;
  // Order among siblings, which is the drawing order of interface objects.
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void MoveFirst() { SetSiblingIndex(0); }
  void MoveLast() { SetSiblingIndex(1 << 30); }
  SceneObject* Root();

  // Place
  Vec3 LocalPosition() const { return _position; }
  Quat LocalRotation() const { return _rotation; }
  Vec3 LocalScale() const { return _scale; }
  void SetLocalPosition(Vec3 position) {
    _position = position;
    MarkMoved();
  }
  void SetLocalRotation(Quat rotation) {
    _rotation = rotation;
    MarkMoved();
  }
  void SetLocalScale(Vec3 scale) {
    _scale = scale;
    MarkMoved();
  }
  Vec3 LocalEulerAngles() const { return _rotation.EulerAngles(); }
  void SetLocalEulerAngles(Vec3 degrees) { SetLocalRotation(Quat::Euler(degrees)); }

  const Mat4& WorldMatrix() const {
    if (_moved) UpdateWorld();
    return _world;
  }
  Vec3 Position() const { return {WorldMatrix().m[12], _world.m[13], _world.m[14]}; }
  void SetPosition(Vec3 world);
  Quat Rotation() const;
  void SetRotation(Quat world);
  // Approximate below a rotated parent with uneven scale.
  Vec3 WorldScale() const;
  // Changes whenever the world matrix may have.
  uint32_t MoveCount() const { return _moveCount; }

  // Components
  template <class T>
  T* Add() {
    return static_cast<T*>(Add(RawTypeOf<T>()));
  }
  Component* Add(const TypeInfo& type);
  const std::vector<Component*>& Components() const { return _components; }
  // `T` may be a base class or an interface. Searches include disabled components.
  template <class T>
  T* Get() const;
  template <class T>
  std::vector<T*> GetAll() const;
  // This object first, then its descendants in hierarchy order.
  template <class T>
  T* GetInChildren(bool includeInactive = false) const;
  template <class T>
  std::vector<T*> GetAllInChildren(bool includeInactive = false) const;
  template <class T>
  T* GetInParents() const;

  // Set while the object carries one; the interface lays it out.
  RectTransform* Rect() const { return _rect; }
  // Set while a running one draws this object's tree as one.
  SortingGroup* Sorting() const { return _sorting; }

 private:
  friend class World;
  friend class Scene;
  friend class Component;
  friend class RectTransform;
  friend class SortingGroup;
  friend class TemplateBuilder;
  friend class SceneManager;
  friend SceneObject* Instantiate(const SceneObject* source, SceneObject* parent, KeepPlace keep);

  // Made outside of any tree; runs nothing until it is attached and activated.
  struct Detached {};
  SceneObject(Detached, std::string name, bool isTemplate)
      : _name(std::move(name)), _template(isTemplate) {}
  void Attach(SceneObject* parent, Scene* scene);
  // Tells the whole tree; the scene's list of roots is the caller's.
  void EnterScene(Scene* scene);
  void TellReparented(KeepPlace keep);

  void MarkMoved() {
    if (!_moved) MarkTreeMoved();
  }
  void MarkTreeMoved();
  void UpdateWorld() const;
  std::vector<SceneObject*>& Siblings();
  void Unlink();
  void SetTreeActive(bool active);
  void CollectComponents(std::vector<Ref<Component>>& out) const;
  template <class T>
  void Collect(std::vector<T*>& out, bool includeInactive) const;

  std::string _name;
  SceneObject* _parent = nullptr;
  Scene* _scene = nullptr;
  std::vector<SceneObject*> _children;
  std::vector<Component*> _components;
  RectTransform* _rect = nullptr;
  SortingGroup* _sorting = nullptr;

  Vec3 _position;
  Quat _rotation;
  Vec3 _scale{1, 1, 1};
  mutable Mat4 _world;
  mutable bool _moved = true;
  uint32_t _moveCount = 0;

  int _layer = 0;
  bool _activeSelf = true;
  bool _active = false;
  bool _template = false;
  bool _destroyAsked = false;
};

namespace detail {

// Where the T part of a component of the given type lies, found out once for each pair of types.
template <class T>
T* CastComponent(Component* component) {
  static std::vector<std::ptrdiff_t> s_offsets;
  constexpr std::ptrdiff_t kUnknown = PTRDIFF_MIN, kNot = PTRDIFF_MIN + 1;
  size_t index = static_cast<size_t>(component->Type().index);
  if (index >= s_offsets.size()) s_offsets.resize(index + 1, kUnknown);
  std::ptrdiff_t& offset = s_offsets[index];
  if (offset == kUnknown) {
    T* found = dynamic_cast<T*>(component);
    offset = found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component) : kNot;
  }
  if (offset == kNot) return nullptr;
  return reinterpret_cast<T*>(reinterpret_cast<char*>(component) + offset);
}

}  // namespace detail

template <class T>
T* SceneObject::Get() const {
  for (Component* c : _components) {
    if (T* found = detail::CastComponent<T>(c)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
  std::vector<T*> all;
  for (Component* c : _components) {
    if (T* found = detail::CastComponent<T>(c)) all.push_back(found);
  }
  return all;
}

template <class T>
T* SceneObject::GetInChildren(bool includeInactive) const {
  if (!includeInactive && !_active && !_template) return nullptr;
  if (T* own = Get<T>()) return own;
  for (SceneObject* child : _children) {
    if (T* found = child->GetInChildren<T>(includeInactive)) return found;
  }
  return nullptr;
}

template <class T>
void SceneObject::Collect(std::vector<T*>& out, bool includeInactive) const {
  if (!includeInactive && !_active && !_template) return;
  for (Component* c : _components) {
    if (T* found = detail::CastComponent<T>(c)) out.push_back(found);
  }
  for (SceneObject* child : _children) child->Collect(out, includeInactive);
}

template <class T>
std::vector<T*> SceneObject::GetAllInChildren(bool includeInactive) const {
  std::vector<T*> all;
  Collect(all, includeInactive);
  return all;
}

template <class T>
T* SceneObject::GetInParents() const {
  for (const SceneObject* o = this; o; o = o->_parent) {
    if (T* found = o->Get<T>()) return found;
  }
  return nullptr;
}

template <class T>
T* Component::Get() const {
  return _owner->Get<T>();
}
template <class T>
T* Component::GetInChildren(bool includeInactive) const {
  return _owner->GetInChildren<T>(includeInactive);
}
template <class T>
T* Component::GetInParents() const {
  return _owner->GetInParents<T>();
}

// A copy of a template or of a live object, under a parent or at the root of the active scene. Its
// name gets the suffix "(Clone)"; when active, its creation and enable hooks have run on return.
SceneObject* Instantiate(const SceneObject* source, SceneObject* parent = nullptr,
                         KeepPlace keep = KeepPlace::Local);
// Copies the component's whole object and gives the same component of the copy.
template <class T>
T* Instantiate(const T* component, SceneObject* parent = nullptr);

}  // namespace engine
