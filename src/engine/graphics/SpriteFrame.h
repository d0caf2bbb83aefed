#pragma once

#include <memory>
#include <string>

#include "engine/core/Math.h"
#include "engine/graphics/Texture.h"

namespace engine {

struct Border {
  float left = 0, bottom = 0, right = 0, top = 0;
  bool operator==(const Border&) const = default;
  bool Any() const { return left > 0 || bottom > 0 || right > 0 || top > 0; }
};

/// One picture: a part of a texture and how to place it. Lengths are in the picture's own pixels,
/// from its lower left corner, transparent margins included.
struct SpriteFrame {
  std::string name;
  std::shared_ptr<Texture> texture;
  Rect uv{0, 0, 1, 1};  // 0..1, from the texture's top left
  Vec2 size;
  Rect trim;  // the part that `uv` shows
  Vec2 pivot{0.5f, 0.5f};
  Border border;  // the parts that keep their size in sliced and tiled drawing
  float pixelsPerUnit = 100;
};

/// A frame that shows a whole texture.
SpriteFrame WholeTexture(std::shared_ptr<Texture> texture, std::string name = {});
/// A frame that shows `pixels` of a texture, counted from its lower left.
SpriteFrame PartOfTexture(std::shared_ptr<Texture> texture, Rect pixels, std::string name = {});

}  // namespace engine
