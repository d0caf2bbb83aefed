#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/world/Overlay.h"

namespace toolkit {

// On a camera: wipes the screen shut and open again, for authored events. Its own material covers
// what the cameras show, as far as its "_Threshold" tells.
class CameraFade : public engine::Component, public engine::Overlay {
 public:
  void Fade();

  // Clear at first.
  const std::shared_ptr<engine::Material>& FadeMaterial() const { return fadeMaterial; }
  void SetFadeMaterial(std::shared_ptr<engine::Material> material) {
    fadeMaterial = std::move(material);
  }

  void OnCreate() override;
  int OverlayOrder() const override { return 0; }
  void DrawOverlay(engine::DrawList& list) override;

 private:
  std::shared_ptr<engine::Material> fadeMaterial;
};

}  // namespace toolkit
