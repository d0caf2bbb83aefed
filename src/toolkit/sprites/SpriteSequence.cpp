/*
 * Keeps the place in a list of pictures and shows the one it stands on. NextSprite moves the place
 * by the loop type, then passes the picture to the renderer, so listeners to the step's events are
 * called before the new picture is shown.
 */
#include "toolkit/sprites/SpriteSequence.h"

namespace toolkit {

void SpriteSequence::NextSprite() {
  if (_sprites.empty()) return;
  Step();
  if (_targetRenderer) {
    _targetRenderer->SetSprite(_sprites[static_cast<size_t>(_currentFrame)]);
  }
}

void SpriteSequence::Step() {
  switch (_loopType) {
    case LoopType::None:
      // Once at the end, further steps raise no event.
      if (_currentFrame >= LastFrame()) return;
      ++_currentFrame;
      _sequenceUpdated.Invoke();
      if (_currentFrame == LastFrame()) _sequenceCompleted.Invoke();
      return;
    case LoopType::Repeat:
      if (++_currentFrame > LastFrame()) {
        _currentFrame = 0;
        _sequenceRepeated.Invoke();
      }
      _sequenceUpdated.Invoke();
      return;
    case LoopType::Yoyo:
      StepYoyo();
      return;
  }
}

void SpriteSequence::StepYoyo() {
  // A single picture has nowhere to go; a step would leave the list.
  if (LastFrame() == 0) return;
  // Three pictures run 0, 1, 2, 1, 0, 1, with the ends shown once. As _goForward begins false, the
  // first step from 0 counts as a turn.
  bool turns = _goForward ? _currentFrame >= LastFrame() : _currentFrame <= 0;
  if (turns) _goForward = !_goForward;
  _currentFrame += _goForward ? 1 : -1;
  if (turns) _sequenceDirectionChanged.Invoke();
}

void SpriteSequence::SetCurrentFrame(int frame) {
  _currentFrame = frame;
  // Also covers an empty list, where LastFrame is -1.
  if (frame < 0 || frame > LastFrame()) return;
  engine::Sprite* sprite = _sprites[static_cast<size_t>(frame)];
  if (sprite && _targetRenderer) _targetRenderer->SetSprite(sprite);
}

ENGINE_ENUM(SpriteSequence::LoopType, None, Repeat, Yoyo);

ENGINE_TYPE(SpriteSequence) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_sprites, _targetRenderer, _loopType, _sequenceUpdated, _sequenceCompleted,
                _sequenceRepeated, _sequenceDirectionChanged);
  ENGINE_METHODS(NextSprite, SetCurrentFrame, SetCurrentFrameWithoutUpdate);
}

}  // namespace toolkit
