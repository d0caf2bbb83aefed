#pragma once

#include <filesystem>

namespace atlas {

/// Draws the pictures of `folder` and packs them into `output`/<folder's name>.json and its pages,
/// <name>_0.etc2.zst, <name>_1.etc2.zst, ... beside a PNG of each to look at. Throws
/// std::runtime_error naming the file at fault.
void BuildAtlas(const std::filesystem::path& folder, const std::filesystem::path& output);

}  // namespace atlas
