/*
 * Predicts what a tap on the middle of an object would meet. The middle is projected to the
 * screen, by way of the canvas above the object if it has a rect, and then cast like a touch. The
 * first hit that doesn't pass taps on decides the answer; the result holds either a taken tap or
 * the obstacle in words.
 */
#include "engine/ui/Aim.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider2D.h"

namespace engine {

Vec2 Aim::ScreenPoint(const SceneObject* object, Vec3 world) {
  const Canvas* canvas = object->Rect() ? Canvas::Of(object) : nullptr;
  const Camera* camera = canvas ? canvas->Root()->ViewCamera() : Camera::Main();
  // With no camera, world x and y are taken as pixels, as on an overlay canvas.
  return camera ? camera->WorldToScreen(world).XY() : world.XY();
}

static Vec2 MiddleOf(const SceneObject* object) {
  if (RectTransform* rect = object->Rect()) {
    auto corners = rect->WorldCorners();
    return Aim::ScreenPoint(object, (corners[0] + corners[2]) * 0.5f);
  }
  auto* collider = object->Get<Collider2D>();
  Vec2 offset = collider ? collider->Offset() : Vec2{};
  return Aim::ScreenPoint(object, object->WorldMatrix().Point({offset.x, offset.y, 0}));
}

Aim Aim::At(SceneObject* object) {
  Aim aim{.point = MiddleOf(object)};
  Rect screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  if (!screen.Contains(aim.point)) {
    aim.obstacle = object->Name() + " is out of sight";
    return aim;
  }
  for (const PointerHit& hit : Pointer::CastAll(aim.point)) {
    auto* trigger = hit.object->Get<EventTrigger>();
    if (trigger && trigger->passesTaps) continue;
    // Without a handler the hit object itself stands in, so that it can still count as an
    // obstacle.
    SceneObject* taker = Pointer::FindHandler<IPointerClick>(hit.object);
    if (!taker) taker = Pointer::FindHandler<IPointerDown>(hit.object);
    if (!taker) taker = hit.object;
    auto* widget = taker->Get<Selectable>();
    // Kinship counts both ways: a label is reached through the button around it, a panel through a
    // button within it.
    if (!taker->IsChildOf(object) && !object->IsChildOf(taker)) {
      aim.obstacle = object->Name() + " lies under " + hit.object->Name();
    } else if (widget && !widget->IsInteractable()) {
      aim.obstacle = object->Name() + " can't be pressed";
    } else {
      aim.isTaken = true;
    }
    return aim;
  }
  aim.obstacle = object->Name() + " takes no touch";
  return aim;
}

}  // namespace engine
