#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

enum class WidgetState { Normal, Pressed, Disabled };

// Base of all that the player can work. Whether it does so has two switches besides the component's
// own: `interactable`, and the canvas groups above it.
class Selectable : public Component,
                   public CanvasModifier,
                   public IPointerDown,
                   public IPointerUp,
                   public ISelect {
 public:
  bool IsInteractable() const { return _interactable && CanvasGroup::Allows(Owner()); }
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);

  // Drawn in the state's colour and picture; the one on this object unless another is set.
  Graphic* TargetGraphic() const;

  void OnEnable() override { ShowState(); }
  void OnDisable() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnSelect() override {}
  void OnDeselect() override {}
  void BeginDraw(CanvasPainter& painter) override;
  void BeginChildren(CanvasPainter& painter) override;

 protected:
  // After the state changed and was shown. For looks of a subclass's own.
  virtual void OnStateChanged(WidgetState state) {}
  WidgetState CurrentState() const;
  void ShowState();

 private:
  ENGINE_DESCRIBED(Selectable);
  float Pressed() const;

  bool _interactable = true;
  Ref<Graphic> _targetGraphic;
  Color _pressedColor;
  Color _disabledColor{0.78f, 0.76f, 0.74f, 0.75f};
  Ref<Sprite> _pressedSprite, _disabledSprite;
  // Drawn this much smaller, and what is on it this much lower, while pressed.
  float _pressedScale = 0.95f;
  Vec2 _pressedShift;

  bool _isDown = false;
  double _changedAt = -1;
};

}  // namespace engine
