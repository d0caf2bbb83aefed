#include "engine/graphics/Texture.h"

#include <cassert>
#include <cstring>

#include "engine/graphics/TextureStack.h"

namespace engine {
namespace {

/// Filtering straight alpha would draw dark rims.
void Premultiply(std::vector<uint8_t>& pixels) {
  for (size_t i = 0; i < pixels.size(); i += 4) {
    uint32_t v;
    std::memcpy(&v, &pixels[i], 4);
    // Red and blue share one multiplication; x / 255 is (x + 128 + (x + 128) / 256) / 256.
    uint32_t alpha = v >> 24;
    uint32_t redBlue = (v & 0xff00ff) * alpha + 0x800080;
    uint32_t green = (v >> 8 & 0xff) * alpha + 0x80;
    redBlue = (redBlue + (redBlue >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
    green = (green + (green >> 8)) & 0xff00;
    v = (v & 0xff000000) | redBlue | green;
    std::memcpy(&pixels[i], &v, 4);
  }
}

}  // namespace

Texture::Texture(Image image, TextureOptions options)
    : Texture(image.width, image.height, TextureFormat::Rgba8, options) {
  Replace(0, 0, image.width, image.height, std::move(image.pixels));
}

Texture::Texture(int width, int height, TextureFormat format, TextureOptions options)
    : Texture(std::make_shared<TextureStack>(TextureStack{width, height, 1, format, options}), 0) {}

Texture::Texture(std::shared_ptr<TextureStack> stack, uint8_t layer)
    : _stack(std::move(stack)),
      _width(_stack->width),
      _height(_stack->height),
      _format(_stack->format),
      _layer(layer) {}

TextureStack& Texture::Use() const {
  if (!_stack->pages.empty()) _stack->pages[_layer].wanted = true;
  return *_stack;
}

std::vector<std::shared_ptr<Texture>> Texture::MakePages(int width, int height,
                                                         std::vector<std::function<Image()>> loads,
                                                         TextureOptions options) {
  assert(loads.size() <= kMaxPages);
  auto stack = std::make_shared<TextureStack>(
      TextureStack{width, height, int(loads.size()), TextureFormat::Rgba8, options});
  std::vector<std::shared_ptr<Texture>> pages;
  for (auto& load : loads) {
    auto prepare = [load = std::move(load)] {
      Image image = load();
      Premultiply(image.pixels);
      return image;
    };
    stack->pages.push_back({std::move(prepare)});
    pages.emplace_back(new Texture(stack, uint8_t(pages.size())));
  }
  return pages;
}

bool Texture::Update(int x, int y, int width, int height, std::span<const uint8_t> pixels) {
  return Replace(x, y, width, height, {pixels.begin(), pixels.end()});
}

bool Texture::Replace(int x, int y, int width, int height, std::vector<uint8_t> pixels) {
  bool color = Format() == TextureFormat::Rgba8;
  if (x < 0 || y < 0 || width <= 0 || height <= 0 || width > Width() - x || height > Height() - y ||
      pixels.size() != size_t(width) * size_t(height) * (color ? 4 : 1)) {
    return false;
  }
  if (color) Premultiply(pixels);
  auto& patches = _stack->patches;
  if (width == Width() && height == Height()) {
    std::erase_if(patches, [this](const auto& p) { return p.layer == _layer; });
  }
  patches.push_back({_layer, x, y, width, height, std::move(pixels)});
  return true;
}

}  // namespace engine
