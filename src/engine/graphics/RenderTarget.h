#pragma once

#include <memory>

#include "engine/core/Math.h"
#include "engine/graphics/GpuHandle.h"
#include "engine/graphics/Texture.h"

namespace engine {

/// A texture that can be drawn into, with depth and stencil. Name it in a `View` to fill it.
class RenderTarget {
 public:
  RenderTarget(int width, int height)
      : _color(std::make_shared<Texture>(width, height, TextureFormat::Rgba8)) {}

  int Width() const { return _color->Width(); }
  int Height() const { return _color->Height(); }
  /// Usable like any other texture, the right way up.
  const std::shared_ptr<Texture>& Color() const { return _color; }

 private:
  friend class Renderer;
  std::shared_ptr<Texture> _color;
  GpuHandle _framebuffer, _depthStencil;
};

}  // namespace engine
