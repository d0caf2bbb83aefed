#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"

namespace toolkit {

// The graphics that a MultiImageButton on the same object tints.
class MultiImageTargetGraphics : public engine::Component {
 public:
  const std::vector<engine::Ref<engine::Graphic>>& GetTargetGraphics() const {
    return targetGraphics;
  }

 private:
  ENGINE_DESCRIBED(MultiImageTargetGraphics);
  std::vector<engine::Ref<engine::Graphic>> targetGraphics;
};

// A button whose states colour several graphics.
class MultiImageButton : public engine::Button {
 public:
  engine::BoundEvent<> PointerDown, PointerUp;

  void OnEnable() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;

 protected:
  void OnStateChanged(engine::WidgetState state) override;

 private:
  ENGINE_DESCRIBED(MultiImageButton);
  engine::Ref<MultiImageTargetGraphics> targetGraphics;  // the own object's if unset
  engine::Color _normalTint, _pressedTint{0.78f, 0.78f, 0.78f, 1},
      _disabledTint{0.78f, 0.76f, 0.74f, 0.75f};
  float _fadeDuration = 0.1f;
  engine::Tween _fade;
  bool _isInstant = false;
};

}  // namespace toolkit
