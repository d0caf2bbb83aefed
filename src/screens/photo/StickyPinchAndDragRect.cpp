/*
 * Moves and resizes a square frame by the touches of each frame: two pinch, one drags, and any
 * other number ends both. Touches are converted into the parent's coordinates before they place
 * the frame, and what a gesture changes is then corrected by Clamp. While isPinching is set,
 * dragging is off; when one finger lifts, lastDragPosition carries the gesture over to the other.
 */
#include "screens/photo/StickyPinchAndDragRect.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"

namespace screens {

using engine::Touch;
using engine::TouchPhase;
using engine::Vec2;

ENGINE_TYPE(StickyPinchAndDragRect) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(rectTransform, minSize, maxSize, mainCamera);
}

namespace {

bool Ended(const Touch& touch) {
  return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

}  // namespace

void StickyPinchAndDragRect::OnStart() {
  if (!mainCamera) mainCamera = engine::Camera::Main();
  parentRect = rectTransform->ParentRect();
  // Replaces the bound value, with the height as the limit for both sides.
  maxSize = {parentRect->Height(), parentRect->Height()};
  Clamp();
}

void StickyPinchAndDragRect::OnEnable() {
  rectTransform->SetAnchoredPosition({});
}

void StickyPinchAndDragRect::OnFrame() {
  const std::vector<Touch>& touches = engine::Input::Touches();
  if (touches.size() == 2) {
    Pinch(touches[0], touches[1]);
  } else if (touches.size() == 1) {
    Drag(touches[0]);
  } else {
    isPinching = false;
    dragFingerId = -1;
  }
}

Vec2 StickyPinchAndDragRect::ToParent(Vec2 screen) const {
  return parentRect->ScreenToLocal(screen, mainCamera).value_or(Vec2());
}

void StickyPinchAndDragRect::BeginDrag(Vec2 screen) {
  lastDragPosition = ToParent(screen);
}

void StickyPinchAndDragRect::Pinch(const Touch& first, const Touch& second) {
  float distance = (first.position - second.position).Length();
  if (first.phase == TouchPhase::Began || second.phase == TouchPhase::Began) {
    initialDistance = distance;
    initialSize = rectTransform->Size();
    isPinching = true;
    dragFingerId = -1;
  } else if (Ended(first) || Ended(second)) {
    // The finger that stays drags on from here.
    BeginDrag((Ended(first) ? second : first).position);
    isPinching = false;
  } else if (isPinching && initialDistance > 0) {
    // Measured against the start of the pinch, not the last frame: fingers 200 apart that are now
    // 300 apart give 1.5, and a side of 200 becomes 300.
    float ratio = distance / initialDistance;
    rectTransform->SetSize({std::clamp(initialSize.x * ratio, minSize.x, maxSize.x),
                            std::clamp(initialSize.y * ratio, minSize.y, maxSize.y)});
    rectTransform->SetAnchoredPosition(ToParent((first.position + second.position) * 0.5f));
  }
  Clamp();
}

void StickyPinchAndDragRect::Drag(const Touch& touch) {
  if (isPinching) return;
  // Minus one means that no finger holds the frame, so the first one seen takes it, even one left
  // over from a pinch. Others are ignored until it lifts.
  if (dragFingerId < 0) dragFingerId = touch.finger;
  if (touch.finger != dragFingerId) return;
  if (touch.phase == TouchPhase::Began) {
    BeginDrag(touch.position);
  } else if (Ended(touch)) {
    dragFingerId = -1;
  } else {
    Vec2 point = ToParent(touch.position);
    // Adds only the finger's movement, so the frame doesn't jump to the touch: from 10 to 14 it
    // shifts by 4.
    rectTransform->SetAnchoredPosition(rectTransform->AnchoredPosition() + point -
                                       lastDragPosition);
    lastDragPosition = point;
  }
  Clamp();
}

void StickyPinchAndDragRect::Clamp() {
  Vec2 room = parentRect->Size();
  // A parent higher than wide has less room than its height allows.
  float side = std::min({rectTransform->Width(), rectTransform->Height(), room.x, room.y});
  rectTransform->SetSize({side, side});
  // How far the middle may move either way: a side of 400 in a parent 1000 wide leaves 300. The
  // side was cut to the parent above, so this is never negative, which std::clamp needs for its
  // bounds to be in order.
  Vec2 reach = (room - rectTransform->Size()) * 0.5f;
  Vec2 place = rectTransform->AnchoredPosition();
  rectTransform->SetAnchoredPosition(
      {std::clamp(place.x, -reach.x, reach.x), std::clamp(place.y, -reach.y, reach.y)});
}

}  // namespace screens
