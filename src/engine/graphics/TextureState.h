#pragma once

#include <functional>
#include <future>
#include <vector>

#include "engine/graphics/GpuHandle.h"
#include "engine/graphics/Texture.h"

namespace engine {

/// What a renderer knows of a texture.
struct TextureState {
  struct Patch {
    int x, y, width, height;
    std::vector<uint8_t> pixels;
  };

  TextureState(int width, int height, TextureFormat format, TextureOptions options)
      : width(width), height(height), format(format), options(options) {}
  ~TextureState();
  TextureState(const TextureState&) = delete;

  /// Begins to load a page that isn't there yet.
  void Load();
  /// Forgets what the GPU has of a page.
  void Drop();

  const int width, height;
  const TextureFormat format;
  const TextureOptions options;
  std::vector<Patch> patches;  // not on the GPU yet, in order
  GpuHandle gpu;

  // Of a page.
  std::function<std::vector<uint8_t>()> load;
  std::future<std::vector<uint8_t>> loading;
  std::vector<uint8_t> sending;  // loaded, but not all on the GPU yet
  int sentRows = 0;
  bool isHalfSize = false;  // drawn at half the size until all is sent
  int64_t lastUse = 0;      // in frames of the renderer

  /// The pages that were asked for. Empty as long as nothing draws.
  static inline std::vector<TextureState*> s_pages;
  static inline int s_renderers = 0;
};

}  // namespace engine
