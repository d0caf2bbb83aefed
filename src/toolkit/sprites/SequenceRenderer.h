/*
 * Lets a sequence hand over its current picture through one call, without knowing whether world
 * sprites or interface pictures display it.
 */
#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Picture.h"
#include "engine/world/SpriteRenderer.h"

namespace toolkit {

// Where a sequence shows its current frame.
class SequenceRenderer : public engine::Component {
 public:
  // Called with the picture of the new frame, which may be null.
  virtual void SetSprite(engine::Sprite* sprite) = 0;
};

class SequenceSpriteRenderer : public SequenceRenderer {
 public:
  void SetSprite(engine::Sprite* sprite) override;

 private:
  ENGINE_DESCRIBED(SequenceSpriteRenderer);
  // Entries may be empty; SetSprite passes over them.
  std::vector<engine::Ref<engine::SpriteRenderer>> _renderers;
};

class SequenceImageRenderer : public SequenceRenderer {
 public:
  void SetSprite(engine::Sprite* sprite) override;

 private:
  ENGINE_DESCRIBED(SequenceImageRenderer);
  std::vector<engine::Ref<engine::Picture>> _renderers;
};

}  // namespace toolkit
