#pragma once

#include "engine/graphics/Shapes.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

// In interface units, of which a picture has one for each drawing unit.
Vec2 InterfaceSize(const Sprite& sprite);

// Auto slices a picture that has borders and stretches any other.
enum class PictureType { Auto, Simple, Sliced, Tiled, Filled };

// A sprite, or a plain rectangle of its colour without one.
class Picture final : public Graphic, public ILayoutItem {
 public:
  Ref<Sprite> sprite;
  PictureType type = PictureType::Auto;
  // The picture keeps its own shape in the middle of the rectangle; not when sliced or tiled.
  bool preserveAspect = false;
  bool fillCenter = true;
  // For Filled
  FillMethod fillMethod = FillMethod::Horizontal;
  float fillAmount = 1;
  bool fillReversed = false;
  int fillOrigin = 0;
  bool gray = false;

  // Shown in place of the sprite while a widget is pressed or disabled.
  Ref<Sprite> stateSprite;

  void SetSprite(Ref<Sprite> value) { sprite = value; }
  void SetFillAmount(float value) { fillAmount = value; }

  void Draw(CanvasPainter& painter) override;
  LayoutWish Wish(int axis) override;
};

}  // namespace engine
