#pragma once

#include <string>

#include "engine/core/Component.h"

namespace toolkit {

// Lets the scene choose the music.
class MusicSelector : public engine::Component {
 public:
  void Select(const std::string& track);

 private:
  ENGINE_DESCRIBED(MusicSelector);
};

}  // namespace toolkit
