#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/world/Overlay.h"

namespace engine {

// Covers the screen with a wipe, by default in front of everything.
class ScreenWipe : public Component, public Overlay {
 public:
  // One of `Material::Wipe`; its "_Threshold" tells how much is covered.
  const std::shared_ptr<Material>& Cover() const { return _material; }
  void SetCover(std::shared_ptr<Material> material) { _material = std::move(material); }

  int OverlayOrder() const override { return _order; }
  void DrawOverlay(DrawList& list) override;

 private:
  ENGINE_DESCRIBED(ScreenWipe);
  std::shared_ptr<Material> _material = std::make_shared<Material>(Material::Wipe());
  int _order = 1 << 20;
};

}  // namespace engine
