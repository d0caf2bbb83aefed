#pragma once

#include <string_view>

#include "engine/graphics/Image.h"

namespace engine {

/// Reads a PNG or JPEG picture from anywhere. None for what is broken, or has a side longer than
/// `largestSide`; that is checked before any pixel is unpacked.
std::optional<Image> DecodePicture(std::string_view bytes, int largestSide = 4096);

}  // namespace engine
