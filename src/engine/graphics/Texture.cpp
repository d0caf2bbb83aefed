/*
 * Holds pixels in main memory until a renderer takes them. Plain textures queue rectangles as
 * patches, while pages of blocks get theirs from a `load` function run on another thread. Both
 * keep their data in a `TextureState`, and requested pages are also listed in `s_pages`.
 */
#include "engine/graphics/Texture.h"

#include <algorithm>
#include <cstring>

#include "engine/graphics/TextureState.h"

namespace engine {
namespace {

/// Filtering straight alpha would draw dark rims.
void Premultiply(std::vector<uint8_t>& pixels) {
  for (size_t i = 0; i < pixels.size(); i += 4) {
    uint32_t v;
    std::memcpy(&v, &pixels[i], 4);
    // Red and blue share one multiplication; x / 255 is (x + 128 + (x + 128) / 256) / 256.
    uint32_t alpha = v >> 24;
    // Each channel has 16 bits to itself: at most 255 * 255 + 128 + 254 = 65407, so red can't
    // spill into blue. Channel 255 at alpha 128 gives 32768, then 32896, then 128.
    uint32_t redBlue = (v & 0xff00ff) * alpha + 0x800080;
    uint32_t green = (v >> 8 & 0xff) * alpha + 0x80;
    redBlue = (redBlue + (redBlue >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
    green = (green + (green >> 8)) & 0xff00;
    v = (v & 0xff000000) | redBlue | green;
    std::memcpy(&pixels[i], &v, 4);
  }
}

}  // namespace

TextureState::~TextureState() {
  // The list holds bare pointers, so a state has to leave it before it dies.
  std::erase(s_pages, this);
}

void TextureState::Load() {
  if (!load || gpu.Name() || loading.valid()) return;
  // A dropped page is still listed, hence the search before adding.
  if (std::ranges::find(s_pages, this) == s_pages.end()) s_pages.push_back(this);
  loading = std::async(std::launch::async, load);
}

void TextureState::Drop() {
  gpu = {};
  sending = {};
  isHalfSize = false;
}

Texture::Texture(Image image, TextureOptions options)
    : Texture(image.width, image.height, TextureFormat::Rgba8, options) {
  Replace(0, 0, image.width, image.height, std::move(image.pixels));
}

Texture::Texture(int width, int height, TextureFormat format, TextureOptions options)
    : _state(std::make_unique<TextureState>(width, height, format, options)) {}

Texture::Texture(int width, int height, std::function<std::vector<uint8_t>()> load)
    : Texture(width, height, TextureFormat::Etc2) {
  _state->load = std::move(load);
}

Texture::~Texture() = default;

int Texture::Width() const {
  return _state->width;
}
int Texture::Height() const {
  return _state->height;
}
TextureFormat Texture::Format() const {
  return _state->format;
}

void Texture::Prepare() const {
  if (TextureState::s_renderers > 0) _state->Load();
}

bool Texture::Update(int x, int y, int width, int height, std::span<const uint8_t> pixels) {
  return Replace(x, y, width, height, {pixels.begin(), pixels.end()});
}

bool Texture::Replace(int x, int y, int width, int height, std::vector<uint8_t> pixels) {
  bool color = Format() == TextureFormat::Rgba8;
  // Subtracting avoids overflow in `x + width`: at texture width 100, x 95 and width 10 fail as 10
  // > 5.
  if (Format() == TextureFormat::Etc2 || x < 0 || y < 0 || width <= 0 || height <= 0 ||
      width > Width() - x || height > Height() - y ||
      pixels.size() != size_t(width) * size_t(height) * (color ? 4 : 1)) {
    return false;
  }
  if (color) Premultiply(pixels);
  auto& patches = _state->patches;
  // A patch over the whole texture hides those queued before it, so they needn't be uploaded.
  if (width == Width() && height == Height()) {
    patches.clear();
  }
  patches.push_back({x, y, width, height, std::move(pixels)});
  return true;
}

}  // namespace engine
