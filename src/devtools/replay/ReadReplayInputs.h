#pragma once

#include <string>

#include "devtools/cheats/CheatsServer.h"
#include "engine/app/TouchMacro.h"
#include "toolkit/core/StageSingleton.h"

namespace devtools {

// Plays macros (see TouchMacro) on the running game, in game time.
class ReadReplayInputs : public toolkit::StageSingleton<ReadReplayInputs> {
 public:
  // While one plays, the text is read on from the line where that is.
  void StartReadingFile(const std::string& macro);
  // One that came from the cheats' server.
  void StartMacro(const Macro& macro);
  void StopReadingFile();
  static bool IsReading() { return IsInstanceAvailable() && Instance()->_macro.IsPlaying(); }

  // True when a macro starts, false when it ends or is stopped.
  engine::Event<bool> OnReading;

  void InitializeSingleton() override { SetAsPersistentSingleton(); }
  void OnFrame() override;

 private:
  engine::TouchMacro _macro;
};

}  // namespace devtools
