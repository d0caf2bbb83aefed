/*
 * Keeps a position in a list of sprites and shows the sprite there through a renderer, which
 * passes it to several targets. `NextSprite` moves on by the loop type and raises events;
 * `SetCurrentFrame` jumps and raises none.
 */
#include "toolkit/SpriteSequence.h"

#include "engine/ui/Picture.h"
#include "engine/world/SpriteRenderer.h"

namespace toolkit {

ENGINE_ENUM(SpriteSequence::LoopType, None, Repeat, Yoyo);

ENGINE_TYPE(SequenceRenderer) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(SequenceSpriteRenderer) {
  type.Base<SequenceRenderer>();
  type.Field("_renderers", &SequenceSpriteRenderer::_renderers);
}
ENGINE_TYPE(SequenceImageRenderer) {
  type.Base<SequenceRenderer>();
  type.Field("_renderers", &SequenceImageRenderer::_renderers);
}
ENGINE_TYPE(SpriteSequence) {
  type.Base<engine::Component>();
  type.Field("_sprites", &SpriteSequence::_sprites);
  type.Field("_targetRenderer", &SpriteSequence::_targetRenderer);
  type.Field("_loopType", &SpriteSequence::_loopType);
  type.Field("_sequenceUpdated", &SpriteSequence::_sequenceUpdated);
  type.Field("_sequenceCompleted", &SpriteSequence::_sequenceCompleted);
  type.Field("_sequenceRepeated", &SpriteSequence::_sequenceRepeated);
  type.Field("_sequenceDirectionChanged", &SpriteSequence::_sequenceDirectionChanged);
  type.Method("NextSprite", &SpriteSequence::NextSprite);
  type.Method("SetCurrentFrame", &SpriteSequence::SetCurrentFrame);
}

void SequenceSpriteRenderer::SetSprite(engine::Sprite* sprite) {
  for (engine::SpriteRenderer* renderer : _renderers) {
    if (renderer) renderer->SetPicture(sprite);
  }
}

void SequenceImageRenderer::SetSprite(engine::Sprite* sprite) {
  for (engine::Picture* picture : _renderers) {
    if (picture) picture->SetSprite(sprite);
  }
}

void SpriteSequence::SetSprites(std::vector<engine::Ref<engine::Sprite>> sprites) {
  _sprites = std::move(sprites);
}

bool SpriteSequence::IsCompleted() const {
  // The looping types never complete, whatever the frame.
  return _loopType == LoopType::None && _currentFrame >= Last();
}

void SpriteSequence::NextSprite() {
  if (_sprites.empty()) return;
  int last = Last();
  switch (_loopType) {
    case LoopType::None:
      // At the end the last sprite is shown again, but no event is raised. Completion is therefore
      // told just on the step that arrives there.
      if (_currentFrame >= last) break;
      ++_currentFrame;
      _sequenceUpdated.Invoke();
      if (_currentFrame == last) _sequenceCompleted.Invoke();
      break;
    case LoopType::Repeat:
      // With `last` at 2 the frames go 0, 1, 2, 0, and the return to 0 raises the repeat event
      // before the update.
      if (++_currentFrame > last) {
        _currentFrame = 0;
        _sequenceRepeated.Invoke();
      }
      _sequenceUpdated.Invoke();
      break;
    case LoopType::Yoyo: {
      // A single sprite has nowhere to go; turning at frame 0 would step to -1.
      if (last == 0) break;
      bool turns = _goForward ? _currentFrame >= last : _currentFrame <= 0;
      // Turning comes before the step, so an end isn't shown twice: with `last` at 2, going
      // forward from 0 gives 1, 2, 1, 0, 1.
      if (turns) _goForward = !_goForward;
      _currentFrame += _goForward ? 1 : -1;
      if (turns) _sequenceDirectionChanged.Invoke();
      break;
    }
  }
  // The events above come first, so their listeners run while the previous sprite is still
  // showing.
  if (_targetRenderer) _targetRenderer->SetSprite(_sprites[static_cast<size_t>(_currentFrame)]);
}

void SpriteSequence::SetCurrentFrame(int frame) {
  // A frame outside the list is ignored and the position stays.
  if (frame < 0 || frame > Last()) return;
  _currentFrame = frame;
  engine::Sprite* sprite = _sprites[static_cast<size_t>(frame)];
  // An empty slot still moves the position but leaves the old picture up, whereas `NextSprite`
  // passes the empty sprite on.
  if (sprite && _targetRenderer) _targetRenderer->SetSprite(sprite);
}

}  // namespace toolkit
