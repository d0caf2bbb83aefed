/*
 * Lifts chosen objects above a blocker that covers the view, and later puts them back as they
 * were. Each lift first stores the old state in `_currentHighlightedObjects`, then changes the
 * object; `RemoveHighlight` replays that list backwards and fades the blocker out. Calls to
 * `AddToHighlight` add up until then, and the type given last decides how dark the cover is.
 * Touches land on the blocker, which hands them to `_taps` along with the lifted object beneath.
 */
#include "toolkit/HighlightSystem.h"

#include <algorithm>
#include <ranges>

#include "engine/motion/Tween.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Pointer.h"
#include "toolkit/Highlightable.h"

namespace toolkit {

using engine::SceneObject;

template <class T>
static T* GetOrAdd(SceneObject* object) {
  T* found = object->Get<T>();
  return found ? found : object->Add<T>();
}

void HighlightSystem::InitializeSingleton() {
  // Without a blocker the canvas group stays unset, so whatever uses the group checks the blocker
  // first.
  if (!_highlightBlocker) return;
  _highlightCanvasGroup = GetOrAdd<engine::CanvasGroup>(_highlightBlocker);
  // Clear to begin with, so that the first fade doesn't start from a full cover.
  _highlightCanvasGroup->alpha = 0;
  auto* touches = GetOrAdd<engine::EventTrigger>(_highlightBlocker);
  touches->down.Add(this, &HighlightSystem::PassTouch);
  touches->up.Add(this, [this](engine::PointerEvent& event) { _taps.Release(event); });
  touches->click.Add(this, [this](engine::PointerEvent& event) { _taps.Click(event); });
  _highlightBlocker->SetActive(false);
}

// The blocker lies in front of the whole world for touches, of what it shows lifted too.
void HighlightSystem::PassTouch(engine::PointerEvent& event) {
  auto isLifted = [this](const engine::PointerHit& hit) {
    return std::ranges::any_of(_currentHighlightedObjects, [&](const SortingSettings& lifted) {
      // An entry holds a group or a canvas, not both. If its object has gone since, neither is
      // left and the entry matches nothing.
      SceneObject* object = lifted.Group    ? lifted.Group->Owner()
                            : lifted.Canvas ? lifted.Canvas->Owner()
                                            : nullptr;
      return object && hit.object && hit.object->IsChildOf(object);
    });
  };
  std::vector<engine::PointerHit> hits = engine::Pointer::CastAll(event.position);
  auto found = std::ranges::find_if(hits, isLifted);
  // A press beside the lifted objects is passed on with an empty hit, so `_taps` hears of it as
  // well.
  _taps.Press(event, found == hits.end() ? engine::PointerHit{} : *found);
}

void HighlightSystem::ShowBlocker(HighlightType type) {
  if (!_highlightBlocker) return;
  // A fade from `RemoveHighlight` may still be running, and its end would switch the blocker off
  // again.
  engine::Tween::KillAll(_highlightCanvasGroup);
  _highlightBlocker->SetActive(true);
  // At alpha 0 the blocker can't be seen, but it is active and so still stands in the way of
  // touches.
  engine::Tween::Fade(_highlightCanvasGroup, type == HighlightType::Dark ? 1 : 0, _fadeDuration);
}

void HighlightSystem::AddToHighlight(SceneObject* object, HighlightType type) {
  // A cover with nothing above it would lock the player out.
  if (!object) return;
  // Here the listed parts alone are lifted; a canvas on the object itself counts only if it is in
  // the list.
  if (const auto* parts = object->Get<Highlightable>()) {
    for (engine::Canvas* canvas : parts->Canvases()) {
      if (canvas) HighlightCanvas(canvas);
    }
    for (engine::SortingGroup* group : parts->Groups()) {
      if (group) HighlightSortingGroup(group, group->IsEnabled());
    }
  } else if (object->Rect()) {
    HighlightCanvas(GetOrAdd<engine::Canvas>(object));
  } else {
    auto* group = object->Get<engine::SortingGroup>();
    // Asked before a group is added. A new one is noted as off, so that putting it back leaves it
    // off.
    bool wasEnabled = group && group->IsEnabled();
    HighlightSortingGroup(group ? group : object->Add<engine::SortingGroup>(), wasEnabled);
  }
  ShowBlocker(type);
}

void HighlightSystem::HighlightCanvas(engine::Canvas* canvas) {
  auto* raycaster = canvas->Get<engine::GraphicRaycaster>();
  // The old values must be stored before the lines below overwrite them. A missing raycaster is
  // noted as off, so one added here is switched off afterwards.
  _currentHighlightedObjects.push_back({.Canvas = canvas,
                                        .Override = canvas->overrideSorting,
                                        .WasEnabled = raycaster && raycaster->IsEnabled(),
                                        .SortingLayer = canvas->sortingLayer.id,
                                        .SortingOrder = canvas->order});
  // Lifted out of the canvas around it, it gets no touches from that one's.
  if (!raycaster) raycaster = canvas->Owner()->Add<engine::GraphicRaycaster>();
  raycaster->SetEnabled(true);
  // Filled in late, because the raycaster may not have existed when the entry was made.
  _currentHighlightedObjects.back().Raycaster = raycaster;
  canvas->overrideSorting = true;
  canvas->sortingLayer.id = engine::SortingLayers::Id(HighlightLayer);
  canvas->order = HighlightOrder;
}

void HighlightSystem::HighlightSortingGroup(engine::SortingGroup* group, bool wasEnabled) {
  _currentHighlightedObjects.push_back({.Group = group,
                                        .WasEnabled = wasEnabled,
                                        .SortingLayer = group->SortingLayer(),
                                        .SortingOrder = group->SortingOrder(),
                                        .PhysicsLayer = group->Owner()->Layer()});
  group->SetEnabled(true);
  group->SetSortingLayer(HighlightLayer);
  group->SetSortingOrder(HighlightOrder);
  // The physics layer changes along with the sorting, for the owner alone and not its children.
  group->Owner()->SetLayer(PhysicsLayer);
}

// What was added for the lift stays, switched off: the next step may lift the same object again.
void HighlightSystem::SortingSettings::RemoveHighlight() const {
  if (Canvas) {
    // `SortingLayer` and `PhysicsLayer` in this method are the values stored in the entry, not the
    // settings of the system.
    Canvas->sortingLayer.id = SortingLayer;
    Canvas->order = SortingOrder;
    Canvas->overrideSorting = Override;
    if (Raycaster) Raycaster->SetEnabled(WasEnabled);
  }
  if (Group) {
    Group->Owner()->SetLayer(PhysicsLayer);
    Group->SetSortingLayer(SortingLayer);
    Group->SetSortingOrder(SortingOrder);
    Group->SetEnabled(WasEnabled);
  }
}

void HighlightSystem::RemoveHighlight() {
  // Backwards, for what was lifted twice.
  for (const SortingSettings& lifted : _currentHighlightedObjects | std::views::reverse) {
    // Say an order of 0 is lifted to 1 twice. The first entry holds 0 and the second 1, so going
    // backwards sets 1 and then 0; forwards it would end at 1.
    lifted.RemoveHighlight();
  }
  // Done before the blocker is looked at, so the objects are put back even without one.
  _currentHighlightedObjects.clear();
  if (!_highlightBlocker) return;
  engine::Tween::KillAll(_highlightCanvasGroup);
  // The blocker stays active until the fade is over and takes touches meanwhile, but with the list
  // empty none of them reaches an object.
  engine::Tween::Fade(_highlightCanvasGroup, 0, _fadeDuration).OnComplete(this, [this] {
    _highlightBlocker->SetActive(false);
  });
}

ENGINE_TYPE(Highlightable) {
  type.Base<engine::Component>();
  type.Field("_highlightableCanvases", &Highlightable::_highlightableCanvases);
  type.Field("_highlightableGroups", &Highlightable::_highlightableGroups);
}

ENGINE_ENUM(HighlightSystem::HighlightType, Dark, Transparent);

ENGINE_TYPE(HighlightSystem) {
  HighlightSystem::Describe(type);
  type.Field("HighlightLayer", &HighlightSystem::HighlightLayer);
  type.Field("HighlightOrder", &HighlightSystem::HighlightOrder);
  type.Field("PhysicsLayer", &HighlightSystem::PhysicsLayer);
  type.Field("_fadeDuration", &HighlightSystem::_fadeDuration);
  type.Field("_highlightBlocker", &HighlightSystem::_highlightBlocker);
  type.Method("RemoveHighlight", &HighlightSystem::RemoveHighlight);
}

}  // namespace toolkit
