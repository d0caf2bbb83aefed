/*
 * Lays a blocker over the view, raises chosen objects above it and records how each stood, so that
 * RemoveHighlight can put them back. AddToHighlight records an object and then shows the cover; a
 * touch on the blocker is passed on to the first lifted object under it. OnFrame checks at
 * intervals whether the player can go on and moves the cover aside or back: _wanted says that a
 * cover is due, _isAside that it has stepped away.
 */
#include "toolkit/screens/HighlightSystem.h"

#include <algorithm>
#include <ranges>

#include "engine/core/GameRun.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Aim.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Selectable.h"
#include "engine/world/Collider2D.h"

namespace toolkit {

using engine::SceneObject;

namespace {

constexpr double kCheckSeconds = 0.2;
// So long the thing to touch may be on its way, or the game busy when there is none.
constexpr double kPatience = 1.2, kLongestHold = 8;

}  // namespace

template <class T>
static T* GetOrAdd(SceneObject* object) {
  T* found = object->Get<T>();
  return found ? found : object->Add<T>();
}

void HighlightSystem::InitializeSingleton() {
  if (!_highlightBlocker) return;
  _highlightCanvasGroup = GetOrAdd<engine::CanvasGroup>(_highlightBlocker);
  _highlightCanvasGroup->alpha = 0;
  auto* touches = GetOrAdd<engine::EventTrigger>(_highlightBlocker);
  touches->passesTaps = true;
  touches->down.Add(this, &HighlightSystem::PassTouch);
  touches->up.Add(this, [this](engine::PointerEvent& event) { _taps.Release(event); });
  touches->click.Add(this, [this](engine::PointerEvent& event) { _taps.Click(event); });
  _highlightBlocker->SetActive(false);
}

// The blocker lies in front of the whole world for touches, of what it shows lifted too.
void HighlightSystem::PassTouch(engine::PointerEvent& event) {
  std::vector<engine::PointerHit> hits = engine::Pointer::CastAll(event.position);
  auto found = std::ranges::find_if(
      hits, [this](const engine::PointerHit& hit) { return IsLifted(hit.object); });
  _taps.Press(event, found == hits.end() ? engine::PointerHit{} : *found);
}

void HighlightSystem::ShowBlocker(HighlightType type) {
  // Without a blocker _wanted stays unset, so the checks in OnFrame don't run; objects are lifted
  // all the same.
  if (!_highlightBlocker) return;
  _wanted = type;
  // The wait starts anew, so an object lifted later gets its full time to become touchable.
  _lockedSince = engine::Time::Now();
  Cover(type);
}

void HighlightSystem::Cover(HighlightType type) {
  _isAside = false;
  // A fade out still under way could otherwise switch the blocker off after it is shown again.
  engine::Tween::KillAll(_highlightCanvasGroup);
  _highlightBlocker->SetActive(true);
  // A Transparent cover fades to 0 as well, but its object stays active and so keeps touches away.
  engine::Tween::Fade(_highlightCanvasGroup, type == HighlightType::Dark ? 1 : 0, _fadeDuration);
}

void HighlightSystem::AddToHighlight(SceneObject* object, HighlightType type) {
  // A cover with nothing above it would lock the player out.
  if (!object) return;
  if (auto* composite = object->Get<Highlightable>()) {
    composite->Highlight(HighlightLayer, HighlightOrder, PhysicsLayer);
    _currentHighlightedObjects.push_back({.composite = composite});
  } else if (object->Rect()) {
    Lift(SortingSettings::Of(GetOrAdd<engine::Canvas>(object)));
  } else {
    // Asked before GetOrAdd, since afterwards there is a group in any case.
    bool hadGroup = object->Get<engine::SortingGroup>();
    SortingSettings settings = SortingSettings::Of(GetOrAdd<engine::SortingGroup>(object));
    // A group added just now counts as disabled before the lift, so RemoveHighlight switches it
    // off again.
    settings.WasEnabled &= hadGroup;
    Lift(settings);
  }
  ShowBlocker(type);
}

void HighlightSystem::Lift(SortingSettings settings) {
  settings.Highlight(HighlightLayer, HighlightOrder, PhysicsLayer);
  // Lifted twice, a single object has two records: the second holds the lifted layer and order,
  // the first the original ones, which must be written back last.
  _currentHighlightedObjects.push_back({.single = settings});
}

void HighlightSystem::Lifted::RemoveHighlight() const {
  if (composite) composite->RemoveHighlight();
  // For a composite the single settings are empty, and this does nothing.
  single.RemoveHighlight();
}

bool HighlightSystem::Lifted::Holds(const engine::SceneObject* object) const {
  auto isIn = [object](const SortingSettings& part) {
    return object && part.Object() && object->IsChildOf(part.Object());
  };
  return isIn(single) || (composite && std::ranges::any_of(composite->Parts(), isIn));
}

void HighlightSystem::RemoveHighlight() {
  // Backwards, for what was lifted twice.
  for (const Lifted& lifted : _currentHighlightedObjects | std::views::reverse) {
    lifted.RemoveHighlight();
  }
  _currentHighlightedObjects.clear();
  _wanted.reset();
  if (_highlightBlocker) Uncover();
}

void HighlightSystem::Uncover() {
  engine::Tween::KillAll(_highlightCanvasGroup);
  // The blocker stays active until the fade has ended, or the fade couldn't be seen.
  engine::Tween::Fade(_highlightCanvasGroup, 0, _fadeDuration).OnComplete(this, [this] {
    _highlightBlocker->SetActive(false);
  });
}

// --- The way out --------------------------------------------------------------------------------

bool HighlightSystem::IsLifted(const SceneObject* object) const {
  return std::ranges::any_of(_currentHighlightedObjects,
                             [&](const Lifted& lifted) { return lifted.Holds(object); });
}

static bool HasPartToTouch(SceneObject* object) {
  if (!object || !object->IsActive()) return false;
  auto isTaken = [](const engine::Component* part) {
    return engine::Aim::At(part->Owner()).isTaken;
  };
  return engine::Aim::At(object).isTaken ||
         std::ranges::any_of(object->GetAllInChildren<engine::Selectable>(), isTaken) ||
         std::ranges::any_of(object->GetAllInChildren<engine::Collider2D>(), isTaken);
}

bool HighlightSystem::Lifted::CanBeTouched() const {
  return HasPartToTouch(single.Object()) ||
         (composite && std::ranges::any_of(composite->Parts(), [](const SortingSettings& part) {
            return HasPartToTouch(part.Object());
          }));
}

bool HighlightSystem::CanGoOn() const {
  if (std::ranges::any_of(_currentHighlightedObjects, &Lifted::CanBeTouched)) return true;
  // With the cover gone, the cast below no longer meets the blocker and would take that for a way
  // on, so the cover would keep coming and going.
  if (_isAside) return false;
  // Whatever lies over the cover, such as somebody who speaks, has a way on of its own.
  engine::Vec2 middle{static_cast<float>(engine::Screen::Width()) * 0.5f,
                      static_cast<float>(engine::Screen::Height()) * 0.5f};
  std::vector<engine::PointerHit> hits = engine::Pointer::CastAll(middle);
  // No hit at all counts as a way on too. A lifted object in front doesn't, as the test above has
  // found that it can't be touched.
  return hits.empty() ||
         (hits.front().object != _highlightBlocker && !IsLifted(hits.front().object));
}

void HighlightSystem::OnFrame() {
  double now = engine::Time::Now();
  if (!_wanted || now < _nextCheck) return;
  _nextCheck = now + kCheckSeconds;
  if (CanGoOn()) {
    // The wait counts from the last good check: with something lifted the cover steps aside at the
    // first check more than 1.2 s later, with nothing lifted more than 8 s later.
    _lockedSince = now;
    if (_isAside) Cover(*_wanted);
  } else if (!_isAside &&
             now - _lockedSince > (_currentHighlightedObjects.empty() ? kLongestHold : kPatience)) {
    // _wanted stays set, so the checks go on and can bring the cover back; only RemoveHighlight
    // ends them.
    _isAside = true;
    Uncover();
  }
}

ENGINE_ENUM(HighlightSystem::HighlightType, Dark, Transparent);

ENGINE_TYPE(HighlightSystem) {
  HighlightSystem::Describe(type);
  ENGINE_FIELDS(HighlightLayer, HighlightOrder, PhysicsLayer, _fadeDuration, _highlightBlocker);
  ENGINE_METHODS(RemoveHighlight);
}

}  // namespace toolkit
