/*
 * Compares the screen's size and safe area twice a second with the last ones seen and publishes
 * ScreenChanged when either differs. Both are then stored, so one change raises one event.
 */
#include "toolkit/widgets/ScreenChangesReporter.h"

#include "engine/app/Input.h"

namespace toolkit {

void ScreenChangesReporter::InitializeSingleton() {
  SetAsPersistentSingleton();
  StartRoutine(Watch());
}

engine::Routine ScreenChangesReporter::Watch() {
  while (true) {
    engine::Vec2 screen{static_cast<float>(engine::Screen::Width()),
                        static_cast<float>(engine::Screen::Height())};
    // A phone turned upside down keeps its size; its notch changes sides.
    engine::Rect safeArea = engine::Screen::SafeArea();
    if (screen != _previousScreen || safeArea != _previousSafeArea) {
      EventBus::Instance().PublishEvent(this, ScreenChanged());
    }
    _previousScreen = screen;
    _previousSafeArea = safeArea;
    // Listeners may therefore hear of a change about half a second late.
    co_await engine::RealSeconds(0.5);
  }
}

ENGINE_TYPE(ScreenChangesReporter) {
  ScreenChangesReporter::Describe(type);
}

}  // namespace toolkit
