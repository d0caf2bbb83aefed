#pragma once

#include <optional>

#include "engine/core/Component.h"

namespace devtools {

// Lets two fingers zoom the main camera while this is there.
class PanZoom : public engine::Component {
 public:
  void Zoom(float increment);

  void OnFrame() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(PanZoom);
  float zoomOutMin = 1, zoomOutMax = 8;
  std::optional<float> _sizeBefore;
};

}  // namespace devtools
