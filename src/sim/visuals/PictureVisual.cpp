/*
 * Loads a picture by name and puts it on the SpriteRenderer that GetInChildren finds; without one,
 * nothing is loaded.
 */
#include "sim/visuals/PictureVisual.h"

#include "engine/core/AssetStore.h"
#include "engine/world/SpriteRenderer.h"

namespace sim {

ENGINE_TYPE(PictureVisual) {
  type.Base<engine::Component>();
}

void PictureVisual::Dress(const std::string& picture) {
  if (auto* renderer = GetInChildren<engine::SpriteRenderer>(true)) {
    renderer->SetPicture(engine::Assets::Load<engine::Sprite>(picture));
  }
}

}  // namespace sim
