#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace engine {
class Picture;
class SpriteRenderer;
}  // namespace engine

namespace toolkit {

// Where a sequence shows its pictures.
class SequenceRenderer : public engine::Component {
 public:
  virtual void SetSprite(engine::Sprite* sprite) = 0;
};

class SequenceSpriteRenderer : public SequenceRenderer {
 public:
  void SetSprite(engine::Sprite* sprite) override;

 private:
  ENGINE_DESCRIBED(SequenceSpriteRenderer);
  std::vector<engine::Ref<engine::SpriteRenderer>> _renderers;
};

class SequenceImageRenderer : public SequenceRenderer {
 public:
  void SetSprite(engine::Sprite* sprite) override;

 private:
  ENGINE_DESCRIBED(SequenceImageRenderer);
  std::vector<engine::Ref<engine::Picture>> _renderers;
};

// Pictures that are shown one after the other. A `SequenceRunner` steps through them.
class SpriteSequence : public engine::Component {
 public:
  enum class LoopType { None, Repeat, Yoyo };

  const std::vector<engine::Ref<engine::Sprite>>& Sprites() const { return _sprites; }
  // Seen from the next step on.
  void SetSprites(std::vector<engine::Ref<engine::Sprite>> sprites);
  int CurrentFrame() const { return _currentFrame; }
  // Only a sequence that doesn't loop ever completes.
  bool IsCompleted() const;

  void NextSprite();
  void SetCurrentFrame(int frame);
  void SetCurrentFrameWithoutUpdate(int frame) { _currentFrame = frame; }

 private:
  ENGINE_DESCRIBED(SpriteSequence);
  int Last() const { return static_cast<int>(_sprites.size()) - 1; }

  std::vector<engine::Ref<engine::Sprite>> _sprites;
  engine::Ref<SequenceRenderer> _targetRenderer;
  LoopType _loopType = LoopType::None;
  engine::BoundEvent<> _sequenceUpdated;  // not raised by a yoyo
  engine::BoundEvent<> _sequenceCompleted;
  engine::BoundEvent<> _sequenceRepeated;
  engine::BoundEvent<> _sequenceDirectionChanged;
  int _currentFrame = 0;
  bool _goForward = false;
};

}  // namespace toolkit
