#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "toolkit/sprites/SequenceRenderer.h"

namespace toolkit {

// Pictures shown one at a time. A SequenceRunner steps them.
class SpriteSequence : public engine::Component {
 public:
  enum class LoopType { None, Repeat, Yoyo };

  void NextSprite();
  // `frame` must be one of the sequence.
  void SetCurrentFrame(int frame);
  void SetCurrentFrameWithoutUpdate(int frame) { _currentFrame = frame; }

  const std::vector<engine::Ref<engine::Sprite>>& Sprites() const { return _sprites; }
  // Shown from the next step on.
  void SetSprites(std::vector<engine::Ref<engine::Sprite>> sprites) {
    _sprites = std::move(sprites);
  }
  int CurrentFrame() const { return _currentFrame; }
  // Never while it loops.
  bool IsCompleted() const { return _loopType == LoopType::None && _currentFrame >= LastFrame(); }

  engine::BoundEvent<> _sequenceUpdated;  // on another frame; not told by Yoyo
  engine::BoundEvent<> _sequenceCompleted;
  engine::BoundEvent<> _sequenceRepeated;
  engine::BoundEvent<> _sequenceDirectionChanged;

 private:
  ENGINE_DESCRIBED(SpriteSequence);
  int LastFrame() const { return static_cast<int>(_sprites.size()) - 1; }
  void Step();
  void StepYoyo();

  std::vector<engine::Ref<engine::Sprite>> _sprites;
  engine::Ref<SequenceRenderer> _targetRenderer;
  LoopType _loopType = LoopType::None;
  int _currentFrame = 0;
  bool _goForward = false;
};

}  // namespace toolkit
