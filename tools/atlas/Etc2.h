#pragma once

#include <cstdint>
#include <span>

#include "atlas/Image.h"

namespace atlas {

/// Writes rows `first` to `last` of 4 x 4 blocks in ETC2 with EAC alpha, 16 bytes a block. The
/// image's size is a multiple of 4. Pixels that are 0 may get any colour, as nobody sees them.
void EncodeEtc2(const Image& image, int first, int last, std::span<uint8_t> blocks);

}  // namespace atlas
