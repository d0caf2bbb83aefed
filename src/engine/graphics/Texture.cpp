#include "engine/graphics/Texture.h"

#include <utility>

namespace engine {

Texture::Texture(const Image& image, TextureOptions options)
    : Texture(image.width, image.height, TextureFormat::Rgba8, options) {
  Update(0, 0, image.width, image.height, image.pixels);
}

Texture::Texture(int width, int height, std::function<Image()> load, TextureOptions options)
    : Texture(width, height, TextureFormat::Rgba8, options) {
  _load = std::move(load);
}

Texture::Texture(int width, int height, TextureFormat format, TextureOptions options)
    : _width(width), _height(height), _format(format), _options(options) {}

void Texture::LoadPixels() {
  auto load = std::exchange(_load, nullptr);
  if (!load) return;
  Image image = load();
  if (image.width == _width && image.height == _height) {
    Update(0, 0, _width, _height, image.pixels);
  }
}

bool Texture::Update(int x, int y, int width, int height, std::span<const uint8_t> pixels) {
  size_t pixelBytes = _format == TextureFormat::Rgba8 ? 4 : 1;
  if (x < 0 || y < 0 || width <= 0 || height <= 0 || width > _width - x || height > _height - y ||
      pixels.size() != pixelBytes * width * height) {
    return false;
  }
  LoadPixels();
  bool whole = width == _width && height == _height;
  if (whole) _patches.clear();
  Patch& patch = _patches.emplace_back(Patch{x, y, width, height, {pixels.begin(), pixels.end()}});
  if (_format == TextureFormat::Rgba8) {
    // Premultiplied on the GPU, so that filtering draws no dark rims.
    for (size_t i = 0; i < patch.pixels.size(); i += 4) {
      uint8_t* p = &patch.pixels[i];
      if (p[3] == 255) continue;
      for (int c = 0; c < 3; ++c) p[c] = uint8_t((p[c] * p[3] + 127) / 255);
    }
  }
  return true;
}

}  // namespace engine
