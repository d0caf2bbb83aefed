#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/graphics/SpriteFrame.h"

namespace engine {

/// Pages of pictures packed by the build, as plain frames by name.
class Atlas {
 public:
  /// Reads the index; a page follows when something wants it. Throws std::runtime_error
  /// naming the file when the index is broken or a page is missing.
  static Atlas Load(const std::filesystem::path& index);

  /// None when there is no such picture. Lives as long as the atlas.
  const SpriteFrame* Find(std::string_view name) const;
  /// Sorted by name.
  const std::vector<SpriteFrame>& Frames() const { return _frames; }

 private:
  std::vector<SpriteFrame> _frames;
};

}  // namespace engine
