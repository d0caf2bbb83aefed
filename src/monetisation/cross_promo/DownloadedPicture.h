#pragma once

#include <string_view>

#include "engine/core/Ref.h"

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

  // False, with nothing changed, for bytes that are no picture.
  bool Show(engine::Picture& picture, std::string_view bytes);

 private:
  void Release();
  engine::Ref<engine::Sprite> _sprite;
};

}  // namespace monetisation
