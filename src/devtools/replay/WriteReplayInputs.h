#pragma once

#include <string>

#include "engine/app/Input.h"
#include "engine/core/Event.h"
#include "engine/platform/DateTime.h"
#include "engine/ui/InputField.h"
#include "toolkit/core/StageSingleton.h"

namespace devtools {

// Writes down what the player touches and types, as a macro (see TouchMacro) that stays until the
// next recording. What a macro touches is not written.
class WriteReplayInputs : public toolkit::StageSingleton<WriteReplayInputs> {
 public:
  // Begins a second later.
  void StartRecording();
  void StopRecording();
  bool IsWriting() const { return _isWriting; }
  // Neither touches nor time count while it is off.
  void SetWriteAllowed(bool allowed) { _isWriteAllowed = allowed; }

  // Empty when nothing was recorded.
  const std::string& GetCurrentMacro() const { return _macro; }
  // Another macro to play or to upload, in place of what was recorded. Empty for none.
  void SetCurrentMacro(std::string macro) { _macro = std::move(macro); }
  // All that is recorded so far, after each new line.
  engine::Event<const std::string&> OnWritingInputs;
  engine::DateTime RecordedAt() const { return _recordedAt; }
  // "1:05"
  std::string GetActualTimer() const;

  void InitializeSingleton() override { SetAsPersistentSingleton(); }
  void OnFrame() override;

 private:
  engine::Routine Begin();
  void WriteTxt(const std::string& line) {
    _macro += line + "\n";
    OnWritingInputs.Invoke(_macro);
  }
  void WriteGesture(const std::string& line);
  void WritePinch(const engine::Touch& touch, const engine::Touch& first,
                  const engine::Touch& second);
  void WriteTapOrSwipe(const engine::Touch& touch);
  void WatchField();
  void OnEndEdit(std::string text);

  std::string _macro;
  engine::DateTime _recordedAt;
  float _timer = 0;
  float _sinceGesture = 0;
  bool _isWriting = false, _isWriteAllowed = false;
  bool _hasPlayed = false;  // a macro, in the frame before
  bool _isPinch = false;    // written already
  int _leftFromPinch = -1;  // the finger still down
  engine::Vec2 _pinchStarts[2];
  engine::Ref<engine::InputField> _field;
  engine::RoutineHandle _begin;
};

}  // namespace devtools
