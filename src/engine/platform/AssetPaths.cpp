/*
 * Picks each asset folder beside the executable if it exists, else the one named at build time.
 */
#include "engine/platform/AssetPaths.h"

#include <SDL.h>

namespace engine {
namespace {

std::filesystem::path BesideExecutableOr(const char* folder, const char* fallback) {
  if (char* base = SDL_GetBasePath()) {
    std::filesystem::path beside = std::filesystem::path(base) / folder;
    SDL_free(base);
    // With it, is_directory reports failure as false instead of throwing.
    std::error_code ignored;
    if (std::filesystem::is_directory(beside, ignored)) return beside;
  }
  return fallback;
}

}  // namespace

const std::filesystem::path& AuthoredAssetsDir() {
  // Looked up on the first call and kept.
  static const std::filesystem::path dir =
      BesideExecutableOr("assets/authored", AUTHORED_ASSETS_DIR);
  return dir;
}

const std::filesystem::path& BuiltAssetsDir() {
  static const std::filesystem::path dir = BesideExecutableOr("assets", BUILT_ASSETS_DIR);
  return dir;
}

}  // namespace engine
