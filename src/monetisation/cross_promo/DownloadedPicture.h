#pragma once

#include <optional>
#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/graphics/Image.h"

namespace engine {
class Picture;
class Sprite;
}  // namespace engine

namespace monetisation {

// A picture of the interface that shows what was downloaded. The sprite goes with it.
class DownloadedPicture {
 public:
  DownloadedPicture() = default;
  DownloadedPicture(const DownloadedPicture&) = delete;
  ~DownloadedPicture() { Release(); }

  // False, with nothing changed, without an image.
  bool Show(engine::Picture& picture, std::optional<engine::Image> image);
  // Beside the game, so that no frame waits. None for bytes that are no picture.
  static engine::Routine Decode(std::string bytes, std::optional<engine::Image>* image);

 private:
  void Release();
  engine::Ref<engine::Sprite> _sprite;
};

}  // namespace monetisation
