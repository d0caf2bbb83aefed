/*
 * Shifts its rect down by a share of its own height, worked out each late frame from the world
 * height of the camera's lower edge.
 */
#include "screens/hud/CloudBank.h"

#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"

namespace screens {

ENGINE_TYPE(CloudBank) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_firstHeight, _lastHeight);
}

void CloudBank::OnLateFrame() {
  float height = engine::Camera::Main()->ViewportToWorld({0.5f, 0, 0}).y;
  // With heights 10 and 20, an edge at 15 gives 0.5, and one at 20 or above gives 0, fully risen.
  float hidden = engine::Clamp01((_lastHeight - height) / (_lastHeight - _firstHeight));
  engine::RectTransform* rect = Owner()->Rect();
  rect->SetAnchoredPosition({0, -hidden * rect->Height()});
}

}  // namespace screens
