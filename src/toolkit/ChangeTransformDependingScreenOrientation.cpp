/*
 * Gives the owner one of two scales and positions by the shape of the screen. The choice is made
 * once, at creation, and a later turn of the screen is not followed here.
 */
#include "toolkit/ChangeTransformDependingScreenOrientation.h"

#include "engine/app/Input.h"

namespace toolkit {

void ChangeTransformDependingScreenOrientation::OnCreate() {
  // A square screen counts as portrait, since 1000 is not wider than 1000.
  bool landscape = engine::Screen::Width() > engine::Screen::Height();
  float scale = landscape ? scaleLandscape : scalePortrait;
  Owner()->SetLocalScale({scale, scale, scale});
  Owner()->SetLocalPosition(landscape ? positionLandscape : positionPortrait);
}

ENGINE_TYPE(ChangeTransformDependingScreenOrientation) {
  type.Base<engine::Component>();
  type.Field("scaleLandscape", &ChangeTransformDependingScreenOrientation::scaleLandscape);
  type.Field("scalePortrait", &ChangeTransformDependingScreenOrientation::scalePortrait);
  type.Field("positionLandscape", &ChangeTransformDependingScreenOrientation::positionLandscape);
  type.Field("positionPortrait", &ChangeTransformDependingScreenOrientation::positionPortrait);
}

}  // namespace toolkit
