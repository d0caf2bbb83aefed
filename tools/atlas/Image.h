#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

#include "atlas/Description.h"

namespace atlas {

/// Straight-alpha RGBA, top row first; each pixel's bytes are red, green, blue, alpha.
struct Image {
  int width = 0, height = 0;
  std::vector<uint32_t> pixels;

  Image() = default;
  Image(int w, int h) : width(w), height(h), pixels(size_t(w) * h) {}
  uint32_t& At(int x, int y) { return pixels[size_t(y) * width + x]; }
  uint32_t At(int x, int y) const { return pixels[size_t(y) * width + x]; }
};

struct Box {
  int x = 0, y = 0, width = 0, height = 0;
};

Image Draw(const Picture& picture);

/// The smallest box around everything visible; one pixel if nothing is.
Box VisibleBox(const Image& image);

/// Gives transparent pixels beside visible ones their colour, so that filtering makes no dark rim.
void BleedColors(Image& image);

void WritePng(const Image& image, const std::filesystem::path& file);

}  // namespace atlas
