#pragma once

#include "engine/core/Component.h"

namespace engine {
class RectTransform;
}

namespace toolkit {

// Lets a button be touched beyond its picture.
class ButtonResizer : public engine::Component {
 public:
  void OnCreate() override { Create(); }
  // Each call adds an invisible area.
  void Create();

 private:
  ENGINE_DESCRIBED(ButtonResizer);
  // Half of this part of the button's size is added to each axis.
  float _scaleMutiplier = 1;
  engine::Ref<engine::RectTransform> _rectTransform;
};

}  // namespace toolkit
