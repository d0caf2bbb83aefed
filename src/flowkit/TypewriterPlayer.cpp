/*
 * Watches a label and types out its text whenever that changes. OnLateFrame compares the text with
 * the last one it started, advances the typewriter and ends through SkipTypewriter, so a natural
 * end and a skip raise the same event.
 */
#include "flowkit/TypewriterPlayer.h"

#include "engine/core/Time.h"

namespace flowkit {

void TypewriterPlayer::OnCreate() {
  _label = Get<engine::Label>();
}

void TypewriterPlayer::StartShowingText() {
  if (!_label) return;
  _shown = _label->Text();
  _typewriter.emplace(*_label, 0, typingSpeed, punctuationPause);
}

void TypewriterPlayer::SkipTypewriter() {
  if (!_typewriter) return;
  _typewriter->ShowAll();
  // Cleared before the event, so a listener that skips again finds nothing to do.
  _typewriter.reset();
  onTextShowed.Invoke();
}

void TypewriterPlayer::OnLateFrame() {
  if (_label && _label->Text() != _shown) StartShowingText();
  if (!_typewriter) return;
  bool isVoiced = false;
  if (_typewriter->Advance(engine::Time::Delta(), isVoiced)) onLetters.Invoke(isVoiced);
  if (_typewriter->IsDone()) SkipTypewriter();
}

ENGINE_TYPE(TypewriterPlayer) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(onTextShowed, typingSpeed, punctuationPause);
  ENGINE_METHODS(StartShowingText, SkipTypewriter);
}

}  // namespace flowkit
