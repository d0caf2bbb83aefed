#pragma once

#include <type_traits>
#include <vector>

#include "engine/app/Input.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Takes every touch, real, recorded or from a test, from hit-testing to press, drag, click and
// release. The front-most object hit gets them. The order is: press, potential drag, begin drag,
// drags; then release, click, drop, end drag. A drag that another object takes ends the press.
class Pointer {
 public:
  // Feeds this frame's `Input` through. Call it each frame before the game's step.
  static void Update();
  static void Process(int finger, TouchPhase phase, Vec2 position);
  static void Scroll(Vec2 position, Vec2 steps);
  // A press and a release at once, by finger 0.
  static void Tap(Vec2 position);
  // Every touch ends, without clicks.
  static void CancelAll();

  // All that a touch at this point can meet, front first.
  static std::vector<PointerHit> CastAll(Vec2 position);
  // How far, in pixels, a finger moves before it drags: about 1.4 mm on a phone.
  static float DragThreshold();

  static SceneObject* Selected();
  static void Select(SceneObject* object);

  // To the object's own running components that implement H; false when there are none.
  template <class H>
  static bool Send(SceneObject* object, PointerEvent& event) {
    if (!object) return false;
    bool handled = false;
    std::vector<Ref<Component>> handlers;
    for (Component* c : object->Components()) {
      if (detail::CastComponent<H>(c)) handlers.push_back(c);
    }
    for (const Ref<Component>& c : handlers) {
      if (!c || !c->IsActiveAndEnabled()) continue;
      handled = true;
      Guard(*c, [&] { (detail::CastComponent<H>(c)->*H::kMethod)(event); });
    }
    return handled;
  }
  // The object or the nearest one above it that handles H; none when nobody does.
  template <class H>
  static SceneObject* FindHandler(SceneObject* object) {
    for (; object; object = object->Parent()) {
      for (Component* c : object->Components()) {
        if (detail::CastComponent<H>(c) && c->IsActiveAndEnabled()) return object;
      }
    }
    return nullptr;
  }
  // Sends to that object and returns it.
  template <class H>
  static SceneObject* SendUp(SceneObject* object, PointerEvent& event) {
    Ref<SceneObject> handler = FindHandler<H>(object);
    Send<H>(handler, event);
    return handler;
  }

 private:
  template <class F>
  static void Guard(Component& c, F&& call) {
    try {
      call();
    } catch (const std::exception& e) {
      LogFailure(c, e);
    }
  }
  static void LogFailure(const Component& c, const std::exception& e);
  static void Press(PointerEvent& event);
  static void Move(PointerEvent& event);
  static void Release(PointerEvent& event, bool cancelled);
  static void Hover(PointerEvent& event, SceneObject* object);
};

// The interface takes input while one of these runs, or when no scene holds any.
class EventSystem final : public Component {
 public:
  static EventSystem* Current();
};

}  // namespace engine
