/*
 * Sorts all that a camera shows and draws it, with sorting groups nested and sprite masks applied.
 * Gather must run before Draw: it fills one flat list of entries, each in the scope of its nearest
 * group, where scope 0 is the world outside groups. A group is itself an entry in its parent's
 * scope, so DrawScope recurses there and its members stay together. PlaceOf builds the same keys
 * for a single object, without the list.
 */
#include "engine/world/DrawOrder.h"

#include <algorithm>
#include <bit>

#include "engine/core/GameRun.h"
#include "engine/graphics/DrawList.h"
#include "engine/world/Camera.h"
#include "engine/world/SortingGroup.h"
#include "engine/world/SpriteMask.h"

namespace engine {

// Packs layer, order, distance and id so that comparing unsigned numbers gives the drawing order.
// Flipping the sign bit puts a layer of -1 just below 0. The distance is negated to draw far
// things first, and adding 0 turns -0 into 0, so equal distances leave the choice to the id.
DrawOrder::Key DrawOrder::MakeKey(int layer, int order, float distance, uint64_t id) {
  constexpr uint32_t kSign = Key::kSign;
  // Floats compare like integers once their signs are dealt with.
  uint32_t bits = std::bit_cast<uint32_t>(-distance + 0.0f);
  // Negative floats grow in bits as they fall in value, so they are inverted whole: distance 2
  // ends up below distance 1 and is drawn earlier.
  bits = bits & kSign ? ~bits : bits | kSign;
  return {uint64_t(uint32_t(layer) ^ kSign) << 32 | (uint32_t(order) ^ kSign),
          uint64_t(bits) << 32 | uint32_t(id)};
}

float DrawOrder::Key::Distance() const {
  uint32_t bits = static_cast<uint32_t>(nearness >> 32);
  return -std::bit_cast<float>(bits & kSign ? bits & ~kSign : ~bits);
}

SortingGroup* DrawOrder::GroupOf(const SceneObject* object) {
  for (; object; object = object->Parent()) {
    if (object->Sorting()) return object->Sorting();
  }
  return nullptr;
}

uint32_t DrawOrder::AddScope(uint32_t parent) {
  // Scopes outlive a Gather, so their mask lists keep their memory.
  if (_scopeCount == _scopes.size()) _scopes.emplace_back();
  Scope& scope = _scopes[_scopeCount];
  scope.parent = parent;
  scope.first = scope.end = 0;
  scope.masks.clear();
  return _scopeCount++;
}

uint32_t DrawOrder::ScopeOf(SortingGroup* group, const Camera& camera) {
  if (!group) return 0;
  // The number kept in the group may stem from an earlier Gather or another DrawOrder, so it
  // counts only if _groups holds this very group there.
  if (group->_scope < _groups.size() && _groups[group->_scope] == group) return group->_scope;
  uint32_t parent = ScopeOf(GroupOf(group->Owner()->Parent()), camera);
  group->_scope = AddScope(parent);
  // _groups and _scopes must grow in step, as both are indexed by scope. The parent was added
  // above for that reason, before this group took its number.
  _groups.push_back(group);
  float distance = camera.DistanceTo(group->Owner()->Position());
  _entries.push_back({parent, group->_scope,
                      MakeKey(group->SortingLayer(), group->SortingOrder(), distance, group->Id()),
                      nullptr});
  return group->_scope;
}

void DrawOrder::Gather(const Camera& camera) {
  _entries.clear();
  _scopeCount = 0;
  AddScope(0);
  // Takes the place of scope 0, so a group's scope is never 0 and an entry with group 0 is a
  // drawable.
  _groups.assign(1, nullptr);

  const World& world = GameRun::Current().world;
  LayerMask layers = camera.CullingMask();
  world.ForEachRunning<Drawable>([&](Component* component, Drawable* drawable) {
    if (!layers.Has(drawable->CullingLayer()) || !drawable->MayBeSeenBy(camera)) return;
    uint32_t scope = ScopeOf(GroupOf(component->Owner()), camera);
    _entries.push_back({scope, 0,
                        MakeKey(drawable->SortingLayer(), drawable->SortingOrder(),
                                camera.DistanceTo(drawable->SortPoint()), component->Id()),
                        drawable});
  });
  world.ForEachRunning<SpriteMask>([&](Component* component, SpriteMask* mask) {
    if (!layers.Has(component->Owner()->Layer())) return;
    _scopes[ScopeOf(GroupOf(component->Owner()), camera)].masks.push_back(mask);
  });

  std::sort(_entries.begin(), _entries.end(), [](const Entry& a, const Entry& b) {
    return a.scope != b.scope ? a.scope < b.scope : a.key < b.key;
  });
  for (uint32_t i = 0; i < _entries.size(); ++i) {
    Scope& scope = _scopes[_entries[i].scope];
    // Sorting made each scope one unbroken run. `end` is at least 1 once an entry was seen, so 0
    // marks the first; a scope with masks alone stays empty.
    if (scope.end == 0) scope.first = i;
    scope.end = i + 1;
  }
}

void DrawOrder::Draw(DrawList& list, const Camera& camera) {
  _openMasks = 0;
  DrawScope(0, list, camera);
  if (_openMasks) list.PopMask();
}

void DrawOrder::DrawScope(uint32_t scope, DrawList& list, const Camera& camera) {
  for (uint32_t i = _scopes[scope].first; i < _scopes[scope].end; ++i) {
    const Entry& entry = _entries[i];
    if (entry.group) {
      DrawScope(entry.group, list, camera);
    } else if (ApplyMasks(scope, entry.drawable->Masking(), list)) {
      entry.drawable->Draw(list, camera);
    }
  }
}

// Uses the masks of the nearest scope outwards that has some, and returns whether to draw at all.
// With no masks up to scope 0, what shows only inside a mask is skipped and the rest is drawn.
bool DrawOrder::ApplyMasks(uint32_t scope, MaskInteraction interaction, DrawList& list) {
  while (scope && _scopes[scope].masks.empty()) scope = _scopes[scope].parent;
  bool masked = interaction != MaskInteraction::None && !_scopes[scope].masks.empty();
  // _openMasks is the scope plus 1, so that 0 can mean none. Masks stay open for neighbours that
  // use the same scope, which spares drawing their shapes again.
  if (_openMasks && (!masked || _openMasks != scope + 1)) {
    list.PopMask();
    _openMasks = 0;
  }
  if (!masked) return interaction != MaskInteraction::VisibleInsideMask;
  if (!_openMasks) {
    const auto& masks = _scopes[scope].masks;
    list.BeginMask(masks.front()->AlphaCutoff());
    for (const SpriteMask* mask : masks) mask->DrawShape(list);
    list.EndMask();
    _openMasks = scope + 1;
  }
  list.SetMaskTest(interaction == MaskInteraction::VisibleInsideMask ? MaskTest::Inside
                                                                     : MaskTest::Outside);
  return true;
}

// Gives the keys from the outermost group down to the object, to be compared level by level. The
// first drawable found at or below the object stands for it; without one, layer and order count as
// 0.
std::vector<DrawOrder::Key> DrawOrder::PlaceOf(const SceneObject* object, const Camera& camera) {
  std::vector<Key> place;
  const SceneObject* at = object;
  if (auto* drawable = object->GetInChildren<Drawable>()) {
    auto* component = dynamic_cast<Component*>(drawable);
    at = component->Owner();
    place.push_back(MakeKey(drawable->SortingLayer(), drawable->SortingOrder(),
                            camera.DistanceTo(drawable->SortPoint()), component->Id()));
  } else {
    place.push_back(MakeKey(0, 0, camera.DistanceTo(object->Position()), object->Id()));
  }
  for (SortingGroup* group = GroupOf(at); group; group = GroupOf(group->Owner()->Parent())) {
    place.push_back(MakeKey(group->SortingLayer(), group->SortingOrder(),
                            camera.DistanceTo(group->Owner()->Position()), group->Id()));
  }
  std::reverse(place.begin(), place.end());
  return place;
}

}  // namespace engine
