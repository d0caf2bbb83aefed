/*
 * Builds frames for a whole texture or a pixel rectangle of it, with no trimmed margins.
 */
#include "engine/graphics/SpriteFrame.h"

namespace engine {

SpriteFrame WholeTexture(std::shared_ptr<Texture> texture, std::string name) {
  Rect all{0, 0, float(texture->Width()), float(texture->Height())};
  return PartOfTexture(std::move(texture), all, std::move(name));
}

SpriteFrame PartOfTexture(std::shared_ptr<Texture> texture, Rect pixels, std::string name) {
  float w = float(texture->Width()), h = float(texture->Height());
  SpriteFrame frame;
  frame.name = std::move(name);
  frame.texture = std::move(texture);
  // `pixels` counts from below, `uv` from the top: at texture height 100, y 20 and height 30 give
  // 1 - 50 / 100 = 0.5.
  frame.uv = {pixels.x / w, 1 - pixels.Top() / h, pixels.width / w, pixels.height / h};
  frame.size = pixels.Size();
  frame.trim = {0, 0, pixels.width, pixels.height};
  return frame;
}

}  // namespace engine
