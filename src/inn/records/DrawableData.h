#pragma once

#include <string>

#include "engine/core/Type.h"
#include "engine/graphics/Sprite.h"

namespace inn {

// How an item looks. The template and the icon are named by their paths and loaded by whoever
// shows them. Authored as one text, it is the icon.
class DrawableData {
 public:
  const std::string& InGameVisuals() const { return _inGameVisuals; }
  const std::string& Icon() const { return _icon; }
  engine::Sprite* SmallIcon() const { return _smallIcon; }
  bool IsValid() const { return !_inGameVisuals.empty() || !_icon.empty(); }

 private:
  ENGINE_DESCRIBED(DrawableData);
  std::string _inGameVisuals;
  std::string _icon;
  engine::Ref<engine::Sprite> _smallIcon;
};

}  // namespace inn
