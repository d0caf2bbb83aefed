/*
 * Offers recording and playing of macros as cheats. Each cheat is a free function without state
 * that passes its call on to the recorder, the player or CheatsManager, and the static table at
 * the end ties these functions to their names, ids and texts.
 */
#include "devtools/cheats/CheatDefinition.h"
#include "devtools/cheats/CheatsManager.h"
#include "devtools/replay/ReadReplayInputs.h"
#include "devtools/replay/WriteReplayInputs.h"

namespace devtools {
namespace {

// Takes the text of the macro itself, not the name of a file.
void ExecuteMacro(std::string macro) {
  ReadReplayInputs::Instance()->StartReadingFile(macro);
}
// The macro starts when the download arrives, not when the cheat returns.
void DownloadAndExecuteMacro(int32_t idMacro) {
  CheatsManager::DownloadMacro(
      idMacro, [](const Macro& macro) { ReadReplayInputs::Instance()->StartMacro(macro); });
}
void StartRecordingInputs() {
  WriteReplayInputs::Instance()->StartRecording();
}
// Ends a replay; its name is older than what it does.
void StopRecordingAndUpload() {
  ReadReplayInputs::Instance()->StopReadingFile();
}
// Also ends a recording that is still in its second of waiting. What was written before stays in
// the recorder and can be played.
void CancelRecording() {
  WriteReplayInputs::Instance()->StopRecording();
}

// Gives a name to the last value of each entry, where a bare true would say nothing.
constexpr bool kInternal = true;

// The names in braces stand for the function's parameters, in their order: one for ExecuteMacro,
// none for CancelRecording. Whoever changes a function's parameters has to change its list too.
const CheatClass s_replay("ReplaySystemCheats", "EF1E027B-DC41-47D2-9BFA-88DC03D79D99",
                          "Contains the cheats for any Dazozevuvazade based game / CRUD Replay "
                          "System",
                          {{"ExecuteMacro",
                            "6DFD97FE-C2CF-4DFB-9D6D-D72707B4BE42",
                            "ExecuteMacro: Execute macro from Text File",
                            &ExecuteMacro,
                            {"macro"},
                            kInternal},
                           {"DownloadAndExecuteMacro",
                            "CBD7ADBA-6FBA-435E-ABA7-11B40752F233",
                            "DownloadAndExecuteMacro: Execute macro from Text File",
                            &DownloadAndExecuteMacro,
                            {"idMacro"},
                            kInternal},
                           {"StartRecordingInputs",
                            "00D14622-AEF0-4316-97C3-564EC40B1314",
                            "StartRecordingInputs: Start Record and Write inputs to Text File",
                            &StartRecordingInputs,
                            {},
                            kInternal},
                           {"StopRecordingAndUpload",
                            "D11F0346-152B-4C7E-9C9F-AA34A68C7BB5",
                            "StopRecordingAndUpload: Stop Recording inputs and Upload to server",
                            &StopRecordingAndUpload,
                            {},
                            kInternal},
                           {"CancelRecording",
                            "CEFBB076-D615-4917-B9EC-137FA313D6AA",
                            "CancelRecording: Cancel Recording",
                            &CancelRecording,
                            {},
                            kInternal}});

}  // namespace
}  // namespace devtools
