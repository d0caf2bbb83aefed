#pragma once

#include <functional>
#include <future>
#include <vector>

#include "engine/graphics/GpuHandle.h"
#include "engine/graphics/Texture.h"

namespace engine {

/// What the GPU holds: one texture or several of one size, as layers that draw like one.
struct TextureStack {
  struct Patch {
    int layer, x, y, width, height;
    std::vector<uint8_t> pixels;
  };

  /// A layer that is loaded once something of the stack is drawn. A frame that draws the layer
  /// itself waits for it.
  struct Page {
    std::function<Image()> load;
    std::future<Image> image;
    bool wanted = false;
  };

  int width, height, layers;
  TextureFormat format;
  TextureOptions options;
  std::vector<Patch> patches;  // not on the GPU yet, in order
  std::vector<Page> pages;     // by layer; empty for a single texture
  GpuHandle gpu;
};

}  // namespace engine
