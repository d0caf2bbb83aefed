/*
 * Compares the screen's width with its height on creation and applies one of two authored scales
 * and local positions. A later rotation is not followed.
 */
#include "toolkit/widgets/ChangeTransformDependingScreenOrientation.h"

#include "engine/app/Input.h"

namespace toolkit {

void ChangeTransformDependingScreenOrientation::OnCreate() {
  // A square screen counts as portrait, since the width must be greater.
  bool landscape = engine::Screen::Width() > engine::Screen::Height();
  float scale = landscape ? scaleLandscape : scalePortrait;
  Owner()->SetLocalScale({scale, scale, scale});
  Owner()->SetLocalPosition(landscape ? positionLandscape : positionPortrait);
}

ENGINE_TYPE(ChangeTransformDependingScreenOrientation) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(scaleLandscape, scalePortrait, positionLandscape, positionPortrait);
}

}  // namespace toolkit
