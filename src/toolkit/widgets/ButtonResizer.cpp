/*
 * Lays a fully transparent child over the button and lets it reach past the button's edges.
 */
#include "toolkit/widgets/ButtonResizer.h"

#include "engine/ui/Picture.h"
#include "engine/ui/RectTransform.h"

namespace toolkit {

void ButtonResizer::Create() {
  if (!_rectTransform) _rectTransform = Get<engine::RectTransform>();
  auto* area = new engine::SceneObject("ResizedButton");
  area->SetParent(_rectTransform->Owner(), engine::KeepPlace::Local);
  auto* rect = area->Add<engine::RectTransform>();
  rect->SetAnchors({0, 0}, {1, 1});
  rect->SetPivot({0.5f, 0.5f});
  rect->SetAnchoredPosition({0, 0});
  // With the anchors on the parent's corners, this is added to the parent's size. A size delta of
  // 200 by 80 at multiplier 1 gives 100 by 40, so 50 and 20 more on each side.
  rect->SetSizeDelta(_rectTransform->SizeDelta() * (_scaleMutiplier * 0.5f));
  area->Add<engine::Picture>()->color = {0, 0, 0, 0};
}

ENGINE_TYPE(ButtonResizer) {
  type.Base<engine::Component>();
  type.Field("scaleMutiplier", &ButtonResizer::_scaleMutiplier);
  type.Field("rectTransform", &ButtonResizer::_rectTransform);
}

}  // namespace toolkit
