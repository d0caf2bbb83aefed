/*
 * Turns the change in distance between two fingers into a new size of the main orthographic
 * camera, and puts the old size back when disabled.
 */
#include "devtools/replay/PanZoom.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/world/Camera.h"

namespace devtools {

constexpr float kZoomPerPixel = 0.01f;

ENGINE_TYPE(PanZoom) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(zoomOutMin, zoomOutMax);
}

void PanZoom::OnFrame() {
  const auto& touches = engine::Input::Touches();
  if (touches.size() != 2) return;
  const engine::Touch &a = touches[0], &b = touches[1];
  float before = Distance(a.position - a.delta, b.position - b.delta);
  // Fingers that move from 200 to 300 pixels apart give 1, which takes a size of 5 down to 4:
  // closer.
  Zoom((Distance(a.position, b.position) - before) * kZoomPerPixel);
}

void PanZoom::Zoom(float increment) {
  engine::Camera* camera = engine::Camera::Main();
  if (!camera || increment == 0) return;
  // Kept from the first zoom only, or a later one would replace the size to return to.
  if (!_sizeBefore) _sizeBefore = camera->OrthographicSize();
  camera->SetOrthographicSize(
      std::clamp(camera->OrthographicSize() - increment, zoomOutMin, zoomOutMax));
}

void PanZoom::OnDisable() {
  engine::Camera* camera = engine::Camera::Main();
  if (_sizeBefore && camera) camera->SetOrthographicSize(*_sizeBefore);
  _sizeBefore.reset();
}

}  // namespace devtools
