/*
 * Converts between PNG bytes and images with libpng's simplified interface. LoadPng and SavePng
 * only add the file around DecodePng and EncodePng, holding its whole content in memory. A failure
 * comes back as an empty result or false.
 */
#include "engine/graphics/Image.h"

#include <png.h>

#include <fstream>
#include <iterator>

namespace engine {

static constexpr int kMaxSide = 16384;

std::optional<Image> DecodePng(std::span<const uint8_t> bytes) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return std::nullopt;
  // Checked between header and pixels, before the image is allocated: the largest one allowed
  // already takes 1 GiB.
  if (png.width > kMaxSide || png.height > kMaxSide) {
    // Needed only on this early way out; png_image_finish_read frees its own state, even when it
    // fails.
    png_image_free(&png);
    return std::nullopt;
  }
  png.format = PNG_FORMAT_RGBA;
  Image image(int(png.width), int(png.height));
  if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) return std::nullopt;
  return image;
}

std::vector<uint8_t> EncodePng(const Image& image, bool withAlpha) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = png_uint_32(image.width);
  png.height = png_uint_32(image.height);
  png.format = withAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
  const uint8_t* pixels = image.pixels.data();
  // Declared outside the branch because `pixels` may point into it until the picture is written.
  std::vector<uint8_t> rgb;
  if (!withAlpha) {
    rgb.reserve(image.pixels.size() / 4 * 3);
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
      rgb.insert(rgb.end(), pixels + i, pixels + i + 3);
    }
    pixels = rgb.data();
  }
  // An upper bound for the buffer; the write replaces it with the true size, to which the result
  // is then cut.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::vector<uint8_t> out(size);
  if (!png_image_write_to_memory(&png, out.data(), &size, 0, pixels, 0, nullptr)) return {};
  out.resize(size);
  return out;
}

std::optional<Image> LoadPng(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  std::vector<char> bytes{std::istreambuf_iterator<char>(file), {}};
  return DecodePng({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

bool SavePng(const std::string& path, const Image& image, bool withAlpha) {
  std::vector<uint8_t> bytes = EncodePng(image, withAlpha);
  if (bytes.empty()) return false;
  std::ofstream file(path, std::ios::binary);
  file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
  // Closing flushes what is still buffered, so a late write error shows in the check below.
  file.close();
  return !file.fail();
}

}  // namespace engine
