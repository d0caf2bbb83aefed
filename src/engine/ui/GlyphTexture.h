#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

// The texture behind all text.
class GlyphTexture {
 public:
  static Texture& Get();
  // Takes over what labels added to it. Call it after a frame's lists are filled and before they
  // are drawn.
  static void Upload();
};

}  // namespace engine
