#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"

namespace toolkit {

// For testers: the screen's size and refresh rate, and the frame rate. Hidden until `SetActive`
// shows it.
class PointerInput : public engine::Component {
 public:
  // None before one has started.
  static PointerInput* Instance();
  // `OnlyPointers`: touches are marked without cross-hairs.
  static void SetActive(bool Status, bool OnlyPointers);
  static void Toggle(bool withCross);
  bool ShowsOnlyPointers() const { return OnlyPointers; }

  void OnStart() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(PointerInput);
  bool OnlyPointers = false;
  engine::Ref<engine::Label> txtFps;
  float updateRateSeconds = 4;  // measurements a second
  int frameCount = 0;
  float dt = 0;
  float fps = 0;
};

}  // namespace toolkit
