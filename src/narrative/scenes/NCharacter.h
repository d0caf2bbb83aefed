#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace narrative {

// Tells who an object of a scene is.
class NCharacter final : public engine::Component {
 public:
  int characterId = 0;
  std::string characterName;
  engine::Ref<engine::Sprite> characterPortrait;
};

}  // namespace narrative
