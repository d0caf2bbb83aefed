#pragma once

#include "engine/core/SceneObject.h"
#include "engine/platform/Window.h"
#include "engine/world/Camera.h"

namespace engine {

// What a touch meets at one point.
struct PointerHit {
  Ref<SceneObject> object;
  Vec3 worldPosition;
  Ref<Camera> camera;  // seen through it; none in an overlay canvas

  // For sorting, front first: the plane, then layer and order, then distance, then depth.
  enum Plane { World, CameraCanvas, Overlay } plane = World;
  int sortingLayer = 0, sortingOrder = 0;
  float distance = 0;
  int depth = 0;  // higher is drawn later
};

// One finger's way from press to release. Handlers may change all of it; what they write steers
// what follows.
struct PointerEvent {
  int finger = 0;  // 0 the first finger or the mouse; -1 stands for the mouse's left button
  Vec2 position;   // pixels from the lower left
  Vec2 delta;      // since the event before
  Vec2 pressPosition;
  Vec2 scroll;  // wheel steps

  PointerHit hit;               // under the finger now
  PointerHit pressHit;          // under it when it went down
  Ref<SceneObject> pressed;     // took the press, or would take the click
  Ref<SceneObject> rawPressed;  // the object hit by the press
  Ref<SceneObject> dragged;     // takes the drag, once it begins
  bool dragging = false;
  bool mayClick = false;
  int clickCount = 0;  // 2 in a double tap
  double pressTime = 0;

  Camera* PressCamera() const { return pressHit.camera; }
};

// Implement these on components. An event goes to the nearest object up the tree that handles it.
#define ENGINE_POINTER_HANDLER(Interface, Method)       \
  class Interface {                                     \
   public:                                              \
    virtual ~Interface() = default;                     \
    virtual void Method(PointerEvent& event) = 0;       \
    static constexpr auto kMethod = &Interface::Method; \
  }

ENGINE_POINTER_HANDLER(IPointerDown, OnPointerDown);
ENGINE_POINTER_HANDLER(IPointerUp, OnPointerUp);        // only after its own press
ENGINE_POINTER_HANDLER(IPointerClick, OnPointerClick);  // pressed and released on the same object
ENGINE_POINTER_HANDLER(IPointerEnter, OnPointerEnter);
ENGINE_POINTER_HANDLER(IPointerExit, OnPointerExit);
ENGINE_POINTER_HANDLER(IPotentialDrag, OnPotentialDrag);  // pressed; needs IDrag too
ENGINE_POINTER_HANDLER(IBeginDrag, OnBeginDrag);
ENGINE_POINTER_HANDLER(IDrag, OnDrag);
ENGINE_POINTER_HANDLER(IEndDrag, OnEndDrag);
ENGINE_POINTER_HANDLER(IDrop, OnDrop);  // a drag of another object ended here
ENGINE_POINTER_HANDLER(IScroll, OnScroll);
#undef ENGINE_POINTER_HANDLER

// For the selected object: the one that the keyboard goes to.
class ISelect {
 public:
  virtual ~ISelect() = default;
  virtual void OnSelect() = 0;
  virtual void OnDeselect() = 0;
};

class IKeyboard {
 public:
  virtual ~IKeyboard() = default;
  virtual void OnKey(Key key) = 0;
  virtual void OnText(const std::string& utf8) = 0;
};

// Finds what a touch meets; implement it on components, e.g. beside a camera for colliders.
class PointerCaster {
 public:
  virtual ~PointerCaster() = default;
  virtual void CastPointer(Vec2 screen, std::vector<PointerHit>& hits) = 0;
};

}  // namespace engine
