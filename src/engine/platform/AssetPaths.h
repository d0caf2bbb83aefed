#pragma once

#include <filesystem>

namespace engine {

/// What people write: scenes, templates, data, texts, sounds. An installed game has it in
/// `assets/authored` beside the executable; otherwise it is the source tree's `assets`.
const std::filesystem::path& AuthoredAssetsDir();

/// What the build makes: `atlases` and `fonts`. In `assets` beside the executable, or else in the
/// build folder.
const std::filesystem::path& BuiltAssetsDir();

}  // namespace engine
