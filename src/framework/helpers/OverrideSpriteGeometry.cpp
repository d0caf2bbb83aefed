/*
 * Draws a polygon, given as triangles, into a small square image and shows it through the renderer
 * and the mask on the same object. The component owns the sprite it makes: a rebuild destroys the
 * previous one, and OnDestroy the last.
 */
#include "framework/helpers/OverrideSpriteGeometry.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "engine/world/SpriteMask.h"
#include "engine/world/SpriteRenderer.h"

namespace framework {

ENGINE_TYPE(OverrideSpriteGeometry) {
  ENGINE_FIELDS(vertices, triangles);
  ENGINE_METHODS(ChangeSprite);
}

namespace {

constexpr int kPixels = 128;

bool Contains(engine::Vec2 a, engine::Vec2 b, engine::Vec2 c, engine::Vec2 point) {
  auto side = [point](engine::Vec2 from, engine::Vec2 to) {
    return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
  };
  float ab = side(a, b), bc = side(b, c), ca = side(c, a);
  // Accepting either sign makes the winding of the triangle irrelevant, and a point on an edge
  // counts as inside.
  return (ab >= 0 && bc >= 0 && ca >= 0) || (ab <= 0 && bc <= 0 && ca <= 0);
}

}  // namespace

void OverrideSpriteGeometry::ChangeSprite() {
  engine::Image image(kPixels, kPixels);
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    size_t corners[3] = {triangles[i], triangles[i + 1], triangles[i + 2]};
    if (std::max({corners[0], corners[1], corners[2]}) >= vertices.size()) {
      engine::Log::Error("{}: a triangle names a vertex that there is not", Name());
      continue;
    }
    for (int y = 0; y < kPixels; ++y) {
      for (int x = 0; x < kPixels; ++x) {
        // Tests the pixel's centre and turns y over, since row 0 is the top of the polygon: its y
        // is 1 - 0.5 / 128, about 0.996.
        engine::Vec2 point{(static_cast<float>(x) + 0.5f) / kPixels,
                           1 - (static_cast<float>(y) + 0.5f) / kPixels};
        if (!Contains(vertices[corners[0]], vertices[corners[1]], vertices[corners[2]], point)) {
          continue;
        }
        std::fill_n(image.At(x, y), 4, uint8_t{255});
      }
    }
  }
  engine::SpriteFrame frame =
      engine::WholeTexture(std::make_shared<engine::Texture>(std::move(image)));
  // 128 pixels at 128 per unit make the sprite one unit wide.
  frame.pixelsPerUnit = kPixels;
  engine::Ref<engine::Sprite> old = std::exchange(_sprite, engine::Sprite::Make(frame));
  if (auto* renderer = Get<engine::SpriteRenderer>()) renderer->SetPicture(_sprite);
  if (auto* mask = Get<engine::SpriteMask>()) mask->SetPicture(_sprite);
  // Destroyed only after the renderer and the mask have been given the new sprite.
  if (old) engine::Destroy(old);
}

void OverrideSpriteGeometry::OnDestroy() {
  if (_sprite) engine::Destroy(_sprite);
}

}  // namespace framework
