#pragma once

#include "engine/core/Component.h"

namespace toolkit {

// Places its object for a landscape or a portrait screen, once.
class ChangeTransformDependingScreenOrientation : public engine::Component {
 public:
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(ChangeTransformDependingScreenOrientation);
  float scaleLandscape = 1, scalePortrait = 1;
  engine::Vec3 positionLandscape, positionPortrait;
};

}  // namespace toolkit
