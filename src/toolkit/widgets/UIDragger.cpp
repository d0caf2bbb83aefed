/*
 * Moves a strip sideways with the finger and slides it to a page on release. While IsDraging is
 * set, OnDrag places the strip; otherwise OnFrame places it between EndDragObjectPosition and
 * EndTargetVector by the time since StartTime. SlideTo sets both ends but not the time, which its
 * callers set after it.
 */
#include "toolkit/widgets/UIDragger.h"

#include <cmath>

#include "engine/core/GameRun.h"

namespace toolkit {

using engine::Time;

constexpr double kSlideSeconds = 0.25;
// How much further than it was dragged the strip is taken to be.
constexpr float kBias = 400;

void UIDragger::OnCreate() {
  // Both ends are the present place, so OnFrame, which also runs before the first drag, holds the
  // strip still.
  if (DragTarget) EndDragObjectPosition = EndTargetVector = DragTarget->LocalPosition();
}

void UIDragger::OnFrame() {
  if (IsDraging || !DragTarget) return;
  auto t = static_cast<float>((Time::Now() - StartTime) / kSlideSeconds);
  if (t > 0) DragTarget->SetLocalPosition(Lerp(EndDragObjectPosition, EndTargetVector, t));
}

void UIDragger::OnBeginDrag(engine::PointerEvent& event) {
  if (!DragTarget) return;
  StartDragPositon = event.position;
  StartDragObjectPosition = DragTarget->LocalPosition();
  IsDraging = true;
}

void UIDragger::OnDrag(engine::PointerEvent& event) {
  if (!IsDraging || !DragTarget) return;
  MoveTo(StartDragObjectPosition.x - (StartDragPositon.x - event.position.x) * DragResistance);
}

void UIDragger::OnEndDrag(engine::PointerEvent& event) {
  if (!IsDraging || !DragTarget) return;
  IsDraging = false;
  float x = DragTarget->LocalPosition().x;
  // With pages of 1000, a strip dragged from 0 to 150 and released at rest aims at 550 and goes on
  // to 1000; dragged to 50 it aims at 450 and returns to 0.
  SlideTo(x + (x > StartDragObjectPosition.x ? kBias : -kBias) + event.delta.x);
  if (!Looped) EndTargetVector.x = std::fmin(std::fmax(EndTargetVector.x, MinX), MaxX);
  StartTime = Time::Now();
}

void UIDragger::FakeSwipe(float delta) {
  if (!DragTarget) return;
  float x = DragTarget->LocalPosition().x + delta * DragResistance;
  SlideTo(x + (delta > 0 ? kBias : -kBias) + delta);
  MoveTo(x);
  // Under way already, so that it doesn't jerk.
  StartTime = Time::Now() - 0.1;
}

// To the page nearest to `x`.
void UIDragger::SlideTo(float x) {
  EndDragObjectPosition = EndTargetVector = DragTarget->LocalPosition();
  EndTargetVector.x = std::nearbyint(x / DeltaLimit) * DeltaLimit;
}

void UIDragger::MoveTo(float x) {
  engine::Vec3 place = DragTarget->LocalPosition();
  DragTarget->SetLocalPosition({x, place.y, place.z});
}

void UIDragger::ResetContent() {
  if (!DragTarget) return;
  MoveTo(0);
  // Without this the next OnFrame would pull the strip back to its old page.
  EndDragObjectPosition = EndTargetVector = DragTarget->LocalPosition();
}

ENGINE_TYPE(UIDragger) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(DragTarget, MinX, MaxX, DeltaLimit, DragResistance, Looped);
  ENGINE_METHODS(FakeSwipeLeft, FakeSwipeRight, ResetContent);
}

}  // namespace toolkit
