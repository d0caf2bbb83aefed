/*
 * Chooses a decoder by the leading bytes. For PNG it reads both sides straight from the header and
 * leaves the rest to DecodePng. For JPEG, DecodeJpeg owns the decoder and the buffers while
 * ReadJpeg does the work, so they are released even when an error jumps out of the middle.
 */
#include "engine/graphics/PictureFile.h"

#include <jpeglib.h>

#include <csetjmp>

namespace engine {

namespace {

// libjpeg reports errors by a jump.
struct JpegErrors {
  // Must stay the first member: Fail casts libjpeg's pointer to it back to the whole struct.
  jpeg_error_mgr manager;
  std::jmp_buf jump;
};

// libjpeg requires that this handler does not return.
void Fail(j_common_ptr jpeg) {
  std::longjmp(reinterpret_cast<JpegErrors*>(jpeg->err)->jump, 1);
}

// No object with a destructor may be made in here.
bool ReadJpeg(jpeg_decompress_struct& jpeg, JpegErrors& errors, std::string_view bytes,
              int largestSide, Image& image, std::vector<uint8_t>& row) {
  // Gives 0 when first called, and 1 when Fail jumps back here.
  if (setjmp(errors.jump)) return false;
  jpeg_create_decompress(&jpeg);
  jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  if (jpeg_read_header(&jpeg, TRUE) != JPEG_HEADER_OK) return false;
  auto limit = static_cast<JDIMENSION>(largestSide);
  if (jpeg.image_width > limit || jpeg.image_height > limit) return false;
  // Makes each row three bytes per pixel, as the loop below expects, also for a gray picture.
  jpeg.out_color_space = JCS_RGB;
  jpeg_start_decompress(&jpeg);
  image = Image(static_cast<int>(jpeg.output_width), static_cast<int>(jpeg.output_height));
  row.resize(size_t{jpeg.output_width} * 3);
  while (jpeg.output_scanline < jpeg.output_height) {
    uint8_t* pixel = image.At(0, static_cast<int>(jpeg.output_scanline));
    unsigned char* line = row.data();
    jpeg_read_scanlines(&jpeg, &line, 1);
    for (size_t i = 0; i < row.size(); i += 3, pixel += 4) {
      pixel[0] = row[i];
      pixel[1] = row[i + 1];
      pixel[2] = row[i + 2];
      pixel[3] = 255;
    }
  }
  // libjpeg only warns about damaged or cut off data and fills in the rest, so a warning counts as
  // failure.
  return jpeg.err->num_warnings == 0;
}

std::optional<Image> DecodeJpeg(std::string_view bytes, int largestSide) {
  jpeg_decompress_struct jpeg{};
  JpegErrors errors{};
  jpeg.err = jpeg_std_error(&errors.manager);
  errors.manager.error_exit = Fail;
  // Keeps libjpeg from printing its messages to stderr.
  errors.manager.output_message = [](j_common_ptr) {};
  Image image;
  std::vector<uint8_t> row;
  bool isWhole = ReadJpeg(jpeg, errors, bytes, largestSide, image, row);
  jpeg_destroy_decompress(&jpeg);
  return isWhole ? std::optional(std::move(image)) : std::nullopt;
}

}  // namespace

std::optional<Image> DecodePicture(std::string_view bytes, int largestSide) {
  if (bytes.starts_with("\xFF\xD8")) return DecodeJpeg(bytes, largestSide);
  // The sides stand behind the signature and the first chunk's length and name.
  constexpr size_t kSides = 16;
  // The length test also covers the eight bytes read below.
  if (!bytes.starts_with("\x89PNG") || bytes.size() < kSides + 8) return std::nullopt;
  // Width at byte 16 and height at byte 20, the highest byte first: 00 00 10 00 is 4096, which the
  // default limit still allows.
  for (size_t side : {kSides, kSides + 4}) {
    uint32_t length = 0;
    // Without the cast a signed char from 0x80 up would set all higher bits.
    for (size_t i = 0; i < 4; ++i) length = length << 8 | static_cast<uint8_t>(bytes[side + i]);
    if (length > static_cast<uint32_t>(largestSide)) return std::nullopt;
  }
  return DecodePng({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

}  // namespace engine
