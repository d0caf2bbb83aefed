#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// Pixels in memory: RGBA, straight alpha, the top row first.
struct Image {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  Image() = default;
  /// Transparent black.
  Image(int width, int height) : width(width), height(height), pixels(size_t(4) * width * height) {}

  uint8_t* At(int x, int y) { return &pixels[(size_t(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * width + x) * 4]; }
};

/// None when the bytes are no whole PNG picture. Every PNG colour type becomes RGBA.
std::optional<Image> DecodePng(std::span<const uint8_t> bytes);
/// Without alpha the picture is stored as 24-bit RGB.
std::vector<uint8_t> EncodePng(const Image& image, bool withAlpha = true);
/// None when the file is missing or broken.
std::optional<Image> LoadPng(const std::string& path);
bool SavePng(const std::string& path, const Image& image, bool withAlpha = true);

}  // namespace engine
