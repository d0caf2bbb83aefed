/*
 * Copies authored field values and whole object trees. `Instantiate` first builds all objects and
 * components of the tree and records each original with its twin, then fills the components
 * through `CopyFields`, and only then attaches and activates the root. The shared map makes
 * references within the tree lead to the copies, while references to anything outside it keep
 * their target.
 */
#include "engine/core/Copying.h"

#include <cstring>

#include "engine/core/BoundEvent.h"
#include "engine/core/GameRun.h"

namespace engine {

namespace {

void CopyValue(const ValueType& type, const void* from, void* to, const Copies& copies) {
  auto copied = [&](Tracked* original) -> Tracked* {
    auto it = copies.find(original);
    return it == copies.end() ? original : it->second;
  };
  switch (type.kind) {
    case ValueKind::Bool:
    case ValueKind::Integer:
    case ValueKind::Float:
    case ValueKind::Enum:
      std::memcpy(to, from, type.size);
      break;
    case ValueKind::Text:
      *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
      break;
    case ValueKind::Record:
      CopyFields(type.record(), from, to, copies);
      break;
    case ValueKind::List:
    case ValueKind::Optional: {
      size_t count = type.count(from);
      // Emptied first, so that the elements are made anew: `CopyFields` skips what is not
      // authored, and an old element would keep its own values there.
      type.resize(to, 0);
      type.resize(to, count);
      for (size_t i = 0; i < count; ++i) {
        CopyValue(*type.element(), type.at(const_cast<void*>(from), i), type.at(to, i), copies);
      }
      break;
    }
    case ValueKind::Reference:
      type.setReference(to, copied(type.getReference(from)));
      break;
    case ValueKind::Owned:
      if (const void* owned = type.getOwned(from)) {
        const TypeInfo* made = types::Find(*type.ownedType(from));
        // Makes a new object of the original's actual type, so that the two sides never share one;
        // its fields follow in the next line.
        type.setOwned(to, made);
        CopyFields(*made, owned, type.getOwned(to), copies);
      } else {
        type.setOwned(to, nullptr);
      }
      break;
    case ValueKind::BoundEvent: {
      auto& calls = static_cast<BoundEventBase*>(to)->Calls();
      calls = static_cast<const BoundEventBase*>(from)->Calls();
      for (BoundCall& call : calls) {
        call.target = dynamic_cast<Object*>(copied(call.target.Get()));
        if (auto* argument = std::get_if<Ref<Object>>(&call.argument)) {
          *argument = dynamic_cast<Object*>(copied(argument->Get()));
        }
      }
      break;
    }
  }
}

}  // namespace

void CopyFields(const TypeInfo& type, const void* from, void* to, const Copies& copies) {
  for (const FieldInfo& field : type.fields) {
    // A field with a getter is computed, so there is no stored value at an offset to copy.
    if (field.role != FieldRole::Authored || field.get) continue;
    CopyValue(*field.type, static_cast<const char*>(from) + field.offset,
              static_cast<char*>(to) + field.offset, copies);
  }
  if (type.loaded && !type.isComponent && !type.isAsset) type.loaded(to);
}

SceneObject* Instantiate(const SceneObject* source, SceneObject* parent, KeepPlace keep) {
  Copies copies;
  std::vector<std::pair<const Component*, Component*>> components;
  auto copy = [&](auto& self, const SceneObject* from, SceneObject* into) -> SceneObject* {
    auto* made = new SceneObject(SceneObject::Detached{}, from->_name, false);
    if (into) made->Attach(into, nullptr);
    made->_activeSelf = from->_activeSelf;
    made->_layer = from->_layer;
    made->_position = from->_position;
    made->_rotation = from->_rotation;
    made->_scale = from->_scale;
    copies[from] = made;
    for (const Component* c : from->_components) {
      Component* twin = made->Add(c->Type());
      twin->SetEnabled(c->IsEnabled());
      copies[c] = twin;
      components.emplace_back(c, twin);
    }
    for (const SceneObject* child : from->_children) self(self, child, made);
    return made;
  };
  SceneObject* root = copy(copy, source, nullptr);
  root->_name += "(Clone)";
  // Waits until the whole tree has twins. A component may refer to one further down, which would
  // not be in the map yet and would be taken for an outside object.
  for (auto [from, to] : components) {
    // Casting to void* gives the start of the complete object, from which the field offsets count;
    // a `Component*` may point into its middle.
    CopyFields(from->Type(), dynamic_cast<const void*>(from), dynamic_cast<void*>(to), copies);
  }
  if (keep == KeepPlace::World && parent) {
    root->SetPosition(root->_position);
    // Read before `Attach` and set again after it, so the new parent does not move the copy.
    Vec3 position = root->_position;
    root->Attach(parent, nullptr);
    root->SetPosition(position);
  } else {
    root->Attach(parent, parent ? nullptr : GameRun::Current().scenes.Active());
  }
  root->TellReparented(keep);
  // Comes last, so that components wake with their fields filled and their parent set. Under an
  // inactive parent the copy stays asleep.
  if (root->_activeSelf && (!parent || parent->_active)) root->SetTreeActive(true);
  return root;
}

}  // namespace engine
