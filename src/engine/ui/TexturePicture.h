#pragma once

#include <memory>

#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"

namespace engine {

// A part of a texture over the whole rectangle, e.g. of what another camera draws.
class TexturePicture final : public Graphic {
 public:
  std::shared_ptr<Texture> texture;
  // 0..1, from the texture's lower left.
  engine::Rect uvRect{0, 0, 1, 1};

  void Draw(CanvasPainter& painter) override;
};

}  // namespace engine
