#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/graphics/Sprite.h"

namespace framework {

// Gives the sprite and the mask on its object the shape of a polygon, one unit wide.
class OverrideSpriteGeometry final : public engine::Component {
 public:
  std::vector<engine::Vec2> vertices;  // 0..1
  std::vector<uint16_t> triangles;     // three places in `vertices` each

  // Shows what the polygon is now.
  void ChangeSprite();

  void OnStart() override { ChangeSprite(); }
  void OnDestroy() override;

 private:
  engine::Ref<engine::Sprite> _sprite;
};

}  // namespace framework
