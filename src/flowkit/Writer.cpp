/*
 * Writes a line into a label over several frames, with syllables or a recorded voice beside it.
 * Write types the text, then waits for a tap and for the voice if asked, and closes through
 * Finish, which tells the end and calls the caller back. Taps and Stop only set flags that the
 * routine reads between frames, whereas Reset and OnDisable drop the callback and finish at once.
 */
#include "flowkit/Writer.h"

#include "engine/core/GameRun.h"
#include "flowkit/Typewriter.h"

namespace flowkit {

WriterSignals& WriterSignals::Instance() {
  return engine::State<WriterSignals>();
}

// --- Sound --------------------------------------------------------------------------------------

void WriterAudio::SetVoice(engine::Sound* sound, float pitch) {
  _voice = sound;
  _pitch = pitch;
}

void WriterAudio::Play(engine::Sound* recording) {
  if (!_source || !recording) return;
  // Syllables use the same source, so this flag is what lets IsSpeaking tell a recording from
  // them.
  _records = true;
  _source->SetSound(recording);
  _source->pitch = 1;
  _source->volume = volume;
  _source->Play();
}

void WriterAudio::Stop() {
  // The next line's first voiced letter thereby sounds a syllable again. A syllable still playing
  // is left to ring out; only recordings are stopped.
  _letters = 0;
  if (_records && _source) _source->Stop();
  _records = false;
}

bool WriterAudio::IsSpeaking() const {
  return _records && _source && _source->IsPlaying();
}

void WriterAudio::OnLetter(bool isVoiced) {
  if (!isVoiced || !_source || !_voice || IsSpeaking()) return;
  // Only voiced letters are counted. With 3 to a syllable, the first, fourth and seventh make a
  // sound.
  if (_letters++ % _lettersPerSyllable != 0) return;
  // Nobody speaks on one note.
  constexpr float kMelody[] = {1, 1.08f, 0.95f, 1.04f, 0.98f, 1.12f, 0.92f};
  // `_letters` is already one further here: 1 / 3 picks factor 1, 4 / 3 picks 1.08, and the list
  // starts over after its last entry.
  _source->pitch = _pitch * kMelody[_letters / _lettersPerSyllable % std::size(kMelody)];
  _source->volume = volume;
  if (_source->CurrentSound() != _voice.Get()) _source->SetSound(_voice);
  _source->Play();
}

// --- Writing ------------------------------------------------------------------------------------

engine::Routine Writer::Write(std::string text, bool clear, bool waitForInput, bool stopAudio,
                              bool waitForVoice, engine::Ref<engine::Sound> voice,
                              std::function<void()> onComplete) {
  // Closes an unfinished line first, so its callback runs before the next one takes its place.
  Finish();
  _onComplete = std::move(onComplete);
  _isWriting = true;
  _stopped = inputFlag = false;
  if (_audio && voice) _audio->Play(voice);

  int shown = 0;
  if (_label) {
    // Counted before the text changes, so that when appending, the old letters stay visible and
    // only the new ones are typed.
    if (!clear) shown = _label->CharacterCount();
    _label->SetText(clear ? text : _label->Text() + text);
  }
  Tell(WriterState::Start);
  if (_label && writingSpeed > 0) {
    Typewriter typewriter(*_label, shown, writingSpeed, punctuationPause);
    while (!typewriter.IsDone() && !inputFlag && !_stopped) {
      bool isVoiced = false;
      if (typewriter.Advance(engine::Time::Delta(), isVoiced) && _audio) _audio->OnLetter(isVoiced);
      co_await engine::NextFrame();
    }
    typewriter.ShowAll();
  }
  // The tap that completed the text is used up here; going on takes another one.
  inputFlag = false;
  if (waitForInput && !_stopped) {
    _isWaitingForInput = true;
    Tell(WriterState::Pause);
    while (!inputFlag && !_stopped) co_await engine::NextFrame();
    _isWaitingForInput = false;
    Tell(WriterState::Resume);
  }
  while (waitForVoice && !_stopped && _audio && _audio->IsSpeaking()) co_await engine::NextFrame();
  if (stopAudio && _audio) _audio->Stop();
  Finish();
}

void Writer::Finish() {
  // Cleared before End is told, so listeners find the writer idle, and a second Finish tells
  // nothing.
  bool wasWriting = std::exchange(_isWriting, false);
  _isWaitingForInput = false;
  if (wasWriting) Tell(WriterState::End);
  // Taken out before the call, because the callback may start another line, whose own Finish would
  // otherwise call it again.
  if (auto call = std::exchange(_onComplete, {})) call();
}

void Writer::OnNextLineEvent() {
  if (!_isWriting) return;
  inputFlag = true;
  NotifyInput();
}

void Writer::NotifyInput() {
  WriterSignals::Instance().OnWriterInput.Invoke(this);
}

void Writer::Reset() {
  // Must come before Finish, which would otherwise report the forgotten line as completed.
  _onComplete = {};
  _stopped = true;
  Finish();
  if (_audio) _audio->Stop();
  if (_label) _label->SetText("");
}

void Writer::OnDisable() {
  _onComplete = {};
  Finish();
}

void Writer::Tell(WriterState state) {
  WriterSignals::Instance().OnWriterState.Invoke(this, state);
}

ENGINE_TYPE(WriterAudio) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(volume, _source, _lettersPerSyllable);
}

ENGINE_TYPE(Writer) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(writingSpeed, punctuationPause, _label, _audio);
  ENGINE_METHODS(OnNextLineEvent);
}

}  // namespace flowkit
