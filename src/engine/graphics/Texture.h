#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <memory>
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
  int mipmaps = 0;  // halved copies, for pictures that are drawn much smaller
};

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

/// A picture for drawing. Needs no GPU: a renderer uploads it when it first draws it, and the
/// pixels leave main memory then.
class Texture {
 public:
  static constexpr size_t kMaxPages = 256;

  explicit Texture(Image image, TextureOptions options = {});
  /// Transparent until updated.
  Texture(int width, int height, TextureFormat format, TextureOptions options = {});
  /// Up to kMaxPages pages that count as a single texture in a draw call. Drawing the first of
  /// them loads all, each on a thread of its own. Smaller pictures fill the top left.
  static std::vector<std::shared_ptr<Texture>> MakePages(int width, int height,
                                                         std::vector<std::function<Image()>> loads,
                                                         TextureOptions options = {});

  int Width() const { return _stack->width; }
  int Height() const { return _stack->height; }
  TextureFormat Format() const { return _stack->format; }

  /// Replaces a rectangle; `x`, `y` is its top left corner. `pixels` holds the rows from the top,
  /// 4 bytes a pixel (straight alpha) or 1 for Alpha8. What lies outside the texture is refused
  /// whole, with false.
  bool Update(int x, int y, int width, int height, std::span<const uint8_t> pixels);

  /// For drawing: what holds this texture, and which of its layers it is.
  TextureStack& Use() const {
    if (!_stack->pages.empty()) _stack->pages[_layer].wanted = true;
    return *_stack;
  }
  uint8_t Layer() const { return _layer; }

 private:
  Texture(std::shared_ptr<TextureStack> stack, uint8_t layer)
      : _stack(std::move(stack)), _layer(layer) {}
  bool Replace(int x, int y, int width, int height, std::vector<uint8_t> pixels);

  std::shared_ptr<TextureStack> _stack;
  uint8_t _layer = 0;
};

}  // namespace engine
