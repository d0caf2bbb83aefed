#pragma once

#include "engine/core/Asset.h"
#include "engine/graphics/SpriteFrame.h"

namespace engine {

// A picture that components name: one of the built atlases ("ui/coin"), or made at run time. Needs
// no GPU.
class Sprite final : public Asset {
 public:
  // A run-time picture lives until it is destroyed (`Destroy`) or the run ends.
  static Sprite* Make(SpriteFrame frame);

  const SpriteFrame& Frame() const { return _frame; }
  // In world units.
  Vec2 Size() const { return _frame.size / _frame.pixelsPerUnit; }

 private:
  friend class SpriteStore;
  SpriteFrame _frame;
};

}  // namespace engine
