/*
 * Passes one picture on to every renderer in a list, for objects in the world or in the interface,
 * skipping empty entries.
 */
#include "toolkit/sprites/SequenceRenderer.h"

namespace toolkit {

void SequenceSpriteRenderer::SetSprite(engine::Sprite* sprite) {
  for (engine::SpriteRenderer* renderer : _renderers) {
    if (renderer) renderer->SetPicture(sprite);
  }
}

void SequenceImageRenderer::SetSprite(engine::Sprite* sprite) {
  for (engine::Picture* renderer : _renderers) {
    // A null sprite is passed on too, which leaves the picture without one.
    if (renderer) renderer->sprite = sprite;
  }
}

ENGINE_TYPE(SequenceRenderer) {
  type.Base<engine::Component>();
}

ENGINE_TYPE(SequenceSpriteRenderer) {
  type.Base<SequenceRenderer>();
  ENGINE_FIELDS(_renderers);
}

ENGINE_TYPE(SequenceImageRenderer) {
  type.Base<SequenceRenderer>();
  ENGINE_FIELDS(_renderers);
}

}  // namespace toolkit
