#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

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

struct TextureStack;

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

  int Width() const { return _width; }
  int Height() const { return _height; }
  TextureFormat Format() const { return _format; }

  /// Replaces a rectangle; `x`, `y` is its top left corner. `pixels` holds the rows from the top,
  /// 4 bytes a pixel (straight alpha) or 1 for Alpha8. What lies outside the texture is refused
  /// whole, with false.
  bool Update(int x, int y, int width, int height, std::span<const uint8_t> pixels);

  /// For drawing: what holds this texture, and which of its layers it is.
  TextureStack& Use() const;
  uint8_t Layer() const { return _layer; }

 private:
  Texture(std::shared_ptr<TextureStack> stack, uint8_t layer);
  bool Replace(int x, int y, int width, int height, std::vector<uint8_t> pixels);

  std::shared_ptr<TextureStack> _stack;
  int _width, _height;
  TextureFormat _format;
  uint8_t _layer = 0;
};

}  // namespace engine
