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
  Etc2,    // blocks of 4 x 4 pixels with alpha, as GPUs of phones read them
};

struct TextureOptions {
  bool smooth = true;
  bool repeat = false;
};

struct TextureState;

/// A picture for drawing. Needs no GPU: a renderer uploads it when it first draws it, and the
/// pixels leave main memory then.
class Texture {
 public:
  explicit Texture(Image image, TextureOptions options = {});
  /// Transparent until updated.
  Texture(int width, int height, TextureFormat format, TextureOptions options = {});
  /// A page of blocks, and behind it the same at half the size. `load` gives
  /// them on a thread of its own once something wants the page, and again when the page was put
  /// away because nobody drew it for long. Width and height are multiples of 8.
  Texture(int width, int height, std::function<std::vector<uint8_t>()> load);
  ~Texture();
  Texture(const Texture&) = delete;

  int Width() const;
  int Height() const;
  TextureFormat Format() const;

  /// Loads a page ahead of the frame that draws it, if there is a renderer at all.
  void Prepare() const;

  /// Replaces a rectangle; `x`, `y` is its top left corner. `pixels` holds the rows from the top,
  /// 4 bytes a pixel (straight alpha) or 1 for Alpha8. What lies outside the texture is refused
  /// whole, with false.
  bool Update(int x, int y, int width, int height, std::span<const uint8_t> pixels);

  TextureState& State() const { return *_state; }

 private:
  bool Replace(int x, int y, int width, int height, std::vector<uint8_t> pixels);

  std::unique_ptr<TextureState> _state;
};

}  // namespace engine
