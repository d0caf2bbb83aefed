#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/ui/Label.h"
#include "engine/world/AudioSource.h"

namespace flowkit {

class Writer;

enum class WriterState { Invalid, Start, Pause, Resume, End };

// Told by every writer of the game.
struct WriterSignals {
  engine::Event<Writer*, WriterState> OnWriterState;
  engine::Event<Writer*> OnWriterInput;
  static WriterSignals& Instance();
};

// The sound of writing: a syllable for every few letters, or a recorded voice.
class WriterAudio final : public engine::Component {
 public:
  float volume = 1;

  void SetVoice(engine::Sound* sound, float pitch);
  void Play(engine::Sound* recording);
  void Stop();
  bool IsSpeaking() const;
  // Another letter shows.
  void OnLetter(bool isVoiced);

 private:
  ENGINE_DESCRIBED(WriterAudio);
  engine::Ref<engine::AudioSource> _source;
  engine::Ref<engine::Sound> _voice;
  int _lettersPerSyllable = 3;
  float _pitch = 1;
  int _letters = 0;
  bool _records = false;
};

// Writes a text letter by letter, rests at its commas and ends, and waits for the player.
class Writer : public engine::Component {
 public:
  // Letters a second; 0 writes all at once.
  float writingSpeed = 45;
  float punctuationPause = 0.18f;

  // `onComplete` is called once, unless the writer is reset or switched off: see Say::Watch.
  engine::Routine Write(std::string text, bool clear, bool waitForInput, bool stopAudio,
                        bool waitForVoice, engine::Ref<engine::Sound> voice,
                        std::function<void()> onComplete);
  bool IsWriting() const { return _isWriting; }
  virtual bool IsWaitingForInput() const { return _isWaitingForInput; }
  WriterAudio* AttachedAudio() const { return _audio; }

  // The player's tap: shows the rest, or goes on.
  virtual void OnNextLineEvent();
  // Leaves the line as it stands; its caller goes on.
  void Stop() { _stopped = true; }
  // Forgets the line and empties the label.
  void Reset();

  void OnDisable() override;

 protected:
  void NotifyInput();
  bool inputFlag = false;

 private:
  ENGINE_DESCRIBED(Writer);
  void Tell(WriterState state);
  void Finish();

  engine::Ref<engine::Label> _label;
  engine::Ref<WriterAudio> _audio;
  bool _isWriting = false;
  bool _isWaitingForInput = false;
  bool _stopped = false;
  std::function<void()> _onComplete;
};

}  // namespace flowkit
