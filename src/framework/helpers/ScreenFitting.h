#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

// Interface parts that fit themselves to the screen once, as they come.
namespace framework {

class ScaleRectTransformDependingScreenOrientation final : public engine::Component {
 public:
  float scaleLandscape = 1, scalePortrait = 1;
  void OnCreate() override;
};

// Takes place and size of one of two other rectangles.
class SetRectTransformDepedingScreenOrientation final : public engine::Component {
 public:
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(SetRectTransformDepedingScreenOrientation);
  engine::Ref<engine::RectTransform> _setLandscape, _setPortraitscape;
};

// Wants to be as high as the rectangle two levels up.
class AutoHeight final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(AutoHeight);
  engine::Ref<engine::LayoutElement> _layoutElementComponent;
};

// Cells of which two fill the rectangle three levels up: side by side, or stacked in portrait.
class Calcule final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(Calcule);
  engine::Ref<engine::GridLayoutGroup> _grid;
};

}  // namespace framework
