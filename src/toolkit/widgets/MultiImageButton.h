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
class MultiImageButton : public engine::Button,
                         public engine::IPointerEnter,
                         public engine::IPointerExit {
 public:
  engine::BoundEvent<> PointerDown, PointerUp;

  void OnEnable() override;
  void OnDisable() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerEnter(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override;

 protected:
  void OnStateChanged(engine::WidgetState state) override;

 private:
  ENGINE_DESCRIBED(MultiImageButton);
  engine::Color TintOf(engine::WidgetState state) const;
  void Tint(engine::Color tint);

  engine::Ref<MultiImageTargetGraphics> targetGraphics;  // the own object's if unset
  engine::Color _normalTint, _pressedTint{0.78f, 0.78f, 0.78f, 1},
      _disabledTint{0.78f, 0.76f, 0.74f, 0.75f};
  engine::Color _highlightedTint;  // the pointer is over it
  engine::Color _selectedTint;     // touched last
  float _fadeDuration = 0.1f;
  engine::Color _tint;  // as it is now
  engine::Tween _fade;
  bool _isInstant = false, _isHighlighted = false, _isSelected = false;
};

}  // namespace toolkit
