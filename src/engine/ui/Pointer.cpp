/*
 * Turns window events into calls on the components under each finger. Update feeds Process, which
 * casts a ray of hits, stores the front one in the finger's lasting event and passes it to Hover
 * and to Press, Move or Release. That event carries the pressed and dragged objects from one phase
 * to the next, so the phases of a finger must come in order; Process cancels or ignores those that
 * don't. Handlers may destroy objects or feed further input, hence the Refs and copied lists
 * around the calls.
 */
#include "engine/ui/Pointer.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace engine {

namespace {

constexpr double kDoubleTapSeconds = 0.3;
constexpr float kThresholdOfScreen = 0.02f;

struct Finger {
  PointerEvent event;
  bool down = false;
  std::vector<Ref<SceneObject>> hovered;  // from the object hit upwards
};

struct PointerState {
  // Process holds a reference to its finger while handlers run; a map keeps it valid when they add
  // another finger.
  std::map<int, Finger> fingers;
  Ref<SceneObject> selected;
};

PointerState& ThePointer() {
  return State<PointerState>();
}

bool IsOn() {
  return !FindFirst<EventSystem>(true) || EventSystem::Current();
}

}  // namespace

ENGINE_TYPE(EventSystem) {
  type.Base<Component>();
}

EventSystem* EventSystem::Current() {
  for (EventSystem* system : FindAll<EventSystem>()) {
    if (system->IsActiveAndEnabled()) return system;
  }
  return nullptr;
}

void Pointer::LogFailure(const Component& c, const std::exception& e) {
  // Reached through Guard: a handler that throws a std::exception loses its own call, and the
  // remaining handlers still get theirs.
  Log::Error("{} ({}): {}", c.Name(), c.Type().name, e.what());
}

float Pointer::DragThreshold() {
  // Two percent of the shorter side, at least 4 pixels: 1080 gives 21.6, while 150 gives 4 instead
  // of 3.
  return std::max(
      4.0f, static_cast<float>(std::min(Screen::Width(), Screen::Height())) * kThresholdOfScreen);
}

std::vector<PointerHit> Pointer::CastAll(Vec2 position) {
  std::vector<PointerHit> hits;
  GameRun::Current().world.ForEachRunning<PointerCaster>(
      [&](Component*, PointerCaster* caster) { caster->CastPointer(position, hits); });
  // Swapping a and b sorts a field downwards: higher plane, layer, order and depth come first, but
  // the smaller distance does. Equal hits keep the order in which they were cast.
  std::stable_sort(hits.begin(), hits.end(), [](const PointerHit& a, const PointerHit& b) {
    return std::tuple(b.plane, b.sortingLayer, b.sortingOrder, a.distance, b.depth) <
           std::tuple(a.plane, a.sortingLayer, a.sortingOrder, b.distance, a.depth);
  });
  return hits;
}

SceneObject* Pointer::Selected() {
  return ThePointer().selected;
}

void Pointer::Select(SceneObject* object) {
  PointerState& state = ThePointer();
  if (state.selected == object) return;
  auto tell = [](SceneObject* to, void (ISelect::*method)()) {
    if (!to) return;
    std::vector<Ref<Component>> components(to->Components().begin(), to->Components().end());
    for (const Ref<Component>& c : components) {
      ISelect* listener = c ? detail::CastComponent<ISelect>(c) : nullptr;
      if (listener) Guard(*c, [&] { (listener->*method)(); });
    }
  };
  Ref<SceneObject> before = state.selected;
  // Set before anyone is told, so Selected() already gives the new object inside OnDeselect.
  state.selected = object;
  tell(before, &ISelect::OnDeselect);
  tell(state.selected, &ISelect::OnSelect);
}

void Pointer::Update() {
  // Handlers may end the game's run or feed more; they see a copy.
  std::vector<WindowEvent> events = Input::Events();
  if (!IsOn()) {
    // Fingers still down get their release now, since their later events won't be processed while
    // input is off.
    CancelAll();
    return;
  }
  for (const WindowEvent& e : events) {
    using Kind = WindowEvent::Kind;
    switch (e.kind) {
      case Kind::PointerDown:
        Process(e.finger, TouchPhase::Began, e.position);
        break;
      case Kind::PointerMove:
        Process(e.finger, TouchPhase::Moved, e.position);
        break;
      case Kind::PointerUp:
        Process(e.finger, TouchPhase::Ended, e.position);
        break;
      case Kind::PointerCancel:
        Process(e.finger, TouchPhase::Cancelled, e.position);
        break;
      case Kind::Scroll:
        Scroll(e.position, e.scroll);
        break;
      case Kind::KeyDown:
      case Kind::Text:
        if (SceneObject* selected = Selected()) {
          auto* keyboard = selected->IsActive() ? selected->Get<IKeyboard>() : nullptr;
          if (!keyboard) break;
          Guard(*dynamic_cast<Component*>(keyboard),
                [&] { e.kind == Kind::Text ? keyboard->OnText(e.text) : keyboard->OnKey(e.key); });
        }
        break;
      default:
        break;
    }
  }
}

void Pointer::Tap(Vec2 position) {
  Process(0, TouchPhase::Began, position);
  Process(0, TouchPhase::Ended, position);
}

void Pointer::Scroll(Vec2 position, Vec2 steps) {
  if (!IsOn()) return;
  std::vector<PointerHit> hits = CastAll(position);
  if (hits.empty()) return;
  // A fresh event keeps scrolling from disturbing a finger's press or drag.
  PointerEvent event;
  event.position = position;
  event.scroll = steps;
  event.hit = hits[0];
  SendUp<IScroll>(event.hit.object, event);
}

void Pointer::CancelAll() {
  // Collected first because the handlers may change the fingers. One that has been released by its
  // turn is ignored by Process.
  std::vector<std::pair<int, Vec2>> down;
  for (auto& [id, finger] : ThePointer().fingers) {
    if (finger.down) down.emplace_back(id, finger.event.position);
  }
  for (auto [id, position] : down) Process(id, TouchPhase::Cancelled, position);
}

void Pointer::Process(int id, TouchPhase phase, Vec2 position) {
  Finger& finger = ThePointer().fingers[id];
  PointerEvent& event = finger.event;
  if (phase != TouchPhase::Cancelled && !IsOn()) phase = TouchPhase::Cancelled;
  // A second press without a release first ends the old one where it last was.
  if (phase == TouchPhase::Began && finger.down) Process(id, TouchPhase::Cancelled, event.position);
  // Relies on Ended and Cancelled coming after the other phases in the enum.
  if (phase >= TouchPhase::Ended && !finger.down) return;

  event.finger = id;
  // Must be taken before the position is overwritten. A press has no delta, as the finger may have
  // landed far from its last place.
  event.delta = phase == TouchPhase::Began ? Vec2{} : position - event.position;
  event.position = position;
  std::vector<PointerHit> hits = CastAll(position);
  event.hit = hits.empty() ? PointerHit{} : hits[0];

  switch (phase) {
    case TouchPhase::Began:
      finger.down = true;
      Hover(event, event.hit.object);
      Press(event);
      break;
    case TouchPhase::Moved:
      Hover(event, event.hit.object);
      if (finger.down) Move(event);
      break;
    case TouchPhase::Ended:
    case TouchPhase::Cancelled:
      // The last stretch belongs to the drag.
      if (phase == TouchPhase::Ended && event.delta != Vec2{}) Move(event);
      // Cleared before the handlers run, so that a CancelAll from one of them doesn't release this
      // finger twice.
      finger.down = false;
      Release(event, phase == TouchPhase::Cancelled);
      Hover(event, nullptr);
      break;
  }
}

void Pointer::Press(PointerEvent& event) {
  SceneObject* object = event.hit.object;
  Ref<SceneObject> last = event.pressed;
  // Measured from press to press, so a long hold uses up the time for a double tap.
  bool again = Time::UnscaledNow() - event.pressTime < kDoubleTapSeconds;
  event.mayClick = true;
  event.dragging = false;
  event.pressPosition = event.position;
  event.pressHit = event.hit;
  event.rawPressed = object;
  // A press on the selected object, or on a child that leads up to it, keeps the selection; any
  // other press clears it.
  if (Selected() && FindHandler<ISelect>(object) != Selected()) Select(nullptr);

  Ref<SceneObject> hit = object;
  Ref<SceneObject> pressed = SendUp<IPointerDown>(object, event);
  // An object that only handles clicks still has to be remembered, or Release would have nothing
  // to compare with.
  if (!pressed) pressed = FindHandler<IPointerClick>(hit);
  // Quick presses on the same object count 1, 2, 3; a pause or another object starts again at 1.
  event.clickCount = again && pressed && pressed == last ? event.clickCount + 1 : 1;
  event.pressTime = Time::UnscaledNow();
  event.pressed = pressed;
  event.dragged = FindHandler<IDrag>(hit);
  if (event.dragged) Send<IPotentialDrag>(event.dragged, event);
}

void Pointer::Move(PointerEvent& event) {
  if (!event.dragged) return;
  if (!event.dragging) {
    // Measured from the press, so slow movement in small steps adds up to a drag as well.
    if (Distance(event.position, event.pressPosition) < DragThreshold()) return;
    event.dragging = true;
    Send<IBeginDrag>(event.dragged, event);
  }
  // Asked again because the begin-drag handler gets the event itself and may have turned dragging
  // off.
  if (!event.dragging) return;
  // Dragging a list by a button in it ends the button's press without a click. If one object
  // handles both, its press goes on and may still click. On later moves pressed is empty, and Send
  // does nothing with it.
  if (event.pressed != event.dragged) {
    Ref<SceneObject> pressed = event.pressed;
    event.mayClick = false;
    event.pressed = nullptr;
    event.rawPressed = nullptr;
    Send<IPointerUp>(pressed, event);
  }
  Send<IDrag>(event.dragged, event);
}

void Pointer::Release(PointerEvent& event, bool cancelled) {
  Ref<SceneObject> over = event.hit.object;
  Ref<SceneObject> pressed = event.pressed;
  Send<IPointerUp>(pressed, event);
  if (!cancelled) {
    // A click needs the release to lead up to the object that was pressed. A drag ends in a drop
    // only when it made no click.
    if (pressed && event.mayClick && FindHandler<IPointerClick>(over) == pressed) {
      Send<IPointerClick>(pressed, event);
    } else if (event.dragging) {
      SendUp<IDrop>(over, event);
    }
  }
  event.mayClick = false;
  event.rawPressed = nullptr;
  // Sent after a cancel too, so each handler told of a drag's beginning can clean up. The pressed
  // object stays in the event, for the next Press to compare with.
  if (event.dragging) Send<IEndDrag>(event.dragged, event);
  event.dragging = false;
  event.dragged = nullptr;
}

void Pointer::Hover(PointerEvent& event, SceneObject* object) {
  auto& hovered = ThePointer().fingers[event.finger].hovered;
  if ((hovered.empty() ? nullptr : hovered.front().Get()) == object) return;
  // Both chains are held locally because a handler may process this finger again and replace the
  // stored one.
  std::vector<Ref<SceneObject>> before = std::move(hovered);
  hovered.clear();
  for (SceneObject* o = object; o; o = o->Parent()) hovered.push_back(o);
  std::vector<Ref<SceneObject>> now = hovered;
  auto in = [](const std::vector<Ref<SceneObject>>& list, SceneObject* o) {
    return std::any_of(list.begin(), list.end(), [o](const auto& ref) { return ref == o; });
  };
  // Exits go out before enters, and objects in both chains hear nothing: going from one button to
  // its neighbour leaves their common panel hovered.
  for (const Ref<SceneObject>& o : before) {
    if (o && !in(now, o)) Send<IPointerExit>(o, event);
  }
  for (const Ref<SceneObject>& o : now) {
    if (o && !in(before, o)) Send<IPointerEnter>(o, event);
  }
}

}  // namespace engine
