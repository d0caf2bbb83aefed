#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "engine/graphics/GpuHandle.h"
#include "engine/graphics/Image.h"

namespace engine {

enum class TextureFormat : uint8_t {
  Rgba8,
  Alpha8,  // white, with the stored alpha
};

struct TextureOptions {
  bool smooth = true;
  bool repeat = false;
  bool mipmaps = false;
};

/// A picture for drawing. Needs no GPU: a renderer uploads it when it first draws it, and the
/// pixels leave main memory then.
class Texture {
 public:
  explicit Texture(const Image& image, TextureOptions options = {});
  /// Calls `load` when a renderer first needs the pixels, maybe on another thread. It stays
  /// transparent when that gives no picture of this size.
  Texture(int width, int height, std::function<Image()> load, TextureOptions options = {});
  /// Transparent until updated.
  Texture(int width, int height, TextureFormat format, TextureOptions options = {});

  int Width() const { return _width; }
  int Height() const { return _height; }
  TextureFormat Format() const { return _format; }

  /// Replaces a rectangle; `x`, `y` is its top left corner. `pixels` holds the rows from the top,
  /// 4 bytes a pixel (straight alpha) or 1 for Alpha8. What lies outside the texture is refused
  /// whole, with false.
  bool Update(int x, int y, int width, int height, std::span<const uint8_t> pixels);

 private:
  friend class Renderer;
  void LoadPixels();
  struct Patch {
    int x, y, width, height;
    std::vector<uint8_t> pixels;
  };

  int _width, _height;
  TextureFormat _format;
  TextureOptions _options;
  std::function<Image()> _load;  // until called
  std::vector<Patch> _patches;  // not on the GPU yet, in order
  GpuHandle _gpu;
};

}  // namespace engine
