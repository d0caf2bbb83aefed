/*
 * Plays a recorded macro frame by frame, tells the tester how it goes, and keeps the soft keyboard
 * away until it ends. OnReading tells listeners of the start and the stop.
 */
#include "devtools/replay/ReadReplayInputs.h"

#include "engine/app/Platform.h"
#include "engine/platform/SoftKeyboard.h"
#include "engine/platform/TextForm.h"

namespace devtools {

ENGINE_TYPE(ReadReplayInputs) {
  ReadReplayInputs::Describe(type);
}

static void Tell(const std::string& text) {
  engine::Platform::Current().device.toasts->Show(text, true);
}

void ReadReplayInputs::StartReadingFile(const std::string& macro) {
  Tell("Replay is playing");
  _macro.Start(macro);
  engine::SoftKeyboard::Allow(false);
  OnReading.Invoke(true);
}

void ReadReplayInputs::StartMacro(const Macro& macro) {
  StartReadingFile(macro.macro);
  Tell(engine::Format("The Macro {0} is Playing...", macro.idMacro));
}

void ReadReplayInputs::StopReadingFile() {
  Tell("Replay has ended / stopped");
  _macro.Stop();
  engine::SoftKeyboard::Allow(true);
  OnReading.Invoke(false);
}

void ReadReplayInputs::OnFrame() {
  // Read before the update, so that a failure is told once, on the frame it appears.
  bool wasPlaying = _macro.IsPlaying(), hadFailed = !_macro.Failure().empty();
  _macro.Update(engine::Time::Now());
  if (!hadFailed && !_macro.Failure().empty()) Tell("Replay can't go on at: " + _macro.Failure());
  // A macro that ends by itself takes the same way out as a stop by hand, which gives the keyboard
  // back.
  if (wasPlaying && !_macro.IsPlaying()) StopReadingFile();
}

}  // namespace devtools
