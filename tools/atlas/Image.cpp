/*
 * Renders a Picture's SVG through librsvg and cairo into straight-alpha pixels, and measures,
 * bleeds and saves such images. Draw lets cairo paint premultiplied colours right into the Image's
 * own buffer and converts them in place afterwards. VisibleBox and BleedColors work on finished
 * pixels alone, and WritePng hands them to libpng row by row. Failures end in a std::runtime_error
 * that starts with the file.
 */
#include "atlas/Image.h"

#include <librsvg/rsvg.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>
#include <stdexcept>

namespace atlas {
namespace {

constexpr uint32_t kColorMask = 0x00ffffff;
constexpr int kBleed = 2;
constexpr int kCompression = 1;  // only to look at
constexpr double kMaxSize = 16384;

// Makes a C release function part of the deleter's type, so Owned needs no function pointer of its
// own.
template <auto F>
struct Free {
  void operator()(auto* p) const { F(p); }
};
template <typename T, auto F>
using Owned = std::unique_ptr<T, Free<F>>;

uint32_t Alpha(uint32_t pixel) {
  return pixel >> 24;
}

/// From cairo's premultiplied 0xAARRGGBB to straight bytes R, G, B, A.
uint32_t Straight(uint32_t argb) {
  uint32_t a = argb >> 24;
  if (a == 0) return 0;
  auto channel = [&](int shift) {
    // Rounds to the nearest: 64 at alpha 128 becomes (16320 + 64) / 128 = 128. The limit holds a
    // channel that exceeds its alpha at 255.
    return std::min(255u, (((argb >> shift) & 255) * 255 + a / 2) / a);
  };
  return channel(16) | channel(8) << 8 | channel(0) << 16 | a << 24;
}

[[noreturn]] void Fail(const Picture& picture, GError* error) {
  std::string message = error ? error->message : "cannot be drawn";
  g_clear_error(&error);
  throw std::runtime_error(picture.file.string() + " (" + picture.name + "): " + message);
}

void SizeOf(RsvgHandle* svg, const Picture& picture, double& width, double& height) {
  // Falls back on the viewBox when the size can't be told in pixels, as with a width in percent.
  if (rsvg_handle_get_intrinsic_size_in_pixels(svg, &width, &height)) return;
  gboolean hasBox = false;
  RsvgRectangle box;
  rsvg_handle_get_intrinsic_dimensions(svg, nullptr, nullptr, nullptr, nullptr, &hasBox, &box);
  if (!hasBox) throw std::runtime_error(picture.file.string() + ": needs a viewBox");
  width = box.width;
  height = box.height;
}

}  // namespace

Image Draw(const Picture& picture) {
  GError* error = nullptr;
  Owned<RsvgHandle, g_object_unref> svg(rsvg_handle_new_from_data(
      reinterpret_cast<const guint8*>(picture.svg.data()), picture.svg.size(), &error));
  if (!svg) Fail(picture, error);
  const std::string& css = picture.stylesheet;
  if (!css.empty() &&
      !rsvg_handle_set_stylesheet(svg.get(), reinterpret_cast<const guint8*>(css.data()),
                                  css.size(), &error)) {
    Fail(picture, error);
  }
  double width = 0, height = 0;
  SizeOf(svg.get(), picture, width, height);
  // Rounds up to whole pixels, but not for a mere rounding error: 100 * 1.1 comes out just above
  // 110 and would otherwise give 111.
  width = std::ceil(width * picture.scale - 1e-6);
  height = std::ceil(height * picture.scale - 1e-6);
  // Written as a negation so that NaN, which fails these comparisons, is refused too.
  if (!(width >= 1 && height >= 1 && width <= kMaxSize && height <= kMaxSize)) {
    throw std::runtime_error(picture.file.string() + ": has no usable size");
  }

  Image image{int(width), int(height)};
  Owned<cairo_surface_t, cairo_surface_destroy> surface(cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(image.pixels.data()), CAIRO_FORMAT_ARGB32, image.width,
      image.height, image.width * 4));
  Owned<cairo_t, cairo_destroy> context(cairo_create(surface.get()));
  RsvgRectangle viewport{0, 0, width, height};
  if (!rsvg_handle_render_document(svg.get(), context.get(), &viewport, &error)) {
    Fail(picture, error);
  }
  // Pending drawing must reach the pixels before they are read, and cairo must not touch them
  // after the conversion.
  cairo_surface_finish(surface.get());
  for (uint32_t& pixel : image.pixels) pixel = Straight(pixel);
  return image;
}

Box VisibleBox(const Image& image) {
  int left = image.width, right = -1, top = image.height, bottom = -1;
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      if (!Alpha(image.At(x, y))) continue;
      left = std::min(left, x);
      right = std::max(right, x);
      top = std::min(top, y);
      bottom = y;
    }
  }
  if (right < 0) return {0, 0, 1, 1};
  return {left, top, right - left + 1, bottom - top + 1};
}

void BleedColors(Image& image) {
  std::vector<std::pair<size_t, uint32_t>> ring;
  for (int pass = 0; pass < kBleed; ++pass) {
    // Changes are gathered first and applied after the scan; written at once, a colour would run
    // on along the row within one pass.
    ring.clear();
    for (int y = 0; y < image.height; ++y) {
      for (int x = 0; x < image.width; ++x) {
        if (image.At(x, y)) continue;
        for (auto [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
          int nx = x + dx, ny = y + dy;
          if (nx < 0 || ny < 0 || nx >= image.width || ny >= image.height) continue;
          // A black neighbour gives 0 here and is passed over, since the pixel is already black.
          if (uint32_t color = image.At(nx, ny) & kColorMask) {
            ring.emplace_back(size_t(y) * image.width + x, color);
            break;
          }
        }
      }
    }
    for (auto [at, color] : ring) image.pixels[at] = color;
  }
}

void WritePng(const Image& image, const std::filesystem::path& file) {
  Owned<FILE, fclose> out(fopen(file.c_str(), "wb"));
  if (!out) throw std::runtime_error(file.string() + ": cannot be written");
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png_create_info_struct(png);
  // libpng reports errors by jumping back to this line, after which its structures still need
  // freeing.
  if (setjmp(png_jmpbuf(png))) {
    png_destroy_write_struct(&png, &info);
    throw std::runtime_error(file.string() + ": cannot be written");
  }
  png_init_io(png, out.get());
  png_set_compression_level(png, kCompression);
  png_set_IHDR(png, info, image.width, image.height, 8, PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE,
               PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  png_write_info(png, info);
  for (int y = 0; y < image.height; ++y) {
    png_write_row(png, reinterpret_cast<png_const_bytep>(&image.pixels[size_t(y) * image.width]));
  }
  png_write_end(png, nullptr);
  png_destroy_write_struct(&png, &info);
  // Writes may still sit in the buffer, and the deleter drops what fclose returns, so a full disk
  // shows up here.
  if (fflush(out.get()) != 0) throw std::runtime_error(file.string() + ": cannot be written");
}

}  // namespace atlas
