/*
 * Measures the frame rate and writes it with the screen's figures into a label. The component
 * registers itself when it starts and then hides, so the static calls find it only after that.
 * `Toggle` goes through `SetActive`, which switches the object and remembers the pointer style.
 */
#include "toolkit/debug/PointerInput.h"

#include "engine/app/Input.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Rounding.h"
#include "engine/platform/TextForm.h"

namespace toolkit {

namespace {
struct Shown {
  engine::Ref<PointerInput> overlay;
};
}  // namespace

PointerInput* PointerInput::Instance() {
  return engine::State<Shown>().overlay;
}

void PointerInput::SetActive(bool Status, bool OnlyPointers) {
  PointerInput* overlay = Instance();
  if (!overlay) {
    engine::Log::Warning("The scene has no debug overlay");
    return;
  }
  engine::Log::Info("{} {}", overlay->Name(), Status ? "on" : "off");
  if (overlay->txtFps) overlay->txtFps->Owner()->SetActive(true);
  overlay->Owner()->SetActive(Status);
  overlay->OnlyPointers = OnlyPointers;
}

void PointerInput::Toggle(bool withCross) {
  PointerInput* overlay = Instance();
  // With no overlay this asks for on, and `SetActive` then only logs its warning.
  SetActive(!overlay || !overlay->Owner()->IsActive(), !withCross);
}

void PointerInput::OnStart() {
  engine::State<Shown>().overlay = this;
  Owner()->SetActive(false);
}

void PointerInput::OnFrame() {
  ++frameCount;
  dt += engine::Time::UnscaledDelta();
  // A rate of 4 gives a span of 0.25 seconds. If 16 frames take 0.256 seconds, the figure is 62.5,
  // and 0.006 seconds carry over.
  float span = 1 / updateRateSeconds;
  if (dt > span) {
    fps = static_cast<float>(frameCount) / dt;
    dt -= span;
    frameCount = 0;
  }
  if (!txtFps) return;
  double rounded = engine::RoundHalfEven(static_cast<double>(fps), 1);
  txtFps->SetText(engine::ToText(engine::Screen::Width()) + " x " +
                  engine::ToText(engine::Screen::Height()) + " @ " +
                  engine::ToText(engine::Screen::RefreshRate()) + "Hz " +
                  engine::FormatNumber(rounded, "0.0") + " FPS");
}

ENGINE_TYPE(PointerInput) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(txtFps, updateRateSeconds);
}

}  // namespace toolkit
