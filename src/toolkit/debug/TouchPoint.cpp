/*
 * Draws one touch as a cross, a pointer and a text, each skipped when it isn't set. SetPoint shows
 * the marker and moves it; Desapair starts a fade of the whole group. The `visible` flag lets both
 * be called every frame, yet act only on a change.
 */
#include "toolkit/debug/TouchPoint.h"

#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"

namespace toolkit {

constexpr float kFadeSpeed = 6;

void TouchPoint::OnStart() {
  if (CanvasG) CanvasG->alpha = 1;
  CanvasG = Get<engine::CanvasGroup>();
}

void TouchPoint::SetPoint(float screenW, float screenH, engine::Vec2 touchPoint,
                          bool OnlyPointers) {
  if (!visible) {
    // A fade still running would go on lowering the alpha of a marker that is shown again.
    StopRoutine(Fade);
    visible = true;
    if (CanvasG) CanvasG->alpha = 1;
  }
  // Measured from the canvas's centre: (100, 50) with halves 480 and 270 gives (-380, -220).
  float x = touchPoint.x - screenW, y = touchPoint.y - screenH;
  if (Line) {
    Line->SetEnabled(!OnlyPointers);
    // One line that passes the crossing again.
    Line->points = {{screenW, y}, {-screenW, y}, {x, y}, {x, screenH}, {x, -screenH}};
  }
  if (Pointer) Pointer->SetLocalPosition({x, y});
  if (!Text) return;
  Text->Owner()->SetActive(!OnlyPointers);
  Text->SetText(engine::FormatNumber(static_cast<double>(x), "0.#") + " X " +
                engine::FormatNumber(static_cast<double>(y), "0.#"));
}

void TouchPoint::SetCrossColor(engine::Color color) {
  if (Line) Line->color = color;
}

void TouchPoint::Desapair() {
  if (!visible) return;
  visible = false;
  Fade = StartRoutine(FadeOut());
}

engine::Routine TouchPoint::FadeOut() {
  for (float t = 0; CanvasG && CanvasG->alpha > 0;) {
    // At 6 per second the fade lasts about a sixth of a second.
    t += engine::Time::Delta() * kFadeSpeed;
    CanvasG->alpha = 1 - engine::Clamp01(t);
    co_await engine::NextFrame();
  }
}

ENGINE_TYPE(TouchPoint) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Line, Pointer, Text, CanvasG);
}

}  // namespace toolkit
